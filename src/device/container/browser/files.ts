/*
 * Gives the app files under addresses of its own, kept in the browser's private file system or,
 * where that cannot be written, in memory. An address is split into folder names and a file name,
 * the folders are opened from one shared root, and the result is a file entry or a directory.
 * Inside, the work is done with promises; `tell` passes their outcome to the callbacks that the
 * container's interface expects.
 */
import { LOGGER } from '#core/log/logger';
import type { Directory, Fail, FileEntry, Files, FileWriter, Ok } from '../container';
import { type Folder, memoryFolder, type StoredFile } from './memoryFolder';

/** The address of the browser's private file system. File names in it are percent-encoded. */
const root = 'browser-file:///';

const tell = <T>(result: Promise<T>, ok: Ok<T>, fail: Fail) => {
  // Both callbacks go into one `then`, so an error thrown by `ok` does not also call `fail`.
  result.then(ok, fail);
};

export const files: Files = {
  dataDirectory: `${root}data/`,
  externalCacheDirectory: `${root}cache/`,
  resolve(address, ok, fail) {
    tell(resolve(address), ok, fail);
  },
  resolveNativePath(contentAddress, ok) {
    ok(contentAddress);
  },
};

/** Stores a file that the user has chosen where `resolve` finds it. */
export async function keepChosen(file: File, folderName: string): Promise<string> {
  // The folder name enters the address as it is, while `resolve` decodes it, so it must contain no
  // slash or percent sign.
  const folder = await openFolder(['chosen', folderName]);
  const handle = await folder.getFileHandle(file.name, { create: true });
  const stream = await handle.createWritable();
  await stream.write({ type: 'write', position: 0, data: file });
  // The data reaches the file only when the stream closes, so the address is returned after that.
  await stream.close();
  return `${root}chosen/${folderName}/${encodeURIComponent(file.name)}`;
}

/** Returns the content of the file at an address. */
export async function readFile(address: string): Promise<File> {
  const entry = await resolve(address);
  // Only a file entry has `file`. An address that ends with a slash gives a directory.
  if (!('file' in entry)) throw new Error(`${address} is a folder.`);
  return new Promise(entry.file);
}

/** Safari only reads its private files before version 26, and has none in a private window. */
async function openRoot(): Promise<Folder> {
  try {
    if ('createWritable' in FileSystemFileHandle.prototype) {
      return await navigator.storage.getDirectory();
    }
  } catch (error) {
    LOGGER.error('The browser refuses its private files.', error);
  }
  return memoryFolder();
}

/**
 * The promise is kept, not the folder, so that calls which overlap at the start share one root. A
 * second memory folder would not have the files of the first.
 */
let rootFolder: Promise<Folder> | undefined;

async function openFolder(names: string[]): Promise<Folder> {
  rootFolder ??= openRoot();
  let folder = await rootFolder;
  // Missing folders are created on the way, even when an address is only looked up. Only a missing
  // file makes a lookup fail.
  for (const name of names) folder = await folder.getDirectoryHandle(name, { create: true });
  return folder;
}

async function resolve(address: string): Promise<FileEntry | Directory> {
  if (!address.startsWith(root)) throw new Error(`The phone has no file ${address}`);
  const names = address.slice(root.length).split('/').map(decodeURIComponent);
  const fileName = names.pop();
  const folder = await openFolder(names);
  const folderAddress = address.slice(0, address.lastIndexOf('/') + 1);
  return fileName ? openFile(folder, folderAddress, fileName) : directory(folder, folderAddress);
}

const directory = (folder: Folder, address: string): Directory => ({
  getFile(name, create, ok, fail) {
    tell(openFile(folder, address, name, create), ok, fail);
  },
});

async function openFile(
  folder: Folder,
  folderAddress: string,
  name: string,
  create = false,
): Promise<FileEntry> {
  const handle = await folder.getFileHandle(name, { create });
  return {
    address: folderAddress + encodeURIComponent(name),
    file: (ok, fail) => tell(handle.getFile(), ok, fail),
    createWriter: (ok, fail) => tell(openWriter(handle), ok, fail),
    remove: (ok, fail) => tell(folder.removeEntry(name), ok, fail),
  };
}

async function openWriter(handle: StoredFile): Promise<FileWriter> {
  let position = 0;
  const writer: FileWriter = {
    length: (await handle.getFile()).size,
    seek(to) {
      position = to;
    },
    write: (content, done, fail) => tell(write(new Blob([content])), done, fail),
    empty: (done, fail) => tell(empty(), done, fail),
  };
  async function empty() {
    // A stream opened without `keepExistingData` starts empty, so closing it at once leaves a file
    // of 0 bytes.
    await (await handle.createWritable()).close();
    position = 0;
    writer.length = 0;
  }
  async function write(data: Blob) {
    const stream = await handle.createWritable({ keepExistingData: true });
    await stream.write({ type: 'write', position, data });
    await stream.close();
    // The position moves only after a successful close, so a failed write can be repeated at the
    // same place. The next write must wait for `done`, or it would start at the old position.
    position += data.size;
    // Overwriting does not shorten the file: 4 bytes written at 0 in a file of 10 leave the
    // position at 4 and the length at 10.
    writer.length = Math.max(writer.length, position);
  }
  return writer;
}
