import {
  fileNameOf,
  type PanelRecord,
  type StoredRecord,
  storedRecords,
} from '#forms/uploads/fileRecords';
import { readableName } from '#forms/uploads/readableName';
import type { FileEntry } from '#forms/uploads/uploadAnswer';
import { Row } from '../../toolkit/data/row';
import { Store } from '../../toolkit/data/store';

export type FileState = 'queued' | 'uploading' | 'done' | 'failed' | 'stopped';

/** The model holds one of these for each file of the panel, in the order of the list. */
export interface PanelEntry extends PanelRecord {
  state: FileState;
}

const textOf = (value: unknown): string => String(value ?? '');

export const fileStateOf = (row: Row) => row.get('state') as FileState;

/** Returns the file that the user has chosen. One that was stored earlier has none. */
export const fileOf = (row: Row) =>
  (row.get('input') as HTMLInputElement | undefined)?.files?.[0] as File;

/** The file's line is drawn once for all these values. */
export function updateRow(row: Row, values: object): void {
  Object.assign(row.data, values);
  row.commit();
}

/** Returns the class of the icon for a type of files, which is named by the ending of their names. */
function fileClassOf(fileName: string): string {
  const [, ending] = /\.([a-z0-9]{1,5})$/i.exec(fileName) ?? [];
  return ending ? `ux-up-file-${ending.toLowerCase()}` : '';
}

const namesOf = (fileName: string) => ({
  fileName,
  filePath: fileName,
  shortName: fileName,
  fileCls: fileClassOf(fileName),
});

function rowOf(record: StoredRecord): Row {
  const { enryptedFileName, attachmentRefNumber, filesize } = record;
  const stored = { enryptedFileName, attachmentRefNumber, bytesUploaded: filesize };
  return new Row({ ...namesOf(fileNameOf(record)), ...stored, state: 'done' }, record);
}

const isSameFile = (row: Row, record: StoredRecord): boolean =>
  readableName(row.get('fileName')) === fileNameOf(record) &&
  textOf(row.get('enryptedFileName')) === textOf(record.enryptedFileName);

/** A record that another binding has written keeps all that it has. */
function entryOf({ data, json }: Row): PanelEntry {
  if (json) return json as PanelEntry;
  const { state, fileName, enryptedFileName, attachmentRefNumber, bytesUploaded } = data;
  return {
    state: state as FileState,
    enryptedFileName: textOf(enryptedFileName),
    filename: textOf(fileName),
    attachmentRefNumber: textOf(attachmentRefNumber),
    ...(state === 'done' && { filesize: bytesUploaded }),
  };
}

/** Returns what a form's handler learns of a file that goes. */
export const removedFile = ({ data }: Row) => ({
  fileName: data.fileName,
  state: data.state,
  ...(data.attachmentRefNumber ? { attachmentRefNumber: data.attachmentRefNumber } : {}),
  ...(data.enryptedFileName ? { enryptedFileName: data.enryptedFileName } : {}),
});

/** Holds the files of an upload panel: those that the server has, and those that wait. */
export class FileQueue extends Store {
  /** Returns the files that the next upload sends. */
  get waiting(): Row[] {
    return this.rows.filter((row) => fileStateOf(row) !== 'done');
  }

  get entries(): PanelEntry[] {
    return this.rows.map(entryOf);
  }

  /** Returns the server's own entries for the files that it has stored from here. */
  get answers(): FileEntry[] {
    return this.rows.flatMap((row) => (row.get('answer') as FileEntry | undefined) ?? []);
  }

  /** Takes a file out of its input, by which the queue knows it. */
  addFile(input: HTMLInputElement, id: string): Row {
    const names = namesOf(input.files?.[0]?.name ?? '');
    const row = new Row({ input, id, ...names, state: 'queued' }, undefined, input.id);
    this.add(row);
    return row;
  }

  /** Shows the stored files of a value. Files that wait stay, and so does what is known of a stored one. */
  follow(value: unknown): void {
    const known = this.queryBy((row) => fileStateOf(row) === 'done');
    const rows = storedRecords(value).map((record) => {
      const index = known.findIndex((row) => isSameFile(row, record));
      return known.splice(index, index < 0 ? 0 : 1)[0] ?? rowOf(record);
    });
    for (const gone of known) this.remove(gone);
    for (const [position, row] of rows.entries()) {
      if (this.indexOf(row) < 0) this.insert(position, row);
    }
  }
}
