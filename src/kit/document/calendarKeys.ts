import type AirDatepicker from 'air-datepicker';
import type { Owner } from '#core/components/lifetime';
import { listen } from './listen';

/** Holds by how many days each key moves on. */
const steps = new Map([
  ['ArrowLeft', -1],
  ['ArrowRight', 1],
  ['ArrowUp', -7],
  ['ArrowDown', 7],
]);

const daysLater = (day: Date, count: number) =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() + count);

interface Keys {
  /** Returns the calendar as it is drawn now. */
  sheet(): AirDatepicker<HTMLElement>;
  /** The first step goes from here. */
  start(): Date;
  isOffered(day: Date): boolean;
  onPick(day: Date): void;
}

/** Lets the arrow keys go from day to day, and Enter pick the day that they have reached. */
export function followCalendarKeys(owner: Owner, input: HTMLElement, keys: Keys): void {
  let reached: Date | undefined;
  listen(owner, input, 'keydown', (event) => {
    const { key = '' } = event;
    const step = steps.get(key);
    if (step !== undefined) {
      reached = daysLater(reached ?? keys.start(), step);
      keys.sheet().setFocusDate(reached, { viewDateTransition: true });
    } else if (key === 'Enter' && reached) {
      if (keys.isOffered(reached)) keys.onPick(reached);
    } else return;
    event.preventDefault();
  });
}
