import { frameworkText } from '#core/texts/frameworkText';
import { isArray, isEmpty, isObject } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { sizeLimitMessage } from './uploadLimits';

/** The server's entry for a file of an upload. */
export interface FileEntry {
  success?: unknown;
  error?: unknown;
  originalFileName?: string;
  /** The name under which the server has stored the file. */
  enryptedFileName?: string;
  attachmentRefNumber?: string;
  FileSize?: number | string;
  /** A value for the text of some errors, such as a limit. */
  size?: unknown;
}

export interface UploadAnswer {
  /** False if there was no answer. */
  success?: false;
  /** The server may have stored the files all the same. */
  isLost?: boolean;
  /** The session has ended, so the server has stored nothing. The app itself tells the user. */
  isRefused?: boolean;
  response?: {
    FileData?: FileEntry[];
    /** An error of the whole request. */
    error?: unknown;
    /** The reason for the user, in plain text. */
    message?: string;
  };
}

/** The model's record of a file. Under the item id of an upload panel, it has a list of these. */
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
  /** The reason why the server has refused the file, or a text for a failed request. */
  message: string;
  /** The server's own texts. */
  error?: unknown;
  size?: unknown;
  /** No answer says whether the server has stored the file. */
  isLost?: boolean;
  /** The user has removed the file before it could be stored, so the form goes without it. */
  isRemoved?: boolean;
}

/** The result for each file of one request. */
export interface UploadOutcome<File> {
  stored: StoredFile<File>[];
  unsent: UnsentFile<File>[];
  /** The server's entries for the stored files. Scripts that send a panel's files by themselves read them. */
  FileData?: FileEntry[];
}

/** The server's word for a file whose type it does not take. */
const wrongType = 'File type not supported';

export const uploadFailureMessage = (): string =>
  frameworkText('ERR_FILE_UPLOAD', 'Exception occured while uploading the file');
export const wrongTypeMessage = (): string => frameworkText('ERR_FILE_NOT_SUPPORTED', wrongType);

function messageOf(error: unknown, reason?: string): string {
  if (error === 'FileSizeExceeds') return sizeLimitMessage();
  return error === wrongType ? wrongTypeMessage() : htmlDecode(reason) || uploadFailureMessage();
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

/**
 * Finds the entry of each file by its name. The remaining files get the remaining entries in order.
 */
function entriesOf(files: readonly NamedFile[], entries: FileEntry[]) {
  const left = [...entries];
  return files
    .map(({ name }) => {
      const index = left.findIndex(({ originalFileName }) => originalFileName === name);
      return index < 0 ? undefined : left.splice(index, 1)[0];
    })
    .map((entry) => entry ?? left.shift());
}

/** Returns the result for files that were not sent at all. */
export const unsentOutcome = <File>(
  files: readonly File[],
  message: string,
): UploadOutcome<File> => ({ stored: [], unsent: files.map((file) => ({ file, message })) });

/** An answer that says nothing leaves open what the server did. Without any, the files were never sent. */
function isLost(answer?: UploadAnswer | null): boolean {
  const { FileData, error, message } = answer?.response ?? {};
  const saysNothing = answer?.success !== false && [FileData, error, message].every(isEmpty);
  return Boolean(answer && (answer.isLost || saysNothing));
}

/** Reads a plain or decrypted answer. A file counts as stored only if its own entry says so. */
export function readUploadAnswer<File extends NamedFile>(
  answer: UploadAnswer | null | undefined,
  files: readonly File[],
): UploadOutcome<File> {
  const { FileData, error, message } = answer?.response ?? {};
  const entries = entriesOf(files, isArray(FileData) ? FileData.filter(isObject) : []);
  const outcome: UploadOutcome<File> = { stored: [], unsent: [] };
  for (const [index, file] of files.entries()) {
    const entry = entries[index];
    if (entry && isStored(entry)) {
      outcome.stored.push({ file, entry, record: recordOf(entry, file.name) });
    } else {
      const reason = entry?.error || error;
      outcome.unsent.push({
        file,
        message: messageOf(reason, message),
        error: reason,
        size: entry?.size,
        isLost: isLost(answer),
      });
    }
  }
  return outcome;
}

/** Returns the messages for the user, each of them once. */
export const messagesOf = ({ unsent }: UploadOutcome<unknown>): string[] => [
  ...new Set(unsent.flatMap(({ message }) => message || [])),
];
