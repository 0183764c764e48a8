import { isArray, isObject, isString } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import type { ItemConfig } from '../../contract/itemConfig';
import type { ModelData } from '../../model/modelData';
import { hasRows } from '../../rows/rowItems';
import { findOption, optionOfKey, optionsOf } from '../options/optionList';

/** A key stays as it came. Some fields store labels, which are texts. */
function readChoice(written: string, item: ItemConfig): string {
  const options = optionsOf(item);
  const text = htmlDecode(written);
  return !optionOfKey(options, written) && findOption(options, text) ? text : written;
}

const choiceTypes = [
  ...['COMBO', 'ICONCOMBO', 'MUL_SEL_COMBO', 'RADIO_GROUP', 'CHECKBOX_GROUP'],
  ...['CHECKBOX', 'ITEMSELECTOR'],
];

/** These hold ids, addresses or markup, which go back to the server as they came. */
const keptTypes = ['HIDDEN', 'HTMLEDITOR', 'INFOPANEL', 'LOGO', 'IMAGEPANEL', 'WIDGET'];

/** Two forms may share their data. */
const readNames = new WeakMap<ModelData, Set<string>>();

function isFirstReading(holder: ModelData, name: string): boolean {
  const names = readNames.get(holder) ?? new Set();
  const isFirst = !names.has(name);
  readNames.set(holder, names.add(name));
  return isFirst;
}

/** Of a file's record, only the name is a text. */
function readMember(holder: ModelData, name: string, item: ItemConfig): void {
  const value = holder[name];
  if (isString(value)) {
    if (!value.includes('&') || !isFirstReading(holder, name)) return;
    const read = choiceTypes.includes(item.itemType ?? '') ? readChoice : htmlDecode;
    holder[name] = read(value, item);
  } else if (isArray(value)) {
    const entries = value as unknown as ModelData;
    for (const index of Object.keys(value)) readMember(entries, index, item);
  } else if (isObject(value) && item.itemType === 'UPLOADPANEL') {
    readMember(value, 'filename', item);
  }
}

/**
 * Reads the character references that servers write into the texts of a form, in its data itself. It must happen only
 * once, or a text such as "&lt;" that somebody has typed becomes another one.
 */
export function readTexts(data: ModelData, items: readonly ItemConfig[] = []): void {
  for (const item of items) {
    const { itemId = '', formId, itemType = '', children } = item;
    if (hasRows(item)) {
      for (const row of [data[formId]].flat()) if (isObject(row)) readTexts(row, children);
    } else if (children?.length) readTexts(data, children);
    else if (!keptTypes.includes(itemType)) readMember(data, itemId, item);
  }
}
