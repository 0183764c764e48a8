/** Remembers the digits of an amount that a choice of currency has cut off, since the next currency may have them again. */
export class WholeAmount {
  private whole = '';
  private cut?: string;

  /** Returns a plain amount as `cut` leaves it for its new currency. One that was cut before is whole again first. */
  cutAnew(plain: string, cut: (whole: string) => string): string {
    if (plain !== this.cut) this.whole = plain;
    this.cut = cut(this.whole);
    return this.cut;
  }
}
