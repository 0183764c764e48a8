import type { Owner } from '#core/components/lifetime';
import { frameworkText } from '#core/texts/frameworkText';
import { id } from '#core/values/ids';
import { VFEC } from '#forms/formEvents';
import { FileProcessor, type FileUpload, isStored } from '#forms/uploads/fileProcessor';
import type { PanelRecord } from '#forms/uploads/fileRecords';
import type { UploadOutcome } from '#forms/uploads/uploadAnswer';
import type { FileRefusal, UploadOptions } from '#forms/uploads/uploadOptions';
import type { UploadSource } from '#forms/uploads/uploadRequest';
import { UploadRuns } from '#forms/uploads/uploadRuns';
import { element } from '../../document/element';
import type { PageIds } from '../../document/elements/pageIds';
import { dropSecondTap } from '../../document/gestures/dropSecondTap';
import { listen } from '../../document/listen';
import { createChooser } from '../../files/fileChooser';
import { sendFiles } from '../../files/sendFiles';
import { fieldBinding } from '../binding';
import { FileRows } from './fileRows';

/** The panel needs this much of its field. */
export interface PanelField extends Owner {
  itemId: string;
  pageIds: PageIds;
  uploadSource: UploadSource;
  isDisabled(): boolean;
  /** Runs the form's handler for a step of the panel, which returns false to prevent the step. */
  ask(event: string, ...values: unknown[]): unknown;
  storeRecords(records: PanelRecord[]): void;
  /** Asks the form's VALIDATE handler about the new files. */
  syncModelData(): void;
  validate(): boolean;
  /** Hears of each choice of files. They come from the input, or from the list that a phone or a script has given. */
  tellAdded?(
    files: File[],
    totalBytes: number,
    errorLog: HTMLElement,
    source: HTMLInputElement | readonly File[],
    input: HTMLInputElement,
  ): void;
  /** Hears why a chosen file is not accepted. */
  tellRefusal?(refusal: FileRefusal, fileName: string): void;
  /** Hears that a file could not be sent. */
  tellFailure?(item: FileUpload, row: HTMLElement): void;
}

/** Lets the user choose files, lists them, and sends those that wait when the form asks. */
export class UploadPanel {
  /** Stands in the ids and classes of the panel's parts. */
  readonly groupId = id();
  /** Shows why chosen files were not taken. */
  readonly errorLog = element('div', { role: 'alert' });
  readonly parts: HTMLElement[];
  private readonly files: FileProcessor;
  private readonly runs: UploadRuns<FileUpload, UploadOutcome<File>>;
  private readonly rows: FileRows;
  private readonly chooser: HTMLInputElement;
  private readonly browse: HTMLButtonElement;

  constructor(
    private readonly field: PanelField,
    private readonly options: UploadOptions,
  ) {
    const { groupId } = this;
    this.files = new FileProcessor(options);
    this.runs = new UploadRuns(
      (item, report) => this.send(item, report),
      (item, outcome) => this.settle(item, outcome),
    );
    field.own(() => this.runs.cancel(this.files.items));

    const { allowedMimeTypes, multiple } = options;
    this.chooser = createChooser(allowedMimeTypes, `${field.itemId}${multiple ? '[]' : ''}`);
    this.chooser.multiple = multiple;
    this.chooser.id = field.pageIds.of(`wux-fileUpload-id-${Date.now()}`);
    this.browse = element(
      'button',
      { type: 'button', id: `uploader_browse${groupId}`, class: 'btn-default vq-upload__browse' },
      element('i', { class: 'flaticon-add' }),
      frameworkText('LBL_ADD_FILES', 'Add Files'),
    );
    this.rows = new FileRows({
      pageIds: field.pageIds,
      groupId,
      hasPreview: options.displayPreview,
      hasCancel: options.displayCancel,
      isLocked: () => field.isDisabled(),
    });
    this.parts = [this.browse, this.chooser, this.errorLog, this.rows.element];
    this.listenToUser();
    this.show();
  }

  get inputName(): string {
    return this.chooser.name;
  }

  // Files

  /** Returns the files that wait to be sent. */
  getQueue(): FileUpload[] {
    return this.files.getUploadQueue();
  }

  getUploadFileStatus() {
    return this.files.getUploadFileStatus();
  }

  get items(): readonly FileUpload[] {
    return this.files.items;
  }

  /** The form's handlers get what was offered: the list of a file input, or the one file of a phone's source. */
  addFiles(chosen: readonly File[], offered: File | readonly File[] = chosen): void {
    const { files, errorLog, field, options, chooser } = this;
    errorLog.replaceChildren();
    const wanted = chosen.filter(({ name }) => {
      const given = [name, options.uploadCount, errorLog, offered, files.totalBytesInQueue];
      return field.ask(VFEC.BEFORE_FILE_ADD, ...given) !== false;
    });
    const before = files.items;
    for (const file of wanted) {
      const refusal = files.addFile(file);
      if (refusal === undefined || !options.displayError) continue;
      const name = element('b', {}, element('bdi', {}, file.name));
      const marks = `vq-upload__error ${options.errorClass ?? ''}`.trim();
      errorLog.append(element('div', { class: marks }, name, ` ${refusal.text}`));
      field.tellRefusal?.(refusal, file.name);
    }
    this.show();
    // A file that is chosen again replaces the one that has failed.
    const replaced = before.filter((item) => !files.items.includes(item));
    if (replaced.length > 0) field.storeRecords(files.records);
    this.runs.cancel(replaced);
    field.syncModelData();
    const { totalBytesInQueue } = files;
    field.ask(VFEC.FILE_ADD, errorLog, wanted, totalBytesInQueue);
    const source = chooser.files?.length ? chooser : chosen;
    field.tellAdded?.(wanted, totalBytesInQueue, errorLog, source, chooser);
  }

