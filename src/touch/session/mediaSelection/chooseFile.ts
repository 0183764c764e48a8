import { showErrorWin } from '#core/dialogs/errorWindow';
import { LOGGER } from '#core/log/logger';
import { loadLimit } from '#core/startup/loadLimit';
import { answerOf } from '#device/container/answerOf';
import type { Directory, FileEntry } from '#device/container/container';
import { fileUpload } from '#device/facades/fileUpload/fileUpload';
import { closeMediaSelection, launchMediaSelectionPopup } from './mediaSelection';

async function readFile(address: string): Promise<File> {
  const entry = await answerOf<FileEntry | Directory>((ok, fail) =>
    fileUpload.resolveLocalFileSystemURL(address, ok, fail),
  );
  // A slow phone takes its time to pass on a large file.
  return answerOf((ok, fail) => (entry as FileEntry).file(ok, fail), loadLimit);
}

/**
 * Opens the choice that `fileUploadContent` has made, and calls back with each chosen file. If the
 * phone does not hand a file over, the user is told.
 */
export function chooseFile(content: string, take: (file: File) => void): void {
  const tellFailure = (error: unknown) => {
    LOGGER.error(`Error resolving file: ${error}`);
    showErrorWin();
  };
  launchMediaSelectionPopup(
    content,
    (address) => {
      closeMediaSelection();
      readFile(address).then(take, tellFailure);
    },
    (error) => {
      closeMediaSelection();
      LOGGER.error(`Failed because: ${error}`);
    },
  );
}
