import { isArray } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';

/** Ticks a box if the value is its own, and takes the tick away otherwise. A box without one stands for yes. */
export function tick(box: HTMLInputElement, value: unknown): void {
  const own = box.getAttribute('value');
  box.checked = own ? value === own : value === 'Y';
  if (!own && box.checked) box.value = 'Y';
}

/** Selects the option of a drop-down list that has the value, or all that are in a list of values. */
export function choose(list: HTMLElement, value: unknown): void {
  $(list).val(isArray(value) ? value.map(String) : String(value ?? ''));
}

/** Returns the other radio buttons of a choice, none of which is ticked once the user has ticked this one. */
export const othersOfChoice = (area: ParentNode, ticked: HTMLInputElement): HTMLInputElement[] =>
  [...area.querySelectorAll<HTMLInputElement>('input[type="radio" i][name]')].filter(
    (radio) => radio !== ticked && radio.name === ticked.name && radio.form === ticked.form,
  );
