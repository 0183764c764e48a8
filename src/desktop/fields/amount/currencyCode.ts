import type { AmountParts } from '#forms/values/numbers/amounts';
import type { Field } from '../../toolkit/fields/field';
import './currencyCode.css';

/** Puts the code of an amount's currency beside the number, and returns its element. */
export function addCode(
  { itemId, input }: Field,
  { text, side }: NonNullable<AmountParts['code']>,
  classAfter = 'linkedCCy-SUF',
): HTMLElement {
  const element = document.createElement('span');
  element.textContent = text;
  element.classList.add(side === 'before' ? 'linkedCCy-PRE' : classAfter, `${itemId}-CCy`);
  if (side === 'before') input.before(element);
  else input.after(element);
  return element;
}
