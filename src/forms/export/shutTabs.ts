import { plainText } from '#core/dialogs/plainText';
import { isArray, isEmpty, isObject } from '#core/values/kinds';
import type { ItemConfig } from '../contract/itemConfig';
import type { FormManager } from '../manager/formManager';
import type { Row } from '../manager/liveForm';
import { storedValue } from '../rows/fieldAddress';
import { hasRows } from '../rows/rowItems';
import { chosenCurrency } from '../values/numbers/linkedCurrency';
import { labelOf } from '../values/texts/labels';
import { screenViewData } from '../values/texts/shownText';

type TabbedForm = Pick<FormManager, 'formData' | 'findField' | 'model' | 'screenView'>;

/** These show their label while they have no value. */
const captionTypes = ['LABEL', 'TITLE', 'HYPERLINK'];

const tabsIn = (items: ItemConfig[] = []): ItemConfig[] =>
  items.flatMap(({ itemType, children }) =>
    itemType === 'TABPANEL' ? (children ?? []) : tabsIn(children),
  );

function storedRowCount(data: unknown): number {
  const lists = isObject(data) ? Object.values(data) : [data];
  return Math.max(0, ...lists.map((list) => (isArray(list) ? list.length : 0)));
}

/** Returns undefined for an item that has no value and does not show its label. */
function textOf(item: ItemConfig, { md }: FormManager['model'], row: Row): unknown {
  const { itemId = '', itemType = '', linkedCurrComp } = item;
  const [index, multiFormId] = row;
  const address = { itemId, index, multiFormId };
  const stored = storedValue(md, address);
  if (isEmpty(stored) && captionTypes.includes(itemType)) return plainText(labelOf(item).text);
  if (stored === undefined) return undefined;
  return screenViewData(stored, {
    ...item,
    currency: chosenCurrency(md, linkedCurrComp, address),
  });
}

function report(form: TabbedForm, items: ItemConfig[] = [], row: Row = []): void {
  const { model, screenView } = form;
  for (const item of items) {
    const { formId, itemId = '', children } = item;
    if (form.findField(itemId, ...row)) {
      // A component that exists has already reported what it shows, and so have those of its rows.
      if (!hasRows(item)) report(form, children, row);
    } else if (hasRows(item)) {
      const count = storedRowCount(model.getValue(formId));
      for (let index = 0; index < count; index++) report(form, children, [index, formId]);
    } else if (children?.length) {
      report(form, children, row);
    } else {
      const text = textOf(item, model, row);
      if (text !== undefined) screenView.updateScreenViewData(formId, itemId, text, ...row);
    }
  }
}

/**
 * A binding may not keep the fields of a closed tab. An export would then contain their last texts,
 * or none. So the texts are taken from the model.
 */
export const reportShutTabs = (form: TabbedForm): void =>
  report(form, tabsIn(form.formData?.children));
