import { isArray, isObject } from '#core/values/kinds';
import { readableName } from './readableName';
import type { FileEntry } from './uploadAnswer';

/**
 * Some bindings store the state of each file in the model, even of failed ones, as a list of these.
 */
export interface PanelRecord {
  state: string;
  /** Empty until the server has stored the file. */
  enryptedFileName: string;
  attachmentRefNumber: string;
  filename: string;
  filesize?: unknown;
}

/** Another binding may have stored a record with fewer members. */
export type StoredRecord = Partial<PanelRecord> & Pick<FileEntry, 'originalFileName'>;

export const fileNameOf = ({ filename, originalFileName }: StoredRecord): string =>
  readableName(filename ?? originalFileName);

/**
 * Returns the records of the files that are on the server. The record of any other file is useless
 * once its form has been closed.
 */
export const storedRecords = (value: unknown): StoredRecord[] =>
  (isArray(value) ? value : [value])
    .filter((record): record is StoredRecord => isObject(record))
    .filter(({ state = 'done' }) => state === 'done');
