/*
 * Provides the operations that act on one component of a form, such as showing, enabling, marking
 * or relabelling it. The wrappers from callQueue turn the functions into methods that take the
 * form from `this`, and the queued kinds hold a call back until the form is drawn. The function
 * then looks up the component by item id and row, and calls the matching member if there is one.
 * The trailing `row` holds a row index and the id of the item with the rows; without it, the main
 * form is meant. A call that waits returns undefined, so the getters have an answer only after the
 * render.
 */
import { bundleMarkup } from '#core/texts/bundleText';
import { isBoolean, isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { getBundleKey } from '#workspace/utilities/texts';
import type { FilterResult } from '../../definitions/filteredOptions';
import { atOnce, queued, queuedForField, queuedPerId } from '../callQueue';
import { fieldAt, flaggedFieldAt, formFieldAt, namesRow, whenRowDrawn } from '../findField';
import type { Row } from '../liveForm';
import { clearValues } from './clearValues';
import { layOutAround, setEnabled, setShown } from './fieldStates';

/**
 * Stands outside the table because addDataItemCallback needs it too.
 */
const updateComboRawStore = queuedForField(
  (form, itemId: string, keys: unknown[], values: unknown[], ...row: Row) => {
    fieldAt(form, itemId, row)?.updateComboRawStore?.(keys, values);
  },
);

/**
 * Each of these finds a component and calls its operation of the same purpose. If the component or
 * its operation is missing, nothing happens. A flag counts as set only if it is exactly true.
 */
export const fieldOperations = {
  setVisibleFields: queuedPerId((form, itemId, isShown: boolean, ...row: Row) => {
    // A row can be drawn later than the form, so the lookup waits for it and uses the address
    // handed to the callback, not the one from the call.
    whenRowDrawn(form, row, (now) => {
      const field = flaggedFieldAt(form, itemId, now);
      // setShown needs the row as well, because it also updates the screen view that an export is
      // made from.
      if (field) setShown(form, itemId, field, isShown === true, now);
    });
  }),
  setEnabledFields: queuedPerId((form, itemId, isEnabled: boolean, ...row: Row) => {
    whenRowDrawn(form, row, (now) => {
      const field = flaggedFieldAt(form, itemId, now);
      if (field) setEnabled(form, field, isEnabled === true);
    });
  }),
  setReadOnlyFields: queuedPerId((form, itemId, isReadOnly: boolean, ...row: Row) => {
    whenRowDrawn(form, row, (now) => {
      const field = flaggedFieldAt(form, itemId, now);
      field?.setReadOnly?.(isReadOnly);
      // The check is needed because layOutAround destructures its field and would throw without
      // one.
      if (field) layOutAround(form, field);
    });
  }),
  clearValues,

  /** The message is a key of the field's bundle without the prefix "ERR_", or the text itself. */
  markInvalid: queuedForField((form, itemId: string, message: string, ...row: Row) => {
    // Outside a row, this passes over a component that is not a form field, such as a panel.
    const field = formFieldAt(form, itemId, row);
    field?.doResize?.();
    // With the message "LATE", the bundle is asked for ERR_LATE. If it has no such key, as for
    // "Not known", the message itself is shown. Optional chaining skips the whole argument when
    // there is no field, so getBundleKey is not called without one.
    field?.markInvalid?.(bundleMarkup(getBundleKey(field), `ERR_${message}`) || message);
  }),
  clearInvalid: queuedForField((form, itemId: string, ...row: Row) => {
    formFieldAt(form, itemId, row)?.clearInvalid?.();
  }),
  validateFields: queued((form, itemId: string) => fieldAt(form, itemId)?.validate?.()),
  setAllowBlank: queuedForField((form, itemId: string, allowsBlank: boolean, ...row: Row) => {
    const field = fieldAt(form, itemId, row);
    // Any other value, such as 'Y', leaves the present setting as it is.
    if (field && isBoolean(allowsBlank)) field.allowBlank = allowsBlank;
  }),

  focus: queued((form, itemId: string, ...row: Row) => {
    formFieldAt(form, itemId, row)?.focus?.();
  }),
  /** Unlike `focus`, this also works for a component that is not a form field. */
  setFocus: queued((form, itemId: string, ...row: Row) => {
    fieldAt(form, itemId, row)?.focus?.();
  }),

  updateComboRawStore,
  addDataItemCallback: atOnce((form, options: FilterResult) => {
    // This part runs at once, but the call below goes through the queue itself, so a result that
    // comes before the render is kept. The index and formId of the result become the row.
    const { item_Id, keyArrray, valArrray, index, formId } = options;
    updateComboRawStore.call(form, item_Id, keyArrray, valArrray, index, formId);
  }),
  getDropDownDisplayValue: queued((form, itemId: string, key: unknown, ...row: Row) =>
    isEmpty(key) ? undefined : fieldAt(form, itemId, row)?.getDisplayValue?.(key),
  ),
  getComboStoreCount: queued(
    (form, itemId: string, ...row: Row) => fieldAt(form, itemId, row)?.getStoreCount?.() ?? null,
  ),

  setDisabledDates: queuedForField(
    (form, itemId: string, dates: unknown, text?: string, ...row: Row) => {
      fieldAt(form, itemId, row)?.setDisabledDates?.(dates, text);
    },
  ),
  setDisabledDatesText: queuedForField((form, itemId: string, text: string, ...row: Row) => {
    fieldAt(form, itemId, row)?.setDisabledDatesText?.(text);
  }),
  setMinValue: queuedForField((form, itemId: string, value: unknown, ...row: Row) => {
    fieldAt(form, itemId, row)?.setMinValue?.(value);
  }),
  setMaxValue: queuedForField((form, itemId: string, value: unknown, ...row: Row) => {
    fieldAt(form, itemId, row)?.setMaxValue?.(value);
  }),
  setStepValue: queuedForField((form, itemId: string, step: unknown, ...row: Row) => {
    fieldAt(form, itemId, row)?.setStepValue?.(step);
  }),
  setdefaultValue: queuedForField((form, itemId: string, value: unknown, ...row: Row) => {
    fieldAt(form, itemId, row)?.setdefaultValue?.(value);
  }),
  setDecimalPrecision: queuedForField((form, itemId: string, precision: number | string) => {
    fieldAt(form, itemId)?.setDecimalPrecision?.(precision);
  }),

  setLabel: queuedForField((form, itemId: string, label: string, ...row: Row) => {
    if (!isEmpty(label)) fieldAt(form, itemId, row)?.setFieldLabel?.(label);
  }),
  /** Only the title of a panel in a row can be empty. */
  setPanelTitle: queuedForField((form, itemId: string, title: string, ...row: Row) => {
    // The title is HTML-decoded first, whereas setLabel hands its text on unchanged.
    if (!isEmpty(title) || namesRow(row)) fieldAt(form, itemId, row)?.setTitle?.(htmlDecode(title));
  }),
  addCssClass: queuedPerId((form, itemId, className: string, ...row: Row) => {
    if (!isEmpty(className)) flaggedFieldAt(form, itemId, row)?.addClass?.(className);
  }),
  removeCssClass: queuedPerId((form, itemId, className: string, ...row: Row) => {
    if (!isEmpty(className)) flaggedFieldAt(form, itemId, row)?.removeClass?.(className);
  }),
  addCustomLayout: queuedForField((form, itemId: string, layoutType: string, ...row: Row) => {
    flaggedFieldAt(form, itemId, row)?.addCustomLayout?.(layoutType);
  }),

  /** Reloads a widget inside the form. */
  reloadData: queued((form, itemId: string) => {
    fieldAt(form, itemId)?.refreshWidgetData?.();
  }),
  displayMenu: queued((form, itemId: string, menu: object, ...row: Row) => {
    const field = fieldAt(form, itemId, row);
    // The result is null, not undefined, if the component is missing or has no menu.
    return field?.displayMenu ? field.displayMenu(itemId, menu) : null;
  }),
  getFieldDom: queued((form, itemId: string) => {
    const field = formFieldAt(form, itemId);
    // An `el` takes precedence: if it exists without a `dom`, the result is an empty string and
    // getComponentDOM is not asked.
    return (field?.el ? field.el.dom : field?.getComponentDOM?.()) ?? '';
  }),
};
