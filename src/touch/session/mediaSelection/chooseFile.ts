import { LOGGER } from '#core/log/logger';
import type { FileEntry } from '#device/container/container';
import { fileUpload } from '#device/facades/fileUpload/fileUpload';
import { closeMediaSelection, launchMediaSelectionPopup } from './mediaSelection';

/** Opens the choice that `fileUploadContent` has made, and calls back with each chosen file. */
export function chooseFile(content: string, take: (file: File) => void): void {
  const fail = (error: unknown) => LOGGER.error(`Error resolving file: ${error}`);
  launchMediaSelectionPopup(
    content,
    (address) => {
      closeMediaSelection();
      fileUpload.resolveLocalFileSystemURL(
        address,
        (entry) => (entry as FileEntry).file(take, fail),
        fail,
      );
    },
    (error) => {
      closeMediaSelection();
      LOGGER.error(`Failed because: ${error}`);
    },
  );
}
