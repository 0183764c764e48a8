import { isArray } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';

/** Selects the option of a drop-down list that has the value, or all that are in a list of values. */
export function choose(list: HTMLElement, value: unknown): void {
  $(list).val(isArray(value) ? value.map(String) : String(value ?? ''));
}
