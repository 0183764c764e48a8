/*
 * Takes the picture dialog of the header through two refusals and one success, in a single test on
 * one desk. The steps build on each other: the dialog stays open after a refusal, and the next
 * file goes into the same field.
 */
import { afterEach, expect, it } from 'vitest';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;

afterEach(() => desk.close());

/** One pixel in blue. */
const smallPicture = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNkYPhfDwAChwGA60e6kgAAAABJRU5ErkJggg==',
  'base64',
);

it('a user changes the picture in the header, once it is one that the server takes', async () => {
  desk = await openDesk();
  const { page, server } = desk;
  const window = page.locator('#editFormPictureWnd');
  const field = page.locator('input[type=file]');
  // Returns after the click and does not wait for an outcome, so each caller waits for the message
  // it expects.
  const send = async (name: string, buffer: Buffer) => {
    await field.setInputFiles({ name, mimeType: 'image/png', buffer });
    await window.getByRole('button', { name: 'Upload Picture' }).click();
  };
  const uploads = () =>
    server.requests.filter(({ fields }) => fields.imgHandle === 'STORE_USER_IMAGE');
  const pressOk = () => page.getByRole('button', { name: 'OK', exact: true }).click();

  await page.locator('#picedit').click();
  // The content and the media type are those of the upload that succeeds later, so the refusal can
  // only come from the name.
  await send('a.TXT', smallPicture);
  await pressOk();
  expect(await field.getAttribute('aria-invalid')).toBe('true');
  expect(uploads()).toEqual([]);

  // This makes 307,200 bytes, under a name that is acceptable.
  await send('large.png', Buffer.alloc(300 * 1024));
  await page.getByText('The picture is too large.').waitFor();
  await pressOk();
  expect(await window.isVisible()).toBe(true);

  // The notice disappears by itself, so the page already looks for it before the upload.
  const isStored = () =>
    [...document.querySelectorAll('.vq-notice')].some(
      (notice) =>
        notice.checkVisibility({ visibilityProperty: true }) &&
        notice.textContent.includes('Picture Upated Succesfully'),
    );
  await Promise.all([page.waitForFunction(isStored), send('small.png', smallPicture)]);
  expect(await window.count()).toBe(0);
  // The sample is one pixel wide, so a natural width of 1 shows that the header has loaded the new
  // picture.
  await page.waitForFunction('document.querySelector("#picedit").naturalWidth === 1');
});
