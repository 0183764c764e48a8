import { isArray, isObject } from '#core/values/kinds';
import type { FileEntry } from './uploadAnswer';

/** Bindings that store the fate of each file, also of a failed one, keep a list of these in the model. */
export interface PanelRecord {
  state: string;
  /** Is empty until the server has stored the file. */
  enryptedFileName: string;
  attachmentRefNumber: string;
  filename: string;
  filesize?: unknown;
}

/** Another binding may have written a record with fewer members. */
export type StoredRecord = Partial<PanelRecord> & Pick<FileEntry, 'originalFileName'>;

export const fileNameOf = ({ filename, originalFileName }: StoredRecord): string =>
  String(filename ?? originalFileName ?? '');

/**
 * Returns the records of files that the server has. That of a file which never reached it leads nowhere once
 * its form has been closed.
 */
export const storedRecords = (value: unknown): StoredRecord[] =>
  (isArray(value) ? value : [value])
    .filter((record): record is StoredRecord => isObject(record))
    .filter(({ state = 'done' }) => state === 'done');
