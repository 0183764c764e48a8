import { VRB } from '#core/texts/resourceBundle';
import { id } from '#core/values/ids';
import { isString } from '#core/values/kinds';
import { fileNameOf, type PanelRecord, type StoredRecord, storedRecords } from './fileRecords';
import {
  type StoredFile,
  type UnsentFile,
  type UploadOutcome,
  uploadFailureMessage,
} from './uploadAnswer';
import { refusalOf, type UploadOptions } from './uploadOptions';

/** Is one file of an upload panel, as the handlers of its form see it. */
export interface FileUpload {
  readonly id: string;
  readonly name: string;
  readonly type: string;
  readonly size?: unknown;
  state: 'queued' | 'done' | 'failed';
  /** These two are empty until the server has stored the file. */
  enryptedFileName: string;
  attachmentRefNumber: string;
  /** Is missing for a file that was stored before the form was opened. */
  readonly file?: File;
  /** Holds what the model had for such a file. It goes back as it came. */
  readonly record?: StoredRecord;
  /** Is the server's answer for a file that this panel has sent, and the server has stored. */
  answer?: StoredFile<File>;
  /** Tells the user why the last upload has failed. */
  error?: string;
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
  item.name === fileNameOf(record) && item.enryptedFileName === (record.enryptedFileName ?? '');

/** The server may name its reason by the key of a text, with a size that belongs to it, or in its own words. */
function errorText({ message, error, size }: UnsentFile<unknown>): string {
  if (!isString(error) || error === '') return message;
  const text = VRB.getFWBundleValue(error);
  if (text) return [text, size].filter(Boolean).join(' ');
  return message === uploadFailureMessage ? error : message;
}

/** Holds the files of one panel: those that have been answered, in that order, and then those that wait. */
export class FileProcessor {
  items: readonly FileUpload[] = [];

  constructor(private readonly options: UploadOptions) {}

  /** Returns the files that the next upload sends. A failed one is among them until it is removed. */
  getUploadQueue(): FileUpload[] {
    return this.items.filter((item) => !isStored(item));
  }

  get totalBytesInQueue(): number {
    return this.getUploadQueue().reduce((sum, { file }) => sum + (file?.size ?? 0), 0);
  }

  get existingFileNames(): string[] {
    return this.items.map(({ name }) => name);
  }

  /** Returns what the model holds for this panel. */
  get records(): PanelRecord[] {
    return this.items.filter(isAnswered).map(recordOf);
  }

  /** Returns what becomes of all files, also of those that have not been sent. */
  getUploadFileStatus() {
    return this.items.map((item) => {
      const { state, name: filename, enryptedFileName, attachmentRefNumber } = item;
      const totalCount = this.items.length;
      return { state, filename, totalCount, enryptedFileName, attachmentRefNumber };
    });
  }

  /** Takes a file in, or returns why that can't be. It takes the place of one failed file with its name. */
  addFile(file: File): string | undefined {
    // A phone's camera may give all its photos the same name.
    const failed = this.items.find(({ name, state }) => state === 'failed' && name === file.name);
    const others = this.items.filter((item) => item !== failed);
    const names = others.map(({ name }) => name);
    const refusal = refusalOf(file, names, this.options);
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
    // A handler that hears of the file alone finds its entry by this.
    Object.assign(file, { id: item.id });
    this.items = [...this.items, item];
    return undefined;
  }

  /** Nobody has to hear any more why such a file has failed. */
  removeFiles(items: readonly FileUpload[]): void {
    this.items = this.items.filter((item) => !items.includes(item));
    for (const item of items) item.error = undefined;
  }

  /** Notes what has become of a file that was sent. */
  settle(item: FileUpload, { stored, unsent }: UploadOutcome<File>): void {
    const [answer] = stored;
    const entry = answer?.entry;
    Object.assign(item, {
      state: answer ? 'done' : 'failed',
      enryptedFileName: entry?.enryptedFileName ?? '',
      attachmentRefNumber: entry?.attachmentRefNumber ?? '',
      answer,
      error: unsent[0] && errorText(unsent[0]),
    });
    const others = this.items.filter((one) => one !== item);
    this.items = [
      ...others.filter(isAnswered),
      item,
      ...others.filter((other) => !isAnswered(other)),
    ];
  }

  /** Takes over the stored files of the model's value. Those that wait stay. */
  follow(value: unknown): void {
    const known = this.items.filter(isStored);
    const stored = storedRecords(value).map((record) => {
      const place = known.findIndex((item) => isSameFile(item, record));
      return known.splice(place, place < 0 ? 0 : 1)[0] ?? itemOfRecord(record);
    });
    this.items = [...stored, ...this.getUploadQueue()];
  }
}
