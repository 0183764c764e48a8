import type { Context } from '../core/marketplace';
import { inUserLanguage } from '../core/startUp/texts';
import type { Synced } from '../core/sync/metadataSync';
import type { Fields } from '../core/transport/request';

/** An item, whose properties have their full names here. The server shortens them when it sends the item. */
export interface Item {
  itemId: string;
  itemType: string;
  formId?: string;
  widgetId?: string;
  children?: Item[];
  [property: string]: unknown;
}

export interface Option {
  rawKey: string;
  rawValue: string;
  /** The first option of a date holds its holidays here. */
  categories?: { cssClass: string; dates: { date: string; text: string }[] }[];
}

/** The options, or a function that returns them for each request. */
export type OptionSource = Option[] | ((fields: Fields, context: Context) => Option[]);

/** The options of an item that depend on the value of another item. */
export interface FilteredOptions {
  by: string;
  /** The options for each value of the other item. */
  options: Record<string, Option[]>;
}

export interface FormDefinition {
  formId: string;
  children: Item[];
  additionalData: Record<string, Option[]>;
  [property: string]: unknown;
}

export interface Form extends Synced {
  id: string;
  definition: FormDefinition;
  /** Items whose options the app requests each time that the form opens. */
  dataDriven?: Record<string, OptionSource>;
  filtered?: Record<string, FilteredOptions>;
}

/** A container gives a form its title bar, tools and buttons. */
export interface FormContainer extends Synced {
  id: string;
  definition: { CONTAINER_ID: string; FORM_ID: string; [field: string]: unknown };
}

/** Builds an item that is visible and editable. Its id is the key of its label. */
export const item = (id: string, type: string, properties = {}): Item => ({
  itemId: id,
  itemType: type,
  displayNmKey: id,
  visibleInd: 'Y',
  editableInd: 'Y',
  ...properties,
});

/** Builds an item that must be filled. */
export const mandatory = (id: string, type: string, properties = {}): Item =>
  item(id, type, { requiredInd: 'Y', ...properties });

/** Builds an item that holds others, such as a "FIELD-SET" or a "TABPANEL". */
export const group = (id: string, type: string, children: Item[], properties = {}): Item =>
  item(id, type, { containerInd: 'Y', children, ...properties });

/** These properties make a button the primary one. */
export const mainAction = { itemCls: 'vq-form__main-action' };

/** Builds a row of buttons without a label. */
export const buttonRow = (id: string, buttonIds: string[], mainId?: string): Item =>
  group(
    id,
    'FORMCOMPOSIT',
    buttonIds.map((buttonId) => item(buttonId, 'BUTTON', buttonId === mainId ? mainAction : {})),
    { hideLabel: 'Y' },
  );

/** Builds an item with fixed options, from their labels by key. */
export const choice = (id: string, type: string, labels: Record<string, string>, properties = {}) =>
  item(id, type, { rawKeys: Object.keys(labels), rawValues: Object.values(labels), ...properties });

/** Builds an option list from the labels by key. */
export const options = (labels: Record<string, string>): Option[] =>
  Object.entries(labels).map(([rawKey, rawValue]) => ({ rawKey, rawValue }));

/** Builds an item that stands for another form. Declare that form, too. */
export const subForm = ({ id }: Form, properties = {}): Item =>
  item(id, 'FORM', { formId: id, formInd: 'Y', ...properties });

/** Builds a repeated sub-form. Its data are a list of values for each field. */
export const rows = (row: Form, count = 1, properties = {}): Item =>
  subForm(row, { initialMultiplicity: String(count), ...properties });

/** Builds a table whose rows are another form. Its data are a list of records. */
export const table = ({ id }: Form, count = 1, properties = {}): Item =>
  item(id, 'MULTI_FORM', { widgetId: id, initialMultiplicity: String(count), ...properties });

interface Condition {
  id: string;
  op: string;
  value: string;
  rel?: 'and' | 'or';
}

const condition =
  (op: string) =>
  (id: string, value: string, rel?: Condition['rel']): Condition => ({ id, op, value, rel });

