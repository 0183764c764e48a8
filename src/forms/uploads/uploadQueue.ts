import { isObject } from '#core/values/kinds';
import type { FormModel } from '../model/formModel';
import { readValue, type ValueAddress } from '../model/modelData';
import { storeValue } from '../rows/fieldAddress';
import type { FileEntry, FileRecord, UnsentFile, UploadOutcome } from './uploadAnswer';

/** Holds the files of one upload panel, and stores the records of uploaded ones in the model. */
export class UploadQueue<File> {
  /** A refused file stays in the list until the user removes it. */
  waiting: readonly File[] = [];
  /** The server's entries for all files that were stored through this queue. */
  fileData: FileEntry[] = [];
  /**
   * Files that were stored together with a refused one. They are added to the model when that file
   * has been stored or removed.
   */
  private heldBack: FileRecord[] = [];

  /** The address is read at each use, because the index of a row may change. */
  constructor(
    private readonly model: FormModel,
    private readonly addressOf: () => ValueAddress,
  ) {}

  /**
   * Returns the records of all stored files, including those from an earlier opening of the form.
   */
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

  /**
   * Removes the stored files of one request from the queue. A file that was removed in the meantime
   * is not added to the form.
   */
  settle({ stored, unsent }: UploadOutcome<File>): void {
    const wanted = stored.filter(({ file }) => this.waiting.includes(file));
    this.heldBack.push(...wanted.map(({ record }) => record));
    this.fileData.push(...wanted.map(({ entry }) => entry));
    this.remove(...wanted.map(({ file }) => file));
    if (unsent.length === 0) this.writeRecords();
  }

  /** Nobody needs to know why a file was refused that has been removed in the meantime. */
  withoutRemoved({ stored, unsent }: UploadOutcome<File>): UploadOutcome<File> {
    const isHeld = ({ file }: UnsentFile<File>) => this.waiting.includes(file);
    const removal = ({ file }: UnsentFile<File>) => ({ file, message: '', isRemoved: true });
    return { stored, unsent: unsent.map((one) => (isHeld(one) ? one : removal(one))) };
  }

  /** Removes all files that are not in the model. */
  forget(): void {
    this.waiting = [];
    this.fileData = [];
    this.heldBack = [];
  }

  /** Also removes the stored files, so that the form sends only what the panel shows. */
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
