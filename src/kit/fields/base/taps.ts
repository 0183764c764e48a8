import { VFEC } from '#forms/formEvents';
import { isOvertaken } from '../../document/gestures/dropSecondTap';
import { ownFieldTaps } from '../../document/gestures/ownFieldTaps';
import { everyTap } from '../../document/gestures/repeatedTap';
import { listen } from '../../document/listen';
import type { Field } from './field';

/** By then the field that had the focus has stored its text. */
const usualDelay = 100;

/**
 * Raises CLICK after a tap on the element, unless the field is disabled. The page itself does nothing. Without a
 * delay the form's handler runs within the click.
 */
export function followTaps(field: Field, element: Element, delay = usualDelay): void {
  const raise = field.whileAlive(() => {
    // By now the handler of an earlier tap or of a change may have disabled the field.
    if (!field.isDisabled()) field.raiseFormEvent(VFEC.CLICK);
  });
  const isOwnTap = ownFieldTaps(field);
  listen(
    field,
    element,
    'click',
    everyTap((event) => {
      event.preventDefault();
      if (!isOwnTap(event) || field.isDisabled()) return;
      const focused = document.activeElement as HTMLElement | null;
      if (focused?.matches('input, textarea, [contenteditable]')) focused.blur();
      if (delay === 0) raise();
      else {
        setTimeout(() => {
          // The first of two hasty taps or keys may have opened a window by now.
          if (!isOvertaken(event)) raise();
        }, delay);
      }
    }),
  );
}
