import { publish } from '#core/registries/publish';
import type { FormModel } from '#forms/model/formModel';
import { type UploadOutcome, unsentOutcome } from '#forms/uploads/uploadAnswer';
import type { UploadSource } from '#forms/uploads/uploadRequest';
import { Emitter } from '../../toolkit/base/emitter';
import type { Row } from '../../toolkit/data/row';
import { type FileQueue, type FileState, fileOf, updateRow } from './fileQueue';
import { askProgress, type Figures, type ProgressSettings } from './progressRequests';
import { type OwnRequest, sendFiles } from './sendFiles';

export type Report = (outcome: UploadOutcome<File>) => void;

interface Upload {
  report: Report;
  ending: AbortController;
}

interface UploaderSettings extends OwnRequest, ProgressSettings {
  store: FileQueue;
  /** The panel of the files. */
  panel: UploadSource & { name?: string };
  /** The model of the form, if the uploader is to write the files into it. */
  model?: Pick<FormModel, 'updateValue'>;
  /** All files go in one request. */
  singleUpload?: boolean;
}

/** The files that a script is sending from each form, perhaps from several of its panels at once. */
const jointUploads = new WeakMap<object, { open: number; areAllStored: boolean }>();

/** Leaves what the outcome says of these files. */
const partOf = ({ stored, unsent }: UploadOutcome<File>, files: File[]): UploadOutcome<File> => ({
  stored: stored.filter(({ file }) => files.includes(file)),
  unsent: unsent.filter(({ file }) => files.includes(file)),
});

/**
 * Sends the files of one panel, and notes in the queue what has become of them. It raises "beforeallstart",
 * and "answered" at the end of each request. "allfinished" comes when nothing is on its way any more. Where
 * each file has a request of its own, it also raises "beforefilestart", which can keep the file back,
 * "progress" and "filefinished".
 */
export class FileUploader extends Emitter implements OwnRequest, ProgressSettings {
  declare store: FileQueue;
  declare panel: UploaderSettings['panel'];
  model?: UploaderSettings['model'];
  singleUpload?: boolean;
  url?: string;
  path?: string;
  baseParams?: OwnRequest['baseParams'];
  maxFileSize?: number;
  progressIdName?: string;
  jsonErrorText?: string;
  enableProgress?: boolean;
  progressUrl?: string;
  progressInterval?: number;
  progressMap?: ProgressSettings['progressMap'];
  declare private running: Map<Row, Upload>;

  constructor(settings: UploaderSettings) {
    super(settings);
  }

  override construct(settings: object = {}): void {
    super.construct(settings);
    this.running = new Map();
    this.listen(this.store, 'remove', () => this.releaseRemoved());
    this.listen(this.store, 'clear', () => this.releaseRemoved());
  }

  get isRunning(): boolean {
    return this.running.size > 0;
  }

  /**
   * Sends the files that wait. A script may send those of several panels of a form at once: when all have been answered,
   * the box goes, and one callback runs if all are stored. So the counts that scripts pass aren't needed.
   */
  upload(
    done?: (result: 'uploaded') => void,
    _queuedCount?: number,
    _total?: number,
    box?: { hide(): void },
  ): void {
    const { waiting } = this.store;
    if (waiting.length === 0) return;
    const { manager } = this.panel;
    const upload = jointUploads.get(manager) ?? { open: 0, areAllStored: true };
    jointUploads.set(manager, upload);
    upload.open += waiting.length;
    this.sendRows(waiting, ({ stored, unsent }) => {
      this.storeEntries();
      upload.open -= stored.length + unsent.length;
      upload.areAllStored &&= unsent.length === 0;
      // A file may be refused at once, before the next panel begins.
      queueMicrotask(() => {
        if (upload.open > 0 || upload !== jointUploads.get(manager)) return;
        jointUploads.delete(manager);
        box?.hide();
        if (upload.areAllStored) done?.('uploaded');
      });
    });
  }

  /** Sends the files that wait in one request. */
  uploadSingle(report: Report = () => {}): void {
    const { waiting } = this.store;
    if (waiting.length > 0) this.send(waiting, report, true);
  }

  /** Sends one file that waits. */
  uploadFile(row: Row): void {
    if (this.store.waiting.includes(row) && this.maySend(row)) {
      this.send([row], () => this.storeEntries());
    }
  }

