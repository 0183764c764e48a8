import { element } from '#kit/document/element';
import { isTicked } from '#kit/lists/cells';

/** The box is read-only, since nothing would handle a change. */
export const shownTick = (value: unknown, label?: string): HTMLInputElement =>
  element('input', {
    type: 'checkbox',
    'aria-label': label,
    checked: isTicked(value),
    disabled: true,
  });
