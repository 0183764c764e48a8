import { dataDrivenOptions, type Form, type Item, itemsOf } from '../../builders/forms';
import type { Context } from '../../core/marketplace';
import { withShortKeys } from '../../core/sync/shortKeys';
import { header } from '../../core/transport/envelopes';
import { objectInField } from '../../core/transport/jsonField';
import type { Fields } from '../../core/transport/request';
import { RequestFault } from '../../core/transport/requestFault';

export const formAnswer = (metadata: object) => ({
  ...header,
  response: { value: { HEADER_FORM_METADATA: withShortKeys(metadata) } },
});

function formOf({ FORM_ID = '' }: Fields, { forms }: Context): Form {
  const form = forms.get(FORM_ID);
  if (!form) throw new RequestFault(`There is no form "${FORM_ID}"`);
  return form;
}

/** Returns the form that an item names. Tables do so, and also sub-forms without items of their own. */
function namedFormId({ itemType, itemId, formId = itemId, widgetId = formId, children }: Item) {
  if (children?.length) return [];
  if (itemType === 'MULTI_FORM') return [widgetId];
  return itemType.toUpperCase() === 'FORM' ? [formId] : [];
}

/** Returns a form and the forms that it names at any depth, each once. */
function withSubForms(formId: string, { forms }: Context): Form[] {
  const ids = new Set([formId]);
  // The loop also visits the ids that it adds.
  for (const id of ids) {
    const items = itemsOf(forms.get(id)?.definition ?? {});
    for (const named of items.flatMap(namedFormId)) ids.add(named);
  }
  return [...ids].flatMap((id) => forms.get(id) ?? []);
}

/** An unknown form gives an empty list. */
export const formDefinitions = (fields: Fields, context: Context) =>
  formAnswer(
    withSubForms(fields.FORM_ID ?? '', context).map((form) => ({
      ...form.definition,
      additionalData: {
        ...form.definition.additionalData,
        ...dataDrivenOptions(form, fields, context),
      },
    })),
  );

export function additionalData(fields: Fields, context: Context) {
  const asked = Object.values(objectInField(fields, 'ADD_DATA_ITEM_IDS'));
  const lists = Object.entries(dataDrivenOptions(formOf(fields, context), fields, context));
  return formAnswer({
    additionalData: Object.fromEntries(lists.filter(([itemId]) => asked.includes(itemId))),
  });
}

/** The request has the values by item id, in one record or in a list of records. */
export function filteredOptions(fields: Fields, context: Context) {
  const values = Object.assign({}, ...[objectInField(fields, 'ITEMS_VALUE_LIST')].flat());
  const { filtered = {} } = formOf(fields, context);
  return formAnswer(
    Object.entries(filtered)
      .filter(([, { by }]) => Object.hasOwn(values, by))
      .map(([itemId, { by, options }]) => ({
        [itemId]: Object.hasOwn(options, values[by]) ? options[values[by]] : [],
      })),
  );
}

export function containerMetadata({ FORM_CONTAINER_ID: id = '' }: Fields, context: Context) {
  const container = context.formContainers.get(id);
  if (!container) throw new RequestFault(`There is no form container "${id}"`);
  const HEADER_FORM_CONTAINER_METADATA = { [id]: container.definition };
  return { ...header, response: { value: { HEADER_FORM_CONTAINER_METADATA } } };
}
