import { isSecondTap } from '#core/events/secondTap';

/**
 * Distinguishes a single tap from a double tap by time, so it knows which it was only after a wait.
 */
export class TapSeries<First> {
  private count = 0;

  constructor(
    private readonly wait: number,
    private readonly end: (isDouble: boolean, first: First) => void,
  ) {}

  /**
   * Returns whether the tap begins a series. With the `detail` of its event, the second of two
   * hasty taps begins none, because the first was meant for an element that is no longer there.
   */
  add(first: First, detail = 1): boolean {
    if (this.count === 0 && isSecondTap({ detail })) return false;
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

/** The number of series that have ended, whatever was tapped. */
let ended = 0;

/**
 * Counts the taps on each element separately. Of two elements that are tapped at once, the first may open a window. The
 * tap on the other one then ends below that, and no longer counts. It does if it has opened the window itself, as a button
 * in a row may.
 */
export function countTaps<First>(
  wait: number,
  end: (element: HTMLElement, isDouble: boolean, first: First) => void,
) {
  const series = new WeakMap<HTMLElement, TapSeries<[First, endedBefore: number]>>();
  return (element: HTMLElement, first: First, detail?: number): boolean => {
    const counted =
      series.get(element) ??
      new TapSeries(wait, (isDouble, [one, endedBefore]) => {
        const isLate = ended > endedBefore && element.closest('[inert]');
        ended += 1;
        if (!isLate) end(element, isDouble, one);
      });
    series.set(element, counted);
    return counted.add([first, ended], detail);
  };
}
