import { publish } from '#core/registries/publish';
import { type UploadOutcome, unsentOutcome } from '#forms/uploads/uploadAnswer';
import type { UploadSource } from '#forms/uploads/uploadRequest';
import { Emitter } from '../../toolkit/base/emitter';
import type { Row } from '../../toolkit/data/row';
import { type FileQueue, type FileState, fileOf, updateRow } from './fileQueue';
import { sendFiles } from './sendFiles';

export type Report = (outcome: UploadOutcome<File>) => void;

interface Upload {
  report: Report;
  ending: AbortController;
}

interface UploaderSettings {
  store: FileQueue;
  /** Called at each request, since the form's data change. */
  sourceOf(): UploadSource;
  /** All files go in one request. */
  singleUpload?: boolean;
}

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
export class FileUploader extends Emitter {
  declare store: FileQueue;
  declare sourceOf: UploaderSettings['sourceOf'];
  declare singleUpload?: boolean;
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

  /** Reports each of these files exactly once. */
  upload(rows: Row[], report: Report): void {
    const isAllowed = this.fireEvent('beforeallstart', this);
    const sent = rows.filter((row) => isAllowed && this.maySend(row));
    const held = rows.filter((row) => !sent.includes(row));
    if (held.length > 0) report(unsentOutcome(held.map(fileOf), ''));
    if (!this.singleUpload) for (const row of sent) this.send([row], report);
    else if (sent.length > 0) this.send(sent, report);
  }

  /** Other files that went in the same request are stopped with this one. */
  stopUpload(row: Row): void {
    const { ending } = this.running.get(row) ?? {};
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

  private holds(row: Row): boolean {
    return this.store.indexOf(row) >= 0;
  }

  private maySend(row: Row): boolean {
    return this.holds(row) && (this.singleUpload || this.fireEvent('beforefilestart', this, row));
  }

  /** Sends these files in one request. */
  private send(rows: Row[], report: Report): void {
    const ending = new AbortController();
    for (const row of rows) {
      this.running.set(row, { report, ending });
      updateRow(row, { state: 'uploading', pctComplete: 0, error: '' });
    }
    sendFiles({
      source: this.sourceOf(),
      inputs: rows.map((row) => row.get('input') as HTMLInputElement),
      hasPlainAddress: Boolean(this.singleUpload),
      signal: ending.signal,
      progress: (bytesUploaded, bytesTotal) => {
        const figures = { bytesUploaded, bytesTotal };
        const row = this.singleUpload ? undefined : rows[0];
        if (row) updateRow(row, figures);
        this.fireEvent('progress', this, figures, row);
      },
      done: (outcome) => this.finish(rows, outcome),
    });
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
