import { publish } from '#core/registries/publish';
import { type UploadOutcome, unsentOutcome } from '#forms/uploads/uploadAnswer';
import type { UploadSource } from '#forms/uploads/uploadRequest';
import { Emitter } from '../../toolkit/base/emitter';
import type { Row } from '../../toolkit/data/row';
import { type FileQueue, type FileState, fileOf } from './fileQueue';
import { sendFile } from './sendFile';

export type Report = (outcome: UploadOutcome<File>) => void;

interface Upload {
  report: Report;
  ending: AbortController;
}

interface UploaderSettings {
  store: FileQueue;
  /** Is asked at each file, since the form's data change. */
  sourceOf(): UploadSource;
}

function write(row: Row, values: object): void {
  for (const [field, value] of Object.entries(values)) row.set(field, value);
  row.commit();
}

/**
 * Sends the files of one panel, each in a request of its own, and notes in the queue what has become of them.
 * It raises "beforeallstart", and for each file "beforefilestart", which can keep it back, "progress" and
 * "filefinished". "allfinished" comes when nothing is on its way any more.
 */
export class FileUploader extends Emitter {
  declare store: FileQueue;
  declare sourceOf: UploaderSettings['sourceOf'];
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
    for (const row of rows) {
      const isSent = isAllowed && this.holds(row) && this.fireEvent('beforefilestart', this, row);
      if (isSent) this.uploadFile(row, report);
      else report(unsentOutcome([fileOf(row)], ''));
    }
  }

  uploadFile(row: Row, report: Report): void {
    const ending = new AbortController();
    this.running.set(row, { report, ending });
    write(row, { state: 'uploading', pctComplete: 0, error: '' });
    sendFile({
      source: this.sourceOf(),
      input: row.get('input') as HTMLInputElement,
      signal: ending.signal,
      progress: (bytesUploaded, bytesTotal) => {
        const figures = { bytesUploaded, bytesTotal };
        write(row, figures);
        this.fireEvent('progress', this, figures, row);
      },
      done: (outcome) => this.finish(row, outcome),
    });
  }

  stopUpload(row: Row): void {
    this.running.get(row)?.ending.abort();
    this.finish(row, unsentOutcome([fileOf(row)], ''), 'stopped');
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

  /** The answer for a removed file changes nothing, so nobody has to wait for it. */
  private releaseRemoved(): void {
    for (const [row, { report }] of [...this.running]) {
      if (this.holds(row)) continue;
      this.running.delete(row);
      report(unsentOutcome([fileOf(row)], ''));
    }
    this.tellEnd();
  }

  private finish(row: Row, outcome: UploadOutcome<File>, failure: FileState = 'failed'): void {
    const upload = this.running.get(row);
    if (!upload) return;
    this.running.delete(row);
    const [stored] = outcome.stored;
    if (stored) {
      const { enryptedFileName, attachmentRefNumber, FileSize } = stored.entry;
      const names = { enryptedFileName, attachmentRefNumber, bytesUploaded: FileSize };
      write(row, { state: 'done', error: '', answer: stored.entry, ...names });
    } else write(row, { state: failure, error: outcome.unsent[0]?.message });
    this.fireEvent('filefinished', this, row);
    this.tellEnd();
    upload.report(outcome);
  }

  private tellEnd(): void {
    if (!this.isRunning) this.fireEvent('allfinished', this);
  }
}

publish('varnel.formElement.FileUploader', FileUploader);