  /** Removes a file in whatever state. One that is on its way is stopped. */
  cancel(item: FileUpload, event?: Event): void {
    const { files, field } = this;
    const { name: fileName, state, attachmentRefNumber, enryptedFileName } = item;
    const entry = { fileName, state, attachmentRefNumber, enryptedFileName };
    const row = this.rows.rowOf(item).element;
    if (field.ask(VFEC.BEFORE_FILE_REMOVE, entry, event, row) === false) return;
    files.removeFiles([item]);
    this.afterRemoval([item], VFEC.FILE_REMOVE, event);
  }

  removeAll(event?: Event): void {
    const { files, field } = this;
    const { items } = files;
    const waiting = this.getQueue();
    const names = files.existingFileNames;
    const figures = [waiting.length, names, names.length, files.totalBytesInQueue];
    const given = [files.records, event, waiting, ...figures];
    if (field.ask(VFEC.BEFORE_QUEUE_CLEAR, ...given) === false) return;
    files.removeFiles(items);
    this.afterRemoval(items, VFEC.QUEUE_CLEAR, event);
  }

  /** Shows the stored files of the model's value, beside those that wait. */
  follow(value: unknown): void {
    this.files.follow(value);
    this.show();
  }

  /** Drops all files without a word to the form's handlers. */
  forget(): void {
    const { items } = this.files;
    this.files.removeFiles(items);
    this.errorLog.replaceChildren();
    this.show();
    this.runs.cancel(items);
  }

  // Uploading

  /** Calls back once, when each file that waits now is answered or removed. */
  startUpload(handler?: (result: 'uploaded' | 'notuploaded') => void, total?: number): void {
    this.upload((items) => handler?.(items.every(isStored) ? 'uploaded' : 'notuploaded'), total);
  }

  /** Returns false when the form's handler has prevented the upload. Nobody is called back then. */
  upload(end: (items: FileUpload[]) => void, total = this.getQueue().length): boolean {
    const asked = this.getQueue();
    if (this.field.ask(VFEC.BEFORE_UPLOAD, asked, total) === false) return false;
    this.errorLog.replaceChildren();
    const left = asked.filter((item) => this.items.includes(item));
    this.runs.start(left, () => {
      this.show();
      end(asked);
    });
    return true;
  }

  private send(item: FileUpload, report: (outcome: UploadOutcome<File>) => void): () => void {
    const stop = new AbortController();
    const { progress } = this.rows.rowOf(item);
    this.show();
    sendFiles(this.field.uploadSource, [item.file as File], progress, report, stop.signal);
    return () => stop.abort();
  }

  private settle(item: FileUpload, outcome: UploadOutcome<File>): void {
    this.files.settle(item, outcome);
    this.show();
    this.field.storeRecords(this.files.records);
    if (!isStored(item)) this.field.tellFailure?.(item, this.rows.rowOf(item).element);
  }

  /** Whoever waits for the files hears of the removal last, since the form may go on at once. */
  private afterRemoval(items: readonly FileUpload[], event: string, cause?: Event): void {
    const { field, files } = this;
    for (const item of items) item.isRemoved = cause !== undefined;
    dropSecondTap();
    this.errorLog.replaceChildren();
    this.show();
    field.storeRecords(files.records);
    field.validate();
    field.ask(event, files.records, cause);
    this.runs.cancel(items);
  }

  // Page

  private listenToUser(): void {
    const { field, browse, chooser, rows } = this;
    listen(field, browse, 'click', () => this.openChooser());
    listen(field, chooser, 'change', () => {
      this.take([...(chooser.files ?? [])]);
      // An input that kept its files would not report the same choice again.
      chooser.value = '';
    });
    listen(field, rows.list, 'click', '.vq-file__cancel', (event) => {
      event.stopPropagation();
      const item = rows.fileAt(event.currentTarget);
      if (item) this.cancel(item, event.originalEvent);
      this.keepFocus();
    });
    listen(field, rows.clearButton, 'click', (event) => {
      event.stopPropagation();
      this.removeAll(event.originalEvent);
      this.keepFocus();
    });
  }

  /** A page that has no sources of its own asks with the file input. */
  private openChooser(): void {
    if (this.runs.isRunning) return;
    const { field, errorLog } = this;
    const { sourceType } = this.options;
    const take = field.whileAlive((file: File) => this.take([file], file));
    if (!fieldBinding().chooseMedia({ sourceType, errorLog, take })) this.chooser.click();
  }

  private take(chosen: File[], offered?: File): void {
    if (chosen.length > 0 && !this.field.isDisabled()) this.addFiles(chosen, offered);
  }

  /** The control that had the focus may have gone with its row. */
  private keepFocus(): void {
    if (document.activeElement === document.body) this.browse.focus({ preventScroll: true });
  }

  private show(): void {
    const { rows, items, runs, browse } = this;
    rows.show(items, runs.sent);
    browse.setAttribute('aria-disabled', String(runs.isRunning));
  }
}
