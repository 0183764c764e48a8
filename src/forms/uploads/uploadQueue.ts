import { isObject } from '#core/values/kinds';
import type { FormModel } from '../model/formModel';
import { readValue, type ValueAddress } from '../model/modelData';
import { storeValue } from '../rows/fieldAddress';
import type { FileEntry, FileRecord, UploadOutcome } from './uploadAnswer';

/** Holds the files of one upload panel, and keeps the records of the stored ones in the model. */
export class UploadQueue<File> {
  /** A refused file waits on until the user removes it. */
  waiting: readonly File[] = [];
  /** Holds the server's entries for all files that were stored through this queue. */
  fileData: FileEntry[] = [];
  /** These were stored beside a refused file, and go to the model once that is settled. */
  private heldBack: FileRecord[] = [];

  /** The address is read at each use, since the index of a row may change. */
  constructor(
    private readonly model: FormModel,
    private readonly addressOf: () => ValueAddress,
  ) {}

  /** Returns the records of all stored files, also of those from an earlier opening of the form. */
  get stored(): FileRecord[] {
    const records: unknown[] = [readValue(this.model.md, this.addressOf())].flat().filter(isObject);
    return [...(records as FileRecord[]), ...this.heldBack];
  }

  add(file: File): void {
    this.waiting = [...this.waiting, file];
  }

  remove(...files: File[]): void {
    this.waiting = this.waiting.filter((file) => !files.includes(file));
    if (this.waiting.length === 0) this.writeRecords();
  }

  /** Takes the stored files of one request out of the queue. A file removed meanwhile stays out of the form. */
  settle({ stored, unsent }: UploadOutcome<File>): void {
    const wanted = stored.filter(({ file }) => this.waiting.includes(file));
    this.heldBack.push(...wanted.map(({ record }) => record));
    this.fileData.push(...wanted.map(({ entry }) => entry));
    this.remove(...wanted.map(({ file }) => file));
    if (unsent.length === 0) this.writeRecords();
  }

  /** Drops all that the model does not hold. */
  forget(): void {
    this.waiting = [];
    this.fileData = [];
    this.heldBack = [];
  }

  /** Forgets the stored files too, so that the form does not send what the panel no longer shows. */
  reset(): void {
    this.forget();
    if (this.stored.length > 0) storeValue(this.model, this.addressOf(), []);
  }

  private writeRecords(): void {
    if (this.heldBack.length === 0) return;
    const records = this.stored;
    this.heldBack = [];
    storeValue(this.model, this.addressOf(), records);
  }
}
