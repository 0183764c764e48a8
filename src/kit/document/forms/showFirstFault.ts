import { focusQuietly } from '#core/events/quietFocus';
import { dropSecondTap } from '../gestures/dropSecondTap';
import { isTouchDevice } from '../gestures/gestures';

const controls =
  ':is(input, select, textarea, button, [tabindex], [contenteditable]):not(:disabled)';
const typed = 'input, textarea, [contenteditable]';

/** The keyboard would cover what the user has to read first. It comes with the next tap on the field. */
function withholdKeyboard(control: HTMLElement): void {
  const { inputMode } = control;
  if (inputMode === 'none' || !control.matches(typed)) return;
  const stop = new AbortController();
  const offer = () => {
    control.inputMode = inputMode;
    stop.abort();
  };
  control.inputMode = 'none';
  for (const event of ['pointerdown', 'click', 'blur']) {
    control.addEventListener(event, offer, { signal: stop.signal });
  }
}

/**
 * Leads the user to the first marked field that is on show. Its button may stand far below, and only the focus tells
 * who doesn't see the screen that something is wrong.
 */
export function showFirstFault(part: ParentNode): void {
  const marked = [...part.querySelectorAll<HTMLElement>('[aria-invalid="true"]')];
  const first = marked.find((element) => element.getClientRects().length > 0);
  if (!first) return;
  dropSecondTap();
  first.scrollIntoView({ block: 'center' });
  // Beside the input of a lookup that takes no typed text, there is a button.
  const holder = first.matches(':disabled') ? first.parentElement : first;
  const control = first.matches(controls) ? first : holder?.querySelector<HTMLElement>(controls);
  if (!control) return;
  if (isTouchDevice()) withholdKeyboard(control);
  focusQuietly(control);
}
