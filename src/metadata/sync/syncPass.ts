import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { metadataCache } from '../cache/metadataCache';
import { deviceStore } from '../store/deviceStore';
import { type CacheRecord, recordsOf, type SyncEntry } from './entryRecords';

/**
 * Stores one answer of the server. It ends only once: when every write has reported, or after a
 * while without a report. It is successful if all entries could be read and all writes have worked.
 */
export class SyncPass {
  /** The pass itself counts as one, so that it cannot end before all writes have begun. */
  private waitingFor = 1;
  private isClean = true;
  private guard?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly serverdatetime: string,
    private readonly end: (isClean: boolean) => void,
  ) {}

  write(entries: SyncEntry[]): void {
    for (const entry of entries) {
      try {
        for (const record of recordsOf(entry)) this.keep(record);
      } catch (error) {
        this.isClean = false;
        LOGGER.error('Error while updting synmetadata', entry?.type, error);
      }
    }
    // A full storage refuses records without a report, and the screens would wait for it.
    if (deviceStore.hasRoom()) this.report(true);
    else this.giveUp();
  }

  private keep({ type, id, value, isOutdated }: CacheRecord): void {
    if (isEmpty(id) || isEmpty(value)) return;
    this.waitingFor += 1;
    if (isOutdated) metadataCache.removeValue(type, id, this.report, this);
    else {
      const record = { id, value, serverdatetime: this.serverdatetime };
      metadataCache.storeMetaData(type, record, this.report, this, 'N');
    }
  }

  private report(isDone: boolean): void {
    // A report may arrive after the pass has given up.
    if (this.waitingFor === 0) return;
    clearTimeout(this.guard);
    this.isClean &&= isDone;
    this.waitingFor -= 1;
    if (this.waitingFor === 0) this.end(this.isClean);
    else this.guard = setTimeout(() => this.giveUp(), vq.metaDataLoadCallBackTimer);
  }

  private giveUp(): void {
    this.waitingFor = 0;
    this.end(false);
  }
}