export const equals = condition('equals');
export const differs = condition('notequals');

/** Builds a set of conditions, with the changes of each item when they are met. The changes are never undone. */
export const when = (
  conditions: Condition[],
  effects: Record<string, 'show' | 'hide' | 'enable' | 'disable'>,
) => ({ conditions, activity: Object.entries(effects).map(([id, action]) => ({ id, action })) });

/** The parts of a form. All other properties are added to the definition. */
export interface FormParts extends Omit<Form, 'id' | 'definition'> {
  conditions?: ReturnType<typeof when>[];
  [property: string]: unknown;
}

function conditionsText(sets: ReturnType<typeof when>[]): string {
  const formconditions = Object.fromEntries(sets.map((set, index) => [`SET_${index + 1}`, set]));
  return JSON.stringify({ formconditions });
}

/** Builds a form of one column with its labels on top. Its id is the key of its title. */
export function form(id: string, items: Item[], parts: FormParts = {}): Form {
  const { sync, dataDriven = {}, filtered, conditions, ...properties } = parts;
  const definition = {
    formId: id,
    formTitle: id,
    formInd: 'Y',
    visibleInd: 'Y',
    bundleKey: 'fulfilment',
    labelAlignType: 'TOP',
    totalColumns: '1',
    additionalData: {},
    addDataDrivenItems: Object.keys(dataDriven),
    ...(conditions && { jsonConf: conditionsText(conditions) }),
    children: items,
    ...properties,
  };
  return { id, definition, dataDriven, filtered, sync };
}

/** Builds a button of a container that runs the handler of the app or of a script. */
export const action = (id: string, fields = {}) => ({
  ACTION_ID: id,
  ACTION_TYPE: 'POSITIVE',
  ...fields,
});

/** Builds a button that sends the form to the action "INPUT_ACTION / PAGE_CODE_TYPE". */
export function submitAction(id: string, target: string, fields = {}) {
  const [ACTION_CODE, PAGE_CODE] = target.split(' / ');
  return action(id, {
    EVENT_ID: id,
    EVENT_TYPE: 'SUBMIT',
    PRODUCT_CODE: 'VUSER',
    SUB_PROD_CODE: 'VUSER',
    FUNCTION_CODE: 'VSBLTY',
    ACTION_CODE,
    PAGE_CODE,
    TXN_STATUS: 'SU',
    ...fields,
  });
}

/** The parts of a container. All other fields are added to its record. */
export interface ContainerParts extends Synced {
  /** The buttons stand in this order, unless they name a `POSITION`. */
  ACTIONS?: object[];
  [field: string]: unknown;
}

/** Builds a container that can be closed and has no other tools. It is synced like its form. */
export function formContainer(
  id: string,
  content: Form,
  parts: ContainerParts = {},
): FormContainer {
  const { sync = content.sync, ACTIONS = [], ...fields } = parts;
  const definition = {
    CONTAINER_ID: id,
    FORM_ID: content.id,
    BUNDLE_KEY: content.definition.bundleKey,
    HELP_IND: 'N',
    EXPORT_IND: 'N',
    PRINT_IND: 'N',
    CLOSED_IND: 'Y',
    ACTIONS: ACTIONS.map((one, index) => ({
      CONTAINER_ID: id,
      POSITION: String(index + 1),
      ...one,
    })),
    ...fields,
  };
  return { id, definition, sync };
}

/** Returns a form's items at every depth, without those of the forms that it only names. */
export const itemsOf = ({ children = [] }: { children?: Item[] }): Item[] =>
  children.flatMap((child) => [child, ...itemsOf(child)]);

/** Returns the options of a form's data-driven items in the user's language, by item id. */
export const dataDrivenOptions = ({ dataDriven = {} }: Form, fields: Fields, context: Context) =>
  Object.fromEntries(
    Object.entries(dataDriven).map(([itemId, source]) => {
      const given = typeof source === 'function' ? source(fields, context) : source;
      const translate = (option: Option): Option => ({
        ...option,
        rawValue: inUserLanguage(option.rawValue, context),
      });
      return [itemId, given.map(translate)];
    }),
  );
