import { publish } from '#core/registries/publish';
import type { FormDefinition, ItemDefinition } from '#forms/contract/definition';
import {
  addItem,
  findItem,
  removeItem,
  updateFormIdforAllItems,
  updateItem,
  updateSubForm,
} from './itemTree';

export interface FormRecord extends Omit<FormDefinition, 'jsonConf'> {
  children: ItemDefinition[];
  jsonConf?: { formconditions?: Record<string, object> };
}

const formProperties = [
  'formId',
  'formInd',
  'formDesc',
  'formTitle',
  'layout',
  'bundleKey',
  'labelAlignType',
  'totalColumns',
  'formLogo',
  'channelId',
  'dsClass',
  'additionalData',
  'addDataDrivenItems',
  'children',
  'labelCharCount',
  'initialMultiplicity',
  'jsonConf',
] as const;

let form: FormRecord | undefined;

/** The definition of the form that is being built. The whole app has only one at a time. */
export const formMetadataModel = {
  initializeFormMetadataModel(record: FormRecord): void {
    form = record;
  },

  /** Returns the form itself, so it shows later changes. */
  getFormMetadataModel: (): FormRecord | undefined => form,

  /** By default the user sees an item and can change it. */
  getDefaultItemConfig: (itemType: string): ItemDefinition => ({
    visibleInd: 'Y',
    editableInd: 'Y',
    includeSelectInd: 'N',
    ...(itemType === 'FORM_METADATA' ? { formInd: 'Y', itemType: 'FORM' } : { itemType }),
  }),

  getDefaultParentForm: (): Omit<FormRecord, 'formId'> => ({
    formInd: 'Y',
    visibleInd: 'Y',
    totalColumns: 1,
    children: [],
  }),

  /** Without a parent's id the item is added to the form itself. For an unknown parent nothing is added. */
  addItemToParent(item: ItemDefinition, parentId?: string, position?: number): void {
    if (!form) return;
    const isTop = !parentId || parentId === form.formId;
    const parent = isTop ? form.children : findItem(form.children, parentId);
    if (parent) addItem(parent, item, position);
  },

  findParent: findItem,
  findItem,
  addItem,
  updateItem,
  updateSubForm,
  removeItem,
  updateFormIdforAllItems,

  getFormProperties: (): Record<string, unknown> =>
    Object.fromEntries(formProperties.map((name) => [name, form?.[name as keyof FormRecord]])),

  setJsonConf(name: string, condition: object): void {
    if (!form) return;
    form.jsonConf ??= {};
    form.jsonConf.formconditions = { ...form.jsonConf.formconditions, [name]: condition };
  },
};

publish('vq.dfm.formMetadataModel', formMetadataModel);
