import type { Owner } from '#core/components/lifetime';

/** A script may take so many milliseconds before it goes on with a first record. */
const firstLimit = 30_000;

/** After so many milliseconds without another one, it has left out the rest. */
const nextLimit = 2000;

/**
 * Finds out when the rows of a list are drawn. A script that is asked about each record may go on with it later, such as
 * after a request, or leave it out.
 */
export class AwaitedRows {
  private requested = 0;
  private drawn = 0;
  private isListed = false;
  private isLastRequested = false;
  private waiting?: ReturnType<typeof setTimeout>;

  constructor(
    owner: Owner,
    private readonly done: () => void,
  ) {
    owner.own(() => clearTimeout(this.waiting));
  }

  request(isLast: boolean): void {
    clearTimeout(this.waiting);
    this.requested += 1;
    this.isLastRequested ||= isLast;
  }

  noteDrawn(): void {
    this.drawn += 1;
    this.settle();
  }

  /** All records have been gone through. A script that has gone on with some of them at once leaves out the others. */
  noteListed(): void {
    this.isListed = true;
    this.isLastRequested ||= this.requested > 0;
    this.settle();
  }

  private settle(): void {
    if (!this.isListed || this.drawn < this.requested) return;
    if (this.isLastRequested) {
      this.done();
      return;
    }
    this.waiting = setTimeout(this.done, this.requested ? nextLimit : firstLimit);
  }
}
