/*
 * Follows the choice of a media source from its markup to the answer that the caller gets.
 * `fileUploadContent` lists the sources for the platform in a fake `deviceManager`,
 * `launchMediaSelectionPopup` shows them and ties each button to an action, and mocks answer in
 * place of the phone. An open popup also has an entry in the address hash, so `open` and
 * `untilClosed` wait for that entry before a test goes on.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { container } from '#device/container/container';
import { fileUpload } from '#device/facades/fileUpload/fileUpload';
import { HybridFileUploadHandler } from '#device/facades/fileUpload/fileUploadHandler';
import { usePlainDialogs } from '#test/forms/plainDialogs';
import { fileUploadContent } from './choices';
import { dataURItoBlob, launchMediaSelectionPopup } from './mediaSelection';

fileUpload.setHandler(new HybridFileUploadHandler());

const [succeed, fail] = [vi.fn(), vi.fn()];
const popup = () => document.querySelector<HTMLElement>('#FILEUPLOAD_POPUP');
const tap = (source: string) =>
  userEvent.click(document.querySelector(`#fileupload_${source}`) as Element);

function usePlatform(platform: string): void {
  globalThis.deviceManager = { getPlatform: () => platform } as typeof deviceManager;
}

async function open(...sourceType: string[]): Promise<void> {
  // With no arguments the wanted list is empty, and the sources in the settings are offered
  // instead: camera, gallery and files.
  launchMediaSelectionPopup(String(fileUploadContent({ sourceType })), succeed, fail);
  await expect.poll(() => location.hash).toContain('FILEUPLOAD_POPUP');
}

/**
 * `closeMediaSelection` itself only removes the element, so the hash is awaited separately. An
 * entry left there would let the next `open` return before its own popup is ready.
 */
const untilClosed = async () => {
  await expect.poll(popup).toBeNull();
  await expect.poll(() => location.hash).not.toContain('POPUP_ID');
};

beforeEach(() => {
  succeed.mockClear();
  document.body.innerHTML = '<div id="app"></div>';
  const texts = { LBL_CAMERA: 'Kamera', LBL_GALLERY: '<i>Bilder', LBL_FILES: 'Dateien' };
  VRB.addBundle(VRB.getFWBundleKey(), { ...texts, LBL_CANCEL: 'Abbrechen' });
  usePlatform('Android');
});

afterEach(() => {
  globalThis.deviceManager = undefined;
});

it('lists the wanted sources in the language of the user', async () => {
  const options = { sourceType: ['Files', 'CAMERA'] };
  const content = document.createElement('div');
  content.innerHTML = String(fileUploadContent(options));
  const buttons = [...content.querySelectorAll('button')];
  expect(buttons.map(({ id, textContent }) => `${id} ${textContent}`)).toEqual([
    'fileupload_camera Kamera',
    'fileupload_files Dateien',
    'fileupload_cancel Abbrechen',
  ]);
  // The buttons follow another order than the request, camera before files, while the caller's own
  // array is replaced by a lower-case one in the old order.
  expect(options.sourceType).toEqual(['files', 'camera']);
});

it('whoever wants no source in particular gets those that the installation names', () => {
  const { MEDIA } = vq.componentproperties;
  vq.componentproperties.MEDIA = { ...MEDIA, sourceType: ['Gallery', 'CAMERA'] };
  const ids = String(fileUploadContent({ sourceType: [] })).match(/fileupload_\w+/g);
  expect(ids).toEqual(['fileupload_gallery', 'fileupload_camera', 'fileupload_cancel']);
  // Only the quality is replaced here, so `mediaSettings` fills in the usual sources and files are
  // offered again.
  vq.componentproperties.MEDIA = { quality: 50 } as never;
  expect(fileUploadContent({ sourceType: [] })).toContain('fileupload_files');
  vq.componentproperties.MEDIA = MEDIA;
});

it('an iPhone offers no files, and a field that wants nothing else says so', () => {
  usePlatform('iOS');
  const errorLog = document.createElement('div');
  errorLog.textContent = 'Too large';
  const options = {
    sourceType: ['FILES'],
    errorClass: 'error',
    sourceTypeErrorLabel: 'are closed',
  };
  expect(fileUploadContent(options, { errorLog })).toBe(false);
  expect(errorLog.innerHTML).toBe('<div class="error"><b>files </b>are closed</div>');
  // An empty list joins to '' and not to 'files', so there is no refusal. The phone gets the other
  // sources, and the log is only emptied.
  expect(fileUploadContent({ sourceType: [] }, { errorLog })).not.toContain('files');
  expect(errorLog.innerHTML).toBe('');
});

it.each([
  ['camera', { correctOrientation: true }],
  ['gallery', {}],
])('takes a picture from the %s', async (source, own) => {
  const getPicture = vi.fn();
  container.camera = { getPicture };
  await open();
  // Two quick clicks must still ask for one picture.
  await userEvent.dblClick(document.querySelector(`#fileupload_${source}`) as Element);
  const size = { quality: 75, targetWidth: 1024, targetHeight: 1024 };
  expect(getPicture).toHaveBeenCalledExactlyOnceWith(succeed, fail, {
    ...size,
    ...own,
    sourceType: source,
    destinationType: 'address',
  });
  // The caller closes the choice once it has the picture.
  expect(popup()).not.toBeNull();
  await tap('cancel');
  await untilClosed();
});

it('each chosen file arrives by itself, in the order of the choice', async () => {
  vi.spyOn(fileUpload, 'openFileChooser').mockImplementation((ok) => ok('c,a,b'));
  vi.spyOn(fileUpload, 'resolveNativePath').mockImplementation((address, ok) => ok(`/${address}`));
  await open('files');
  await tap('files');
  await untilClosed();
  // One answer 'c,a,b' is split into three lookups that do not wait for each other. The order
  // holds here because each lookup is answered at once.
  expect(succeed.mock.calls).toEqual([['/c'], ['/a'], ['/b']]);
});

it('says so if the phone does not find a chosen file', async () => {
  usePlainDialogs();
  vi.spyOn(fileUpload, 'openFileChooser').mockImplementation((ok) => ok('a'));
  vi.spyOn(fileUpload, 'resolveNativePath').mockImplementation((_, _ok, refuse) => refuse('Gone'));
  await open('files');
  await tap('files');
  await untilClosed();
  expect(document.querySelector('dialog p')?.textContent).toContain('could not answer');
  expect(fail).toHaveBeenCalledExactlyOnceWith('Gone');
});

it('the back key closes the choice, and a tap beside it does not', async () => {
  await open();
  // The popup sits at the bottom, so this corner lies beside it.
  await userEvent.click(document.documentElement, { position: { x: 10, y: 10 }, force: true });
  expect(popup()).not.toBeNull();
  history.back();
  await untilClosed();
});

it('reads the bytes of a file', async () => {
  // The text goes straight to `atob`, so it is plain base64 without a `data:` prefix.
  const file = dataURItoBlob('YWJj', 'text/plain');
  expect([file.type, file.size, await file.text()]).toEqual(['text/plain', 3, 'abc']);
});
