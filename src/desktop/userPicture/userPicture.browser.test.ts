/*
 * Drives the picture, its upload window and its menu in a real browser, with the server's answers
 * set by commands. Each test draws one picture into a shared variable, and the hook after it
 * destroys that picture and checks that nothing is left on the page. The requests seen by the
 * server show what was really sent.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { create } from '../toolkit/base/component';
import { hearAlone } from '../toolkit/requests/requestFixture';
import '../windows/dialog';
import type { UserPicture } from './userPicture';
import '../toolkit/toolkit';
import './userPictures';

let picture: UserPicture;

hearAlone();

beforeEach(async () => {
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  workspaceMetadata.setContextRoot('/fulfilment/');
  preferences.setpictureUploadServletPath('/PictureServlet');
  systemPreferences.setCSRFUniqueId('T1');
  VRB.addBundle(VRB.getFWBundleKey(), { SYSERROR: 'No answer' });
  await commands.answerRequests('/PictureServlet', {});
});

// Destroying the picture has to take its menu and upload window along, even if a test leaves them
// open. Tests that show a notice destroy it or wait until it has gone.
afterEach(() => {
  picture.destroy();
  for (const leftOver of ['.x-window', '.vq-menu', '#picedit']) {
    expect(document.querySelector(leftOver)).toBeNull();
  }
});

function draw(xtype: string): void {
  const settings = { xtype, width: 58, height: 58, URL: 'data:,', renderTo: document.body };
  picture = create(settings) as UserPicture;
}

/**
 * These are functions, so each use looks at the page as it is then. A window that was closed and
 * opened again is found anew.
 */
const window = () => page.getByRole('dialog', { name: 'Change Picture' });
const dialog = () => page.getByRole('dialog', { name: 'Error' });
const send = () => window().getByRole('button', { name: 'Upload Picture' });
const file = () => window().getByLabelText('JPG | GIF only');
const choose = (name: string) => userEvent.upload(file(), new File(['picture'], name));
const closeDialog = () => userEvent.click(dialog().getByRole('button', { name: 'OK' }));

async function openUpload(): Promise<void> {
  draw('wux-userimage');
  await userEvent.click(page.getByRole('button', { name: 'Change Profile Picture' }));
}

/** Returns the uploads, without the requests for the picture itself. */
const uploads = async () =>
  (await commands.requestsSeen('/PictureServlet')).filter(({ body }) => body);

test('only a picture is sent', async () => {
  await openUpload();
  // Without a file only the field tells the reason, so no dialog has to be closed before the next
  // step.
  await userEvent.click(send());
  expect(picture.pictUploadForm?.getForm().items[0]?.getMessage()).toBe('Please upload image file');
  await choose('a.TXT');
  await userEvent.click(send());
  const refusal = 'Invalid file extension only jpg|gif|png|bmp image supported';
  await expect.element(dialog().getByText(refusal)).toBeVisible();
  await closeDialog();
  expect(picture.pictUploadForm?.getForm().items[0]?.getMessage()).toBe(refusal);
  // Both presses ended in acceptedFile, before any request.
  expect(await uploads()).toEqual([]);
  await userEvent.click(window().getByRole('button', { name: 'Cancel' }));
  expect(picture.wndDetailedPictureEdit).toBeUndefined();
});

// The first case has a message from the server, which appears with its tags as plain text. The
// others have none, so the SYSERROR text set above stands in, also for an answer that isn't JSON
// or is empty.
test.each([
  ['{"success":"false","data":{"response":"<b>Too large</b>"}}', '<b>Too large</b>'],
  ['{"success":"false"}', 'No answer'],
  ['oops', 'No answer'],
  ['', 'No answer'],
])('a picture that the server answers with %j is not stored', async (body, message) => {
  await openUpload();
  await commands.answerRequests('/PictureServlet', { body });
  await choose('me.png');
  await userEvent.click(send());
  await expect.element(dialog().getByText(message)).toBeVisible();
  await closeDialog();
  // The upload window is still there and its button works again, so the user can try another file.
  await expect.element(send()).toBeEnabled();
});

test('a stored picture shows at once', async () => {
  await openUpload();
  await commands.answerRequests('/PictureServlet', { body: '{"success":"true"}' });
  // The capital extension checks that the case of the name doesn't matter.
  await choose('me.PNG');
  await userEvent.click(send());
  await expect.element(page.getByText('Picture Upated Succesfully')).toBeVisible();
  expect(window().query()).toBeNull();
  expect(picture.URL).toContain('imgHandle=GET_USER_IMAGE');
  const [request] = await uploads();
  // The s flag lets the dots run across the lines of the body, in which the token comes before the
  // file.
  expect(request?.body).toMatch(/name="_asywnmb"\s+T1\s.*name="newPicedit"; filename="me.PNG"/s);
  // Waits up to 4000 ms for the notice to close by itself.
  await vi.waitFor(() => expect(document.querySelector('.vq-notice')).toBeNull(), 4000);
});

test('an answer that only has a message tells of a stored picture', async () => {
  await openUpload();
  // There is no success flag, so the data object alone counts as stored. Unlike in an error, the
  // markup of the message takes effect here: the entity shows as & and the tags don't show.
  const body = '{"data":{"response":"Saved for you &amp; <b>others</b>"}}';
  await commands.answerRequests('/PictureServlet', { body });
  await choose('me.png');
  await userEvent.click(send());
  await expect.element(page.getByText('Saved for you & others')).toBeVisible();
  expect([window().query(), dialog().query()]).toEqual([null, null]);
  picture.wndMsg?.destroy();
});

test('a late answer closes no window that was opened since', async () => {
  await openUpload();
  // The answer is held back until releaseAnswers, so the steps between run while the upload is
  // under way.
  await commands.answerRequests('/PictureServlet', { body: '{"success":"true"}', held: true });
  await choose('me.png');
  await userEvent.click(send());
  await expect.element(send()).toBeDisabled();
  await userEvent.click(window().getByRole('button', { name: 'Cancel' }));
  expect(window().query()).not.toBeNull();
  // Calling close directly goes past the check that made Cancel do nothing. The window opened next
  // has the same id and title, but it is another object than the one the upload remembers.
  picture.wndDetailedPictureEdit?.close();
  picture.editUploadPicture();
  await commands.releaseAnswers('/PictureServlet');
  await expect.element(page.getByText('Picture Upated Succesfully')).toBeVisible();
  expect(window().query()).not.toBeNull();
  picture.wndMsg?.destroy();
});

test('the picture of other headers has a menu', async () => {
  draw('wux-userimage-menulayout');
  vq.logoutUser = vi.fn();
  const settings = page.getByRole('button', { name: 'Change Settings' });
  await userEvent.click(settings);
  const entries = () =>
    page
      .getByRole('menuitem')
      .elements()
      .map(({ textContent }) => textContent);
  expect(entries()).toEqual(['Change Picture', 'Settings', 'Logout']);
  // However often the button is pressed, there must not be two menus with the same id.
  await userEvent.click(settings);
  await userEvent.click(settings);
  expect(document.querySelectorAll('.vq-menu')).toHaveLength(1);
  // An event made this way has a detail of 0, like a click by a key, so the menu is placed by the
  // picture's element and not by coordinates.
  picture.showSettingMenu(new MouseEvent('click'));
  await userEvent.click(page.getByRole('menuitem', { name: 'Logout' }));
  expect(vq.logoutUser).toHaveBeenCalledOnce();
  picture.showSettingMenu(new MouseEvent('click'));
  await userEvent.click(page.getByRole('menuitem', { name: 'Change Picture' }));
  await expect.element(window()).toBeVisible();
});
