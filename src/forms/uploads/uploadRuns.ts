import { runSafely } from '#core/log/runSafely';

interface Run<Item> {
  /** The files that are neither answered nor cancelled. */
  open: Set<Item>;
  end(): void;
}

interface Sending<Item> {
  item: Item;
  stop?: () => void;
}

/**
 * Sends the files of one panel, one at a time. Each run has its own files, and ends when all of
 * them have been answered or cancelled. A file that is part of two runs is sent only once.
 */
export class UploadRuns<Item, Answer> {
  private runs: Run<Item>[] = [];
  private waiting: Item[] = [];
  private sending?: Sending<Item>;

  constructor(
    /** Sends one file and reports its answer. The returned function cancels the request. */
    private readonly send: (item: Item, report: (answer: Answer) => void) => () => void,
    /** Gets the answer of each file that has not been cancelled. */
    private readonly take: (item: Item, answer: Answer) => void,
  ) {}

  get isRunning(): boolean {
    return this.runs.length > 0;
  }

  /** Returns the file that is being sent. */
  get sent(): Item | undefined {
    return this.sending?.item;
  }

  start(items: readonly Item[], end: () => void): void {
    this.runs.push({ open: new Set(items), end });
    const known = [...this.waiting, this.sent];
    this.waiting.push(...items.filter((item) => !known.includes(item)));
    this.sendNext();
    this.endRuns();
  }

  /** Removes these files from all runs. Later answers for them are ignored. */
  cancel(items: readonly Item[]): void {
    this.waiting = this.waiting.filter((item) => !items.includes(item));
    const { sending } = this;
    if (sending && items.includes(sending.item)) {
      this.sending = undefined;
      sending.stop?.();
    }
    for (const item of items) this.close(item);
    this.sendNext();
    this.endRuns();
  }

  private sendNext(): void {
    if (this.sending) return;
    const item = this.waiting.shift();
    if (item === undefined) return;
    const sending: Sending<Item> = { item };
    this.sending = sending;
    sending.stop = this.send(item, (answer) => {
      if (this.sending !== sending) return;
      this.sending = undefined;
      this.close(item);
      runSafely(() => this.take(item, answer));
      this.sendNext();
      this.endRuns();
    });
  }

  private close(item: Item): void {
    for (const { open } of this.runs) open.delete(item);
  }

  /** A callback may start the next run at once, so the runs are removed before they are called. */
  private endRuns(): void {
    const ended = this.runs.filter(({ open }) => open.size === 0);
    this.runs = this.runs.filter(({ open }) => open.size > 0);
    for (const { end } of ended) runSafely(end);
  }
}
