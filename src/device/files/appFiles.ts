import { answerOf } from '../container/answerOf';
import { container, type Directory, type FileEntry, type Files } from '../container/container';
import { VarnelDeviceManager } from '../deviceData/deviceManager';

function phoneFiles(): Files {
  if (!container.files) throw new Error('The phone keeps no files.');
  return container.files;
}

/** Returns the folder for files that the app passes to other apps, such as a viewer or the mail. */
export function appFolder(): string {
  const isAndroid = VarnelDeviceManager.getInstance().getPlatform() === 'Android';
  return isAndroid ? phoneFiles().externalCacheDirectory : phoneFiles().dataDirectory;
}

/** Returns the file with this name in a folder. It is created if it does not exist. */
export async function openFile(folderAddress: string, name: string): Promise<FileEntry> {
  const folder = await answerOf<FileEntry | Directory>((ok, fail) =>
    phoneFiles().resolve(folderAddress, ok, fail),
  );
  return answerOf((ok, fail) => (folder as Directory).getFile(name, true, ok, fail));
}
