import { isSecondTap } from '#core/events/secondTap';

/** The second of two hasty taps would do the same once more. A control changes with each of them. */
export const isRepeatedTap = (event: JQuery.TriggeredEvent): boolean =>
  isSecondTap(event) && !event.target.closest('input, label, select, textarea');
