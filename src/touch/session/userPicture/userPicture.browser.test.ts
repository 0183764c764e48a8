/*
 * Takes the user's picture popup through choosing or taking a picture, storing it and showing it,
 * with scripted answers from the picture servlet. The page is built once, while `beforeEach` opens
 * the popup and lets its first loading request pass before a test sets its own replies. Those are
 * used in order, the one for storing before the one for loading. After each test the queue of load
 * masks must be empty, whether the picture was stored, refused or dropped.
 */
import '../../templateFixture';
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { needs } from '#core/needs';
import { page } from '#core/server/page';
import { VRB } from '#core/texts/resourceBundle';
import type { FileEntry } from '#device/container/container';
import { fileUpload } from '#device/facades/fileUpload/fileUpload';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { usePlainDialogs } from '#test/forms/plainDialogs';
import { untilRequested } from '#test/waiting';
import '../../page/loading/loadingSign';
import { beginPage } from '../../page/pageFixture';
import { closePopup, isPopupOpen, openPopup } from '../../page/popup/popup';
import { usePrecompiledTemplates } from '../../templateFixture';
import './userPicture';

const imageData = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7';
const storedPicture = { body: JSON.stringify({ response: { imageData } }) };
/**
 * `slice(22)` cuts off 'data:image/gif;base64,', which has 22 characters. The bytes have to form a
 * real picture, since a file that is none is dropped before any request.
 */
const picture = new File(
  [Uint8Array.from(atob(imageData.slice(22)), (c) => c.charCodeAt(0))],
  'me.gif',
  {
    type: 'image/gif',
  },
);

const find = (selector: string) => document.querySelector(selector) as HTMLElement;
const popup = () => find('#popupUserImg');
const message = () => document.querySelector('dialog p')?.textContent;
const requests = async () =>
  (await commands.requestsSeen('/PictureServlet')).filter(({ url }) => url.includes('STORE_'));
const choose = (file: File) => userEvent.upload(find('#takePictureField'), file);

/** Answers the request that stores the picture first, and then the one that loads it. */
const answer = (...replies: { status?: number; body?: string }[]) =>
  commands.answerRequests('/PictureServlet', ...replies);

beforeAll(() => {
  usePrecompiledTemplates();
  document.body.innerHTML =
    '<div id="app"><img data-item-id="vq-pic" alt=""><img class="vq-userimage" alt=""></div>';
  return beginPage();
});

beforeEach(async () => {
  usePlainDialogs();
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  VRB.addBundle(VRB.getFWBundleKey(), {
    SYSERROR: 'No answer',
    ERR_NO_ANSWER: 'May be stored',
    LBL_CAMERA: 'Kamera',
  });
  workspaceMetadata.setContextRoot('/fulfilment/');
  preferences.setpictureUploadServletPath('/PictureServlet');
  preferences.setLoggedInUserName('<b>Ann');
  systemPreferences.setHybrid('false');
  systemPreferences.setDevice('M');
  systemPreferences.setCSRFUniqueId('T1');
  await answer({ body: '{}' });
  openPopup(popup());
  // The loading request must be out before a test sets its replies. It would otherwise take the
  // first one, which is meant for storing.
  await untilRequested('/PictureServlet');
});

afterEach(() => {
  closePopup(popup());
  find('dialog')?.remove();
  for (const image of document.querySelectorAll('img')) image.removeAttribute('src');
  // `storePicture` takes its mask down after loading if the picture was stored, and before the
  // message if it was refused. A path that forgot this would leave an entry here.
  expect(VQLOADMASKMANAGER.loadMaskRequestQueue).toEqual([]);
  vi.restoreAllMocks();
  globalThis.deviceManager = undefined;
});

it('stores a new picture and shows it wherever the user is shown', async () => {
  expect(find('.vq-user-name-max').textContent).toBe('<b>Ann');
  // The first reply wraps its JSON in a page, and is still read as an answer. The second goes to
  // the request that loads the stored picture.
  await answer({ body: '<html><body>{"success":"true"}</body></html>' }, storedPicture);
  await choose(picture);
  const sources = () => [...document.querySelectorAll('img')].map(({ src }) => src);
  await expect.poll(sources).toEqual([imageData, imageData, imageData]);
  expect(isPopupOpen(popup())).toBe(false);
  const [request] = await requests();
  expect(request?.url).toMatch(/IMG_ORIENTATION=1&isHybrid=M/);
  expect(request?.body).toMatch(/name="files"; filename="me.gif".*name="_asywnmb"\s+T1/s);
});

