import { addDays, addMonths } from '#core/dates/daySteps';
import { sideStep } from '../keys/moveFocus';

/** Returns the day to which a key leads. With Control, the arrows lead to other months and years. */
export function dayByKey(event: KeyboardEvent, day: Date): Date | undefined {
  const { key, ctrlKey } = event;
  const side = sideStep(event);
  if (side) return ctrlKey ? addMonths(day, side) : addDays(day, side);
  switch (key) {
    case 'ArrowUp':
      return ctrlKey ? addMonths(day, 12) : addDays(day, -7);
    case 'ArrowDown':
      return ctrlKey ? addMonths(day, -12) : addDays(day, 7);
    case 'PageUp':
      return addMonths(day, 1);
    case 'PageDown':
      return addMonths(day, -1);
    default:
      return undefined;
  }
}