  /** Reports each of these files exactly once. */
  sendRows(rows: Row[], report: Report): void {
    const isAllowed = this.fireEvent('beforeallstart', this);
    const sent = rows.filter((row) => isAllowed && this.maySend(row));
    const held = rows.filter((row) => !sent.includes(row));
    if (held.length > 0) report(unsentOutcome(held.map(fileOf), ''));
    if (!this.singleUpload) for (const row of sent) this.send([row], report);
    else if (sent.length > 0) this.send(sent, report, true);
  }

  /**
   * Stops the upload of a file, or without one the first that runs. Other files that went in the same request are
   * stopped with it.
   */
  stopUpload(row = [...this.running.keys()][0]): void {
    const { ending } = (row && this.running.get(row)) ?? {};
    ending?.abort();
    const rows = [...this.running.keys()].filter((one) => this.running.get(one)?.ending === ending);
    this.finish(rows, unsentOutcome(rows.map(fileOf), ''), 'stopped');
  }

  stopAll(): void {
    for (const row of [...this.running.keys()]) this.stopUpload(row);
  }

  /** Whoever waits for the files learns that they will not come. */
  override destroy(): void {
    this.stopAll();
    super.destroy();
  }

  private storeEntries(): void {
    this.model?.updateValue(this.panel.name ?? '', this.store.entries);
  }

  private holds(row: Row): boolean {
    return this.store.indexOf(row) >= 0;
  }

  private maySend(row: Row): boolean {
    return this.holds(row) && (this.singleUpload || this.fireEvent('beforefilestart', this, row));
  }

  /** Sends these files in one request. */
  private send(rows: Row[], report: Report, areTogether = false): void {
    const { itemId, formId, manager } = this.panel;
    const ending = new AbortController();
    const { signal } = ending;
    const progressId = Math.floor(Math.random() * 10 ** 10);
    for (const row of rows) {
      this.running.set(row, { report, ending });
      updateRow(row, { state: 'uploading', pctComplete: 0, error: '', progressId });
    }
    const tellProgress = (figures: Figures) => {
      const row = areTogether ? undefined : rows[0];
      if (row) updateRow(row, figures);
      this.fireEvent('progress', this, figures, row);
    };
    sendFiles({
      source: { itemId, formId, manager, lacksFormData: true },
      own: this,
      progressId,
      inputs: rows.map((row) => row.get('input') as HTMLInputElement),
      hasPlainAddress: areTogether,
      signal,
      progress: (bytesUploaded, bytesTotal) => tellProgress({ bytesUploaded, bytesTotal }),
      done: (outcome) => {
        // Nobody asks for the progress of an upload that has ended.
        ending.abort();
        this.finish(rows, outcome);
      },
    });
    askProgress(this, progressId, tellProgress, signal);
  }

  /** The answer for a removed file changes nothing, so nobody has to wait for it. */
  private releaseRemoved(): void {
    const removed = [...this.running].filter(([row]) => !this.holds(row));
    for (const [row, { report }] of removed) {
      this.running.delete(row);
      report(unsentOutcome([fileOf(row)], ''));
    }
    if (removed.length > 0) this.tellEnd();
  }

  private finish(rows: Row[], outcome: UploadOutcome<File>, failure: FileState = 'failed'): void {
    const ended = rows.filter((row) => this.running.has(row));
    const report = ended[0] && this.running.get(ended[0])?.report;
    if (!report) return;
    for (const row of ended) {
      this.running.delete(row);
      this.note(row, partOf(outcome, [fileOf(row)]), failure);
    }
    this.fireEvent('answered', this);
    if (!this.singleUpload) this.fireEvent('filefinished', this, ended[0]);
    this.tellEnd();
    report(partOf(outcome, ended.map(fileOf)));
  }

  private note(row: Row, { stored, unsent }: UploadOutcome<File>, failure: FileState): void {
    const answer = stored[0]?.entry;
    if (answer) {
      const { enryptedFileName, attachmentRefNumber, FileSize } = answer;
      const names = { enryptedFileName, attachmentRefNumber, bytesUploaded: FileSize };
      updateRow(row, { state: 'done', error: '', answer, ...names });
    } else updateRow(row, { state: failure, error: unsent[0]?.message });
  }

  private tellEnd(): void {
    if (!this.isRunning) this.fireEvent('allfinished', this);
  }
}

publish('varnel.formElement.FileUploader', FileUploader);
