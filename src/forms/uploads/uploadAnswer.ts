import { isArray, isObject } from '#core/values/kinds';
import { sizeLimitMessage } from './uploadLimits';

/** The server describes each file of an upload so. */
export interface FileEntry {
  success?: unknown;
  error?: unknown;
  originalFileName?: string;
  /** The server has stored the file under this name. */
  enryptedFileName?: string;
  attachmentRefNumber?: string;
  FileSize?: number | string;
  /** Belongs to some errors, as a limit does. */
  size?: unknown;
}

export interface UploadAnswer {
  /** This is false when there was no answer. */
  success?: false;
  response?: {
    FileData?: FileEntry[];
    /** Refuses the request as a whole. */
    error?: unknown;
    /** Tells the user why, in plain text. */
    message?: string;
  };
}

/** The model holds a list of these under an upload panel's item id. */
export interface FileRecord {
  state: 'done';
  originalFileName?: string;
  enryptedFileName?: string;
  attachmentRefNumber?: string;
  filesize?: number | string;
  filename: string;
}

export interface NamedFile {
  name: string;
}

export interface StoredFile<File> {
  file: File;
  entry: FileEntry;
  record: FileRecord;
}

export interface UnsentFile<File> {
  file: File;
  /** Tells the user why the server refused the file, or that the request failed. */
  message: string;
  /** Hold the server's own words. */
  error?: unknown;
  size?: unknown;
}

/** Holds the fate of each file of one request. */
export interface UploadOutcome<File> {
  stored: StoredFile<File>[];
  unsent: UnsentFile<File>[];
}

export const uploadFailureMessage = 'Exception occured while uploading the file';
export const wrongTypeMessage = 'File type not supported';

function messageOf(error: unknown, reason?: string): string {
  if (error === 'FileSizeExceeds') return sizeLimitMessage();
  return error === wrongTypeMessage ? wrongTypeMessage : reason || uploadFailureMessage;
}

const isStored = ({ success, error }: FileEntry) => !error && String(success) === 'true';

function recordOf(entry: FileEntry, fileName: string): FileRecord {
  const { originalFileName = fileName, enryptedFileName, attachmentRefNumber, FileSize } = entry;
  return {
    state: 'done',
    originalFileName,
    enryptedFileName,
    filesize: FileSize,
    filename: originalFileName,
    ...(attachmentRefNumber && { attachmentRefNumber }),
  };
}

/** Finds each file's entry by its name. The files that are left get the other entries in order. */
function entriesOf(files: readonly NamedFile[], entries: FileEntry[]) {
  const left = [...entries];
  return files
    .map(({ name }) => {
      const place = left.findIndex(({ originalFileName }) => originalFileName === name);
      return place < 0 ? undefined : left.splice(place, 1)[0];
    })
    .map((entry) => entry ?? left.shift());
}

/** Describes files that were not sent at all. */
export const unsentOutcome = <File>(
  files: readonly File[],
  message: string,
): UploadOutcome<File> => ({ stored: [], unsent: files.map((file) => ({ file, message })) });

/** Reads a plain or an opened sealed answer. A file is stored only if its own entry says so. */
export function readUploadAnswer<File extends NamedFile>(
  answer: UploadAnswer | null | undefined,
  files: readonly File[],
): UploadOutcome<File> {
  const { FileData, error, message } = answer?.response ?? {};
  const entries = entriesOf(files, isArray(FileData) ? FileData.filter(isObject) : []);
  const outcome: UploadOutcome<File> = { stored: [], unsent: [] };
  for (const [place, file] of files.entries()) {
    const entry = entries[place];
    if (entry && isStored(entry)) {
      outcome.stored.push({ file, entry, record: recordOf(entry, file.name) });
    } else {
      const reason = entry?.error || error;
      outcome.unsent.push({
        file,
        message: messageOf(reason, message),
        error: reason,
        size: entry?.size,
      });
    }
  }
  return outcome;
}

/** Returns what to tell the user, each message once. */
export const messagesOf = ({ unsent }: UploadOutcome<unknown>): string[] => [
  ...new Set(unsent.map(({ message }) => message)),
];
