/** What the app uses of a folder in the browser's private file system. */
export interface Folder {
  getDirectoryHandle(name: string, options: { create: true }): Promise<Folder>;
  getFileHandle(name: string, options: { create: boolean }): Promise<StoredFile>;
  removeEntry(name: string): Promise<void>;
}

export interface StoredFile {
  getFile(): Promise<File>;
  createWritable(options?: { keepExistingData: true }): Promise<FileStream>;
}

interface FileStream {
  write(part: { type: 'write'; position: number; data: Blob }): Promise<void>;
  close(): Promise<void>;
}

function memoryFile(name: string): StoredFile {
  // Each closed stream puts a new `File` here. One handed out earlier keeps its old content, since
  // a `File` does not change.
  let file = new File([], name);
  return {
    getFile: async () => file,
    async createWritable(options) {
      let content: Blob = options?.keepExistingData ? file : new Blob();
      return {
        async write({ position, data }) {
          // The data replaces as many bytes as it has: 4 bytes at position 2 of 10 keep bytes 0 to
          // 1 and 6 to 9.
          const parts = [content.slice(0, position), data, content.slice(position + data.size)];
          // Data without a type, such as appended text, leaves the type as it was.
          content = new Blob(parts, { type: data.type || content.type });
        },
        async close() {
          // Until the stream closes, readers get the previous content.
          file = new File([content], name, { type: content.type });
        },
      };
    },
  };
}

/** A folder that lasts as long as the page. */
export function memoryFolder(): Folder {
  const folders = new Map<string, Folder>();
  const files = new Map<string, StoredFile>();
  return {
    async getDirectoryHandle(name) {
      const folder = folders.get(name) ?? memoryFolder();
      // The folder is stored under its name, so that the next call returns the same one with its
      // files.
      folders.set(name, folder);
      return folder;
    },
    async getFileHandle(name, { create }) {
      const file = files.get(name) ?? (create ? memoryFile(name) : undefined);
      if (!file) throw new Error(`There is no file ${name}`);
      files.set(name, file);
      return file;
    },
    async removeEntry(name) {
      // A name that is not there is no failure.
      files.delete(name);
    },
  };
}