// A reason from the server is shown as it is, tag included. Without one the general text appears.
// A `null` body or status 500 leaves open whether the picture was stored, and gets a text that
// says so.
it.each([
  [{ body: '{"success":"false","data":{"response":"<b>Too large"}}' }, '<b>Too large'],
  [{ body: '{"success":"false"}' }, 'No answer'],
  [{ status: 404 }, 'No answer'],
  [{ body: 'null' }, 'May be stored'],
  [{ status: 500 }, 'May be stored'],
])('after %o it says "%s", and the same picture can be chosen again', async (reply, expected) => {
  await answer(reply);
  // The one reply serves both rounds. The request count must rise from 1 to 2, so the second
  // choice of the same file is not ignored.
  for (const count of [1, 2]) {
    await choose(picture);
    await expect.poll(message).toBe(expected);
    expect(await requests()).toHaveLength(count);
    find('dialog').remove();
  }
  expect(isPopupOpen(popup())).toBe(true);
});

it('leaves a session that has ended in place of asking for another try', async () => {
  const open = vi.spyOn(page, 'replace').mockReturnValue();
  await answer({ body: '{"Status":"Session invalid"}' });
  await choose(picture);
  await expect.poll(() => open.mock.calls.length).toBe(1);
  expect(message()).toBeUndefined();
});

it('drops a file that is no picture', async () => {
  // In spite of its name this is a spy on the release of an object URL, which marks the end of the
  // check. Looking at the requests earlier would prove nothing, since one could still follow.
  const isPicture = vi.spyOn(URL, 'revokeObjectURL');
  await choose(new File(['text'], 'me.gif', { type: 'image/gif' }));
  await vi.waitFor(() => expect(isPicture).toHaveBeenCalled());
  expect(await requests()).toEqual([]);
});

/** Takes a picture with the camera of a phone that passes its file to the app like this. */
async function takePicture(file: FileEntry['file']): Promise<void> {
  const entry = { file } as Partial<FileEntry> as FileEntry;
  vi.spyOn(fileUpload, 'openCamera').mockImplementation((ok) => ok('file:///me.gif'));
  vi.spyOn(fileUpload, 'resolveLocalFileSystemURL').mockImplementation((_, ok) => ok(entry));
  systemPreferences.setHybrid('true');
  globalThis.deviceManager = { getPlatform: () => 'Android' } as typeof deviceManager;
  await userEvent.click(find('#pictureupload'));
  expect(isPopupOpen(popup())).toBe(false);
  expect(find('.upload-options').textContent).toContain('Kamera');
  await userEvent.click(find('#fileupload_camera'));
}

it('on a phone the picture comes from its camera', async () => {
  vi.spyOn(needs, 'domainUrl', 'get').mockReturnValue(`${location.origin}/phone/`);
  await answer({ body: '{"success":"false","data":{"response":"Too large"}}' });
  await takePicture((ok) => ok(picture));
  await expect.poll(message).toBe('Too large');
  expect(document.querySelector('#FILEUPLOAD_POPUP')).toBeNull();
  expect((await requests())[0]?.url).toMatch(/\/phone\/PictureServlet\?.*isHybrid=H/);
});

it('says so if the phone does not hand over the picture that the user has taken', async () => {
  // The address arrives but reading the file fails, so `chooseFile` shows the error and does not
  // call `take`.
  await takePicture((_, fail) => fail('NOT_FOUND'));
  await expect.poll(message).toBe('No answer');
  expect(await requests()).toEqual([]);
});

// The first case is hybrid but has no `deviceManager`, so no source is offered and the file input
// takes over.
it.each([
  ['a platform without a source', 1, 'true', 'ACTIVE'],
  ['a browser', 1, 'false', 'ACTIVE'],
  ['a browser without a network', 0, 'false', 'INACTIVE'],
])('%s opens the file input %i times', async (_, count, isHybrid, state) => {
  vi.spyOn(needs, 'networkState', 'get').mockReturnValue(state);
  systemPreferences.setHybrid(isHybrid);
  const opened = vi.fn((event: Event) => event.preventDefault());
  find('#takePictureField').addEventListener('click', opened, { once: true });
  await userEvent.click(find('#pictureupload'));
  expect(opened).toHaveBeenCalledTimes(count);
  expect(isPopupOpen(popup())).toBe(count === 1);
  // Without a network the click never comes, so `once` does not remove the listener.
  find('#takePictureField').removeEventListener('click', opened);
});
