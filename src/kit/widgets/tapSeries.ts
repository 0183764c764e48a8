/** Tells one tap from two by time. Only the end of the wait shows which it was. */
export class TapSeries<First> {
  private count = 0;

  constructor(
    private readonly wait: number,
    private readonly end: (isDouble: boolean, first: First) => void,
  ) {}

  /** Tells whether the tap begins a series. */
  add(first: First): boolean {
    this.count += 1;
    if (this.count > 1) return false;
    setTimeout(() => {
      const isDouble = this.count > 1;
      this.count = 0;
      this.end(isDouble, first);
    }, this.wait);
    return true;
  }
}
