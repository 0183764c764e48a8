import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { DelayedTask } from '#core/timers/delayedTask';
import { isEmpty } from '#core/values/kinds';
import type { MetadataProvider } from './provider';

/**
 * Asks the providers one after the other until one has the record. It waits for each of them only
 * for a limited time.
 */
export class SequentialLookup {
  private readonly received: string[] = [];
  private readonly wait = new DelayedTask(this.close, this);
  private position = -1;
  private delivered = false;

  constructor(
    private readonly providers: readonly MetadataProvider[],
    private readonly type: string,
    private readonly id: string,
    private readonly callback: (value: string) => void,
  ) {}

  askNext(): void {
    this.position += 1;
    const asked = this.position;
    const provider = this.providers[asked];
    if (provider) this.ask(provider, (value) => this.take(value ?? '', asked));
    else this.close();
  }

  private ask(provider: MetadataProvider, answer: (value?: string | null) => void): void {
    this.wait.delay(vq.metaDataLoadCallBackTimer);
    try {
      if (provider.getMetaData) provider.getMetaData(this.type, this.id, answer);
      else answer();
    } catch (error) {
      LOGGER.error(error);
      this.askNext();
    }
  }

  private take(value: string, from: number): void {
    if (this.delivered) return;
    if (from === this.position && !isEmpty(value)) this.deliver(value);
    else {
      this.received.push(value);
      this.askNext();
    }
  }

  private close(): void {
    if (!this.delivered) this.deliver(this.received.find((value) => !isEmpty(value)) ?? '');
  }

  private deliver(value: string): void {
    this.delivered = true;
    this.wait.cancel();
    try {
      this.callback(value);
    } catch (error) {
      LOGGER.error(error);
    }
  }
}
