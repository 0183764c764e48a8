import type { Owner } from '#core/components/lifetime';
import { isFocusQuiet } from '#core/events/quietFocus';
import { listen } from '../listen';

/**
 * Runs a function whenever the user enters an input, but not when the app leads them there, or when they come back to
 * the browser's window.
 */
export function whenEntered(
  owner: Pick<Owner, 'own'>,
  input: HTMLElement,
  react: () => unknown,
): void {
  let isWithin = false;
  // An input keeps the focus within the page while the window is without it.
  listen(owner, input, 'blur', () => {
    isWithin = document.activeElement === input;
  });
  listen(owner, input, 'focus', () => {
    if (!isWithin && !isFocusQuiet()) react();
  });
}
