import { VRB } from '#core/texts/resourceBundle';
import { id } from '#core/values/ids';
import { isString } from '#core/values/kinds';
import { fileNameOf, type PanelRecord, type StoredRecord, storedRecords } from './fileRecords';
import { readableName } from './readableName';
import {
  type StoredFile,
  type UnsentFile,
  type UploadOutcome,
  uploadFailureMessage,
} from './uploadAnswer';
import { type FileRefusal, fileRefusal, tooLargeText, type UploadOptions } from './uploadOptions';

/** One file of an upload panel, in the form that the handlers of its form get. */
export interface FileUpload {
  readonly id: string;
  readonly name: string;
  readonly type: string;
  readonly size?: unknown;
  state: 'queued' | 'done' | 'failed';
  /** These two are empty until the server has stored the file. */
  enryptedFileName: string;
  attachmentRefNumber: string;
  /** Undefined for a file that was stored before the form was opened. */
  readonly file?: File;
  /** The model's original record of such a file. It is written back unchanged. */
  readonly record?: StoredRecord;
  /** The server's answer for a file that this panel has sent. */
  answer?: StoredFile<File>;
  /** The reason why the last upload has failed, for the user. */
  error?: string;
  /** No answer to the last upload says whether the server has the file. */
  isLost?: boolean;
  /** The user has removed the file, and no code. */
  isRemoved?: boolean;
}

const newId = () => `wux-upload-id-${Date.now()}${id()}`;

export const isStored = ({ state }: FileUpload): boolean => state === 'done';
const isAnswered = ({ state }: FileUpload): boolean => state !== 'queued';

const itemOfRecord = (record: StoredRecord): FileUpload => ({
  id: newId(),
  name: fileNameOf(record),
  type: '',
  size: record.filesize,
  state: 'done',
  enryptedFileName: record.enryptedFileName ?? '',
  attachmentRefNumber: record.attachmentRefNumber ?? '',
  record,
});

function recordOf(item: FileUpload): PanelRecord {
  const { record, state, enryptedFileName, name, attachmentRefNumber, size } = item;
  if (record) return record as PanelRecord;
  return { state, enryptedFileName, filename: name, attachmentRefNumber, filesize: size };
}

const isSameFile = (item: FileUpload, record: StoredRecord): boolean =>
  readableName(item.name) === fileNameOf(record) &&
  item.enryptedFileName === (record.enryptedFileName ?? '');

/**
 * The server may give its reason as the key of a text, which may contain a size, or as a text of
 * its own.
 */
function errorText({ message, error, size }: UnsentFile<unknown>): string {
  if (!isString(error) || error === '') return message;
  const text = VRB.getFWBundleValue(error);
  if (text) return [text, size].filter(Boolean).join(' ');
  // The server's limit may be lower than the app's.
  if (error === 'FileSizeExceeds' && size) return `${tooLargeText()} ${size}`;
  return message === uploadFailureMessage() ? error : message;
}

/**
 * The files of one panel. Those with an answer come first, in the order of the answers, and then
 * the waiting ones.
 */
export class FileProcessor {
  items: readonly FileUpload[] = [];

  constructor(private readonly options: UploadOptions) {}

  /** Returns the files of the next upload. This includes failed ones until they are removed. */
  getUploadQueue(): FileUpload[] {
    return this.items.filter((item) => !isStored(item));
  }

  get totalBytesInQueue(): number {
    return this.getUploadQueue().reduce((sum, { file }) => sum + (file?.size ?? 0), 0);
  }

  get existingFileNames(): string[] {
    return this.items.map(({ name }) => name);
  }

  /** Returns what the model stores for this panel. */
  get records(): PanelRecord[] {
    return this.items.filter(isAnswered).map(recordOf);
  }

  /** Returns the state of all files, including those that have not been sent. */
  getUploadFileStatus() {
    return this.items.map((item) => {
      const { state, name: filename, enryptedFileName, attachmentRefNumber } = item;
      const totalCount = this.items.length;
      return { state, filename, totalCount, enryptedFileName, attachmentRefNumber };
    });
  }

  /**
   * Adds a file, or returns the reason why that is not possible. It replaces a failed file with the
   * same name.
   */
  addFile(file: File): FileRefusal | undefined {
    // A phone's camera may give all its photos the same name, so only one failed file is replaced.
    const failed = this.items.find(({ name, state }) => state === 'failed' && name === file.name);
    const others = this.items.filter((item) => item !== failed);
    const names = others.map(({ name }) => name);
    const refusal = fileRefusal(file, names, this.options);
    if (refusal !== undefined) return refusal;
    if (failed) this.removeFiles([failed]);
    const { name, type, size } = file;
    const item: FileUpload = {
      id: newId(),
      ...{ name, type, size, file },
      state: 'queued',
      enryptedFileName: '',
      attachmentRefNumber: '',
    };
    // A handler that gets only the file finds its entry by this id.
    Object.assign(file, { id: item.id });
    this.items = [...this.items, item];
    return undefined;
  }

  /** Removes files. The error message of a removed file is no longer shown. */
  removeFiles(items: readonly FileUpload[]): void {
    this.items = this.items.filter((item) => !items.includes(item));
    for (const item of items) item.error = undefined;
  }

  /** Stores the result for a file that was sent. */
  settle(item: FileUpload, { stored, unsent }: UploadOutcome<File>): void {
    const [answer] = stored;
    const entry = answer?.entry;
    Object.assign(item, {
      state: answer ? 'done' : 'failed',
      enryptedFileName: entry?.enryptedFileName ?? '',
      attachmentRefNumber: entry?.attachmentRefNumber ?? '',
      answer,
      error: unsent[0] && errorText(unsent[0]),
      isLost: unsent[0]?.isLost,
    });
    const others = this.items.filter((one) => one !== item);
    this.items = [
      ...others.filter(isAnswered),
      item,
      ...others.filter((other) => !isAnswered(other)),
    ];
  }

  /** Reads the stored files from the model's value. Waiting files stay. */
  follow(value: unknown): void {
    const known = this.items.filter(isStored);
    const stored = storedRecords(value).map((record) => {
      const index = known.findIndex((item) => isSameFile(item, record));
      return known.splice(index, index < 0 ? 0 : 1)[0] ?? itemOfRecord(record);
    });
    this.items = [...stored, ...this.getUploadQueue()];
  }
}
