/*
 * Runs the picture form in a browser, from editUploadPicture to the dialog that reports the
 * answer. Each test starts with the form already open, chooses a file, presses OK and reads the
 * marks or the message. Replies of the servlet have to be set before OK is pressed. After each
 * test, no load mask may be left in the queue or on the page.
 */
import 'templates:jqtbs_UITEMPLATES';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import '#workspace/templates/templateManager';
import '../shell/masks/loadMasks';
// Otherwise the form would load this during a test, and the end of the test would remove it from
// the page.
import '../windows/dialog';
import { editUploadPicture } from './userPicture';

const texts = {
  SYSERROR: 'No answer',
  ERR_NO_ANSWER: 'May be stored',
  FILE_NOT_SUPPORTED: 'No picture',
  LBL_PICTURE_UPDATED_SUCCESFULLY: 'Changed',
};

const dialog = () => document.querySelector('.vq-dialog-window');
const message = () => dialog()?.querySelector('.vq-modal__text')?.textContent?.trim();
const chooser = () => document.querySelector('#uploadPic') as HTMLInputElement;
/**
 * The error mark comes first, then whether the label shows: [true, false] is an empty field,
 * [true, true] a refused name, and [false, false] a form without complaint.
 */
const state = () => [
  chooser().closest('.form-group')?.classList.contains('has-error'),
  !dialog()?.querySelector('label')?.classList.contains('hidden'),
];
const pressOk = () => userEvent.click(dialog()?.querySelector('.dialogBtnOk') as Element);

function choose(name: string): void {
  // A script can't write a file name into the field's value, but it may assign a file list, and
  // DataTransfer builds one.
  const files = new DataTransfer();
  files.items.add(new File(['picture'], name));
  chooser().files = files.files;
}

beforeEach(async () => {
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  document.body.innerHTML =
    '<img data-item-id="vq_picedit" alt=""><div id="CONTENT_DIV"></div><div id="FOOTER_DIV"></div>';
  VRB.addBundle(VRB.getFWBundleKey(), texts);
  workspaceMetadata.setContextRoot('/fulfilment/');
  preferences.setpictureUploadServletPath('/PictureServlet');
  preferences.setLoadCompiledTemplate(true);
  systemPreferences.setHybrid('false');
  systemPreferences.setDevice('M');
  systemPreferences.setCSRFUniqueId('T1');
  vq.templateManager.reInitIsJsFile();
  globalThis.WUXDOWNLOADMGR = { requestScripts: (_, callback) => callback?.() };
  await editUploadPicture();
});

afterEach(() => {
  expect(VQLOADMASKMANAGER.loadMaskRequestQueue).toEqual([]);
  expect(document.querySelector('[data-item-id="load-mask"]')).toBeNull();
});

it('opens once for a double tap', async () => {
  // The setup has already opened the form, so this is the second call.
  await editUploadPicture();
  expect(document.querySelectorAll('#uploadPic')).toHaveLength(1);
});

it('takes only a picture', async () => {
  // A reply is set up although none is needed, so that requestsSeen can show that neither press
  // sent anything.
  await commands.answerRequests('/PictureServlet', {});
  await pressOk();
  expect(state()).toEqual([true, false]);
  choose('me.pdf');
  await pressOk();
  expect(state()).toEqual([true, true]);
  chooser().focus();
  expect(state()).toEqual([false, false]);
  expect(await commands.requestsSeen('/PictureServlet')).toEqual([]);
});

const asPage = (text: string) => `<html><head></head><body>${text}</body></html>`;

// The server's own text is shown whether it comes inside a page or bare, and its markup appears as
// plain characters. A 404 gives a different message from a 500 or an unreadable body, which leave
// open whether the picture was stored.
it.each([
  [{ body: asPage('{"success":"false","data":{"response":"Size & type"}}') }, 'Size & type'],
  [{ body: '{"success":"false","data":{"response":"<b>Size</b>"}}' }, '<b>Size</b>'],
  [{ status: 404 }, 'No answer'],
  [{ status: 500 }, 'May be stored'],
  [{ body: 'oops' }, 'May be stored'],
])('after %o it says "%s"', async (answer, expected) => {
  await commands.answerRequests('/PictureServlet', answer);
  choose('me.png');
  await pressOk();
  await vi.waitFor(() => expect(message()).toBe(expected));
  expect(document.querySelectorAll('.vq-dialog-window')).toHaveLength(1);
  const [request] = await commands.requestsSeen('/PictureServlet');
  // The s flag lets the dot match line breaks, because the token and the file are separate parts
  // of the body, the token first.
  expect(request?.body).toMatch(/name="_asywnmb"\s+T1\s.*name="upload"; filename="me.png"/s);
});

it('shows the new picture once it is stored', async () => {
  const picture = {
    response: {
      imageData: 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7',
    },
  };
  // The first reply answers the upload, the second the request for the new picture that follows a
  // success.
  await commands.answerRequests(
    '/PictureServlet',
    { body: asPage('{"success":"true"}') },
    { body: JSON.stringify(picture) },
  );
  // The ending in capitals has to be accepted as well.
  choose('me.PNG');
  await pressOk();
  await vi.waitFor(() => expect(message()).toBe('Changed'));
  const image = document.querySelector('img');
  await vi.waitFor(() => expect(image?.src).toBe(picture.response.imageData));
});
