import { showErrorWin } from '#core/dialogs/errorWindow';
import { loadLimit } from '#core/startup/loadLimit';
import { answerOf } from '#device/container/answerOf';
import type { Fail, Ok } from '#device/container/container';
import { fileUpload } from '#device/facades/fileUpload/fileUpload';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { launchState } from '#kit/layouts/launchState';
import type { MediaSource } from '#kit/session/mediaSources';
import { createClosablePopup, openClosablePopup } from '../../windows/closable/closablePopup';
import { fileUploadContent } from './choices';
import './mediaSelection.css';
import { mediaSettings } from './mediaSettings';

declare global {
  interface VqAppContainerUtil {
    fileUploadContent?: typeof fileUploadContent;
    launchMediaSelectionPopup?: typeof launchMediaSelectionPopup;
    dataURItoBlob?: typeof dataURItoBlob;
  }
}

const popupId = 'FILEUPLOAD_POPUP';

/** The caller that has opened the choice closes it after a picture has arrived or failed. */
export const closeMediaSelection = (): void => {
  partWithId(popupId).remove();
};

function takePicture(sourceType: 'camera' | 'gallery', ok: Ok<string>, fail: Fail): void {
  const { quality, width, height } = mediaSettings();
  fileUpload.openCamera(ok, fail, {
    quality,
    targetWidth: width,
    targetHeight: height,
    ...(sourceType === 'camera' && { correctOrientation: true }),
    sourceType,
    destinationType: 'address',
  });
}

/**
 * The choice stays open until the user has chosen a file. If the phone does not find that file, the
 * user is told.
 */
function chooseFiles(ok: Ok<string>, fail: Fail): void {
  const tellFailure = (error: unknown) => {
    fail(error);
    showErrorWin();
  };
  fileUpload.openFileChooser((addresses) => {
    closeMediaSelection();
    for (const address of addresses.split(',')) {
      const find = (found: Ok<string>, refuse: Fail) =>
        fileUpload.resolveNativePath(address, found, refuse);
      // The phone may have to copy the file first.
      answerOf(find, loadLimit).then(ok, tellFailure);
    }
  });
}

const actions: Record<MediaSource | 'cancel', (ok: Ok<string>, fail: Fail) => void> = {
  camera: (ok, fail) => takePicture('camera', ok, fail),
  gallery: (ok, fail) => takePicture('gallery', ok, fail),
  files: chooseFiles,
  cancel: closeMediaSelection,
};

/**
 * Lets the user choose among the sources that `fileUploadContent` has listed. Calls back with the address of each
 * file.
 */
export function launchMediaSelectionPopup(content: string, ok: Ok<string>, fail: Fail): void {
  const scroller = createClosablePopup({
    id: popupId,
    className: 'popupCls',
    wrapperId: 'wrapper',
    scrollerId: 'scroller',
  });
  $(scroller).html(content);
  for (const [source, run] of Object.entries(actions)) {
    listen(pageOwner, $(scroller).find(`#fileupload_${source}`), 'click', () => run(ok, fail));
  }
  openClosablePopup(scroller, { position: 'bottom' });
}

/** Converts a data URI from the phone into the file's bytes. */
export function dataURItoBlob(text: string, type: string): Blob {
  const bytes = Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0));
  return new Blob([bytes], { type });
}

Object.assign(launchState, { fileUploadContent, launchMediaSelectionPopup, dataURItoBlob });
