import { element } from '#kit/document/element';
import { isTicked } from '#kit/lists/cells';

/** Nobody would hear of a change, so the box only shows the value. */
export const shownTick = (value: unknown, label?: string): HTMLInputElement =>
  element('input', {
    type: 'checkbox',
    'aria-label': label,
    checked: isTicked(value),
    disabled: true,
  });
