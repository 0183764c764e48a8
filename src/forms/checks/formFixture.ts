import { standIn } from '#test/standIn';
import type { FormField, MultiForm } from '../contract/field';
import type { ItemConfig } from '../contract/itemConfig';

/** Builds the configuration of an item, with what the checks read. */
export const itemOf = (itemId: string, itemType = 'TEXT', more: Partial<ItemConfig> = {}) =>
  standIn<ItemConfig>({ itemId, itemType, formId: itemType === 'FORM' ? itemId : 'F', ...more });

type Fields = Record<string, FormField | undefined>;

/** Builds the component of a repeated sub-form from the fields of each row. */
export const rowsOf = (...items: Fields[]) =>
  standIn<MultiForm>({ items, findField: (index: number, id: string) => items[index]?.[id] });

/** Builds a form with these drawn fields. An item without a field counts as not drawn. */
export const formOf = (children: ItemConfig[], fields: Fields) => ({
  formData: itemOf('F', 'FORM', { children }),
  formPanelRendered: true,
  hasWrapperEnded: false,
  awaitsForm: false,
  lacksData: false,
  hasEnded: false,
  findField: (itemId: string, index?: number, rowsId?: string) =>
    (index !== undefined && rowsId
      ? (fields[rowsId] as MultiForm | undefined)?.findField(index, itemId)
      : fields[itemId]) ?? null,
});

/** Builds fields that record the calls of their operations in `steps`. */
export function fieldNotes() {
  const steps: string[] = [];
  const field = (name: string, isValid: boolean, more: FormField = {}): FormField => ({
    ErrMsgDetail: 'wrong',
    validate() {
      steps.push(`ask ${name}`);
      return isValid;
    },
    markInvalid: (message) => void steps.push(`${name} is ${message}`),
    focus: () => void steps.push(`focus ${name}`),
    ...more,
  });
  return { steps, field };
}
