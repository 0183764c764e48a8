import { stringToBoolean } from '#core/values/flags';
import { htmlEncode } from '#core/values/texts';
import { engine } from '#workspace/templates/engine';

export type Attributes = Record<string, unknown>;

/** Returns the attributes as markup, without those that are undefined or false. One that is true has no value. */
const written = (attributes: Attributes): string =>
  Object.entries(attributes)
    .filter(([, value]) => value !== undefined && value !== false)
    .map(([name, value]) => (value === true ? ` ${name}` : ` ${name}="${htmlEncode(value)}"`))
    .join('');

/** The attributes by which the grid finds a cell, its row and its column. */
export const gridCell = (
  rowId: unknown,
  columnId: string,
  variable: string,
  isClosed: boolean,
): Attributes => ({
  'data-col-id': columnId,
  'data-pk-id': `${rowId}|id|${variable}`,
  'data-model': true,
  'data-monitorChanges': true,
  disabled: isClosed && 'disabled',
});

export const element = (name: string, attributes: Attributes, content = ''): string =>
  `<${name}${written(attributes)}>${content}</${name}>`;

export function switchMarkup(attributes: Attributes, value: unknown): string {
  const input = { ...attributes, 'data-item-type': 'checkbox', checked: stringToBoolean(value) };
  const style = attributes.disabled ? ' style="opacity: .5;"' : '';
  return `<label class="switch"${style}><input type="checkbox" class="form-group"${written(input)}><span class="slider round"></span></label>`;
}

/**
 * Returns an input. The grid sets its value, and shows a fault in the element below. A text that this user can't edit
 * gets an element that wraps, since nobody can scroll in a closed input to read the rest.
 */
export function inputMarkup(attributes: Attributes, value: unknown, variable: string): string {
  const { vtype, disabled } = attributes;
  const staysClosed = disabled && !attributes['data-opened-by'];
  const input = {
    ...attributes,
    inputmode: vtype === 'INT' ? 'numeric' : vtype === 'FLOAT' && 'decimal',
    'data-item-type': 'INPUT',
    defaultValue: String(value),
  };
  const holder = element('div', { class: 'ErrMsg', 'data-col-id': variable });
  if (staysClosed && !vtype) return element('textarea', { class: 'form-group', ...input }) + holder;
  return `<input type="text" class="form-group" autocomplete="off"${written(input)}>${holder}`;
}

/** The cleaner would remove the grid's attributes, so cells consist only of escaped values. */
export const asMarkup = (markup: string) => new engine.SafeString(markup);
