/*
 * Reacts to the date filter form and hands its values to the widget, or to the widget's `mvh` if
 * it has one. The radio buttons switch between a listed range and two dates of the user's own, and
 * each chosen date can narrow the bounds of the other. The apply button follows the radio button
 * that holds 'Y': own dates are checked against the limits, while a listed range must only be
 * non-empty. The limits come from the manager's `additionalConfig`, the current values from its
 * model. Applying and resetting both go through `replaceRecords`, which leaves the widget to run
 * the step.
 */
import { Observable } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { VFLR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import { VRB } from '#core/texts/resourceBundle';
import type { PreInitConfig } from '../contract/itemConfig';
import { VFEC } from '../formEvents';
import type { FormManager } from '../manager/formManager';
import {
  type FilterConfig,
  type FilteredWidget,
  isEmptyRange,
  isUnlimited,
  valuesOfRange,
} from './filterSettings';
import {
  boundsBeside,
  type DayBounds,
  dateFields,
  fromField,
  outerBounds,
  rangeRefusal,
  toField,
} from './ownRange';
import { calculateTotalMonthsDifference, dateDiffInDays } from './periods';

export const filterFormId = 'WUX_FILTER_FORM';

/** Some bindings also show the form without a widget. */
const configOf = ({ additionalConfig }: FormManager) =>
  (additionalConfig ?? { MULTI_VIEW: {}, formPanelCls: '' }) as FilterConfig;

function overrides(fm: FormManager): PreInitConfig {
  const { COL_NM_KEY, GLOBAL_MIN_DATE, MAX_DATE_RANGE } = configOf(fm);
  // A form that starts with the user's own range, for instance from the settings' `chosen` values,
  // must open with its date fields enabled and the list disabled.
  const hasOwnRange = fm.model.getValue('FILTER_RADIO2') === 'Y';
  const date = { minValue: GLOBAL_MIN_DATE, maxValue: MAX_DATE_RANGE, disabled: !hasOwnRange };
  const button = (itemCls: string) => ({ itemCls: `date-filter-button ${itemCls}`, height: 15 });
  // If no column is named, the form keeps its label.
  const columnLabel = COL_NM_KEY && { bundleKey: 'COMMON', displayNmKey: COL_NM_KEY };
  return {
    FILTER_LABEL: { ...columnLabel, itemCls: 'date-filter-label' },
    FILTER_RADIO1: { itemCls: 'date-filter-choice' },
    ...(hasOwnRange && { FILTER_COMBO: { disabled: true } }),
    [fromField]: { ...date },
    [toField]: { ...date },
    FILTER_BUTTON: button('date-filter-apply'),
    FILTER_BUTTON_RESET: button('date-filter-reset'),
    FILTER_COMPOSITE: { hideLabel: true },
  };
}

function setBounds(form: FormManager, itemId: string, { earliest, latest }: DayBounds): void {
  form.setMinValue(itemId, earliest);
  form.setMaxValue(itemId, latest);
}

/** Enables only the inputs of the selected radio button, and removes the errors of the others. */
function enableInputs(form: FormManager, hasOwnRange: boolean): void {
  form.setEnabledFields(dateFields, hasOwnRange);
  form.setEnabledFields(['FILTER_COMBO'], !hasOwnRange);
  for (const itemId of ['FILTER_COMBO', ...dateFields]) form.clearInvalid(itemId);
}

/** Passes the range that the user has chosen to the widget. */
export class FilterListener extends Observable {
  declare readonly fm: FormManager;
  readonly dateDiffInDays = dateDiffInDays;
  readonly calculateTotalMonthsDifference = calculateTotalMonthsDifference;

  constructor({ fm }: { fm: FormManager }) {
    super();
    this.fm = fm;
  }

  registerHandlers(): void {
    const { fm } = this;
    const onChange = (itemId: string, handler: (value: unknown) => void) =>
      fm.registerHandler(VFEC.CHANGE, itemId, (_form, _event, _id, value) => handler(value));
    fm.registerHandler(VFEC.PRE_INITIALIZE, () => overrides(fm));
    fm.registerHandler(VFEC.CLICK, 'FILTER_BUTTON', () => this.apply());
    // The whole reset is the step, so if the widget does not run it, the form keeps its values as
    // well.
    fm.registerHandler(VFEC.CLICK, 'FILTER_BUTTON_RESET', () =>
      this.replaceRecords(() => this.resetDefault(fm)),
    );
    // Only 'Y' selects a choice. The empty text, which `choose` writes to the other button, must
    // not switch the inputs back.
    onChange('FILTER_RADIO1', (value) => value === 'Y' && this.choose(false));
    onChange('FILTER_RADIO2', (value) => value === 'Y' && this.choose(true));
    // The first day limits the last one, and the line below does the reverse. With at most 30 days
    // and 31/03/2024 as the latest day, choosing 20/03/2024 leaves 20/03/2024 to 31/03/2024 for
    // the last day.
    onChange(fromField, (from) => this.narrow(toField, boundsBeside(from, 1, configOf(fm))));
    onChange(toField, (to) => this.narrow(fromField, boundsBeside(to, -1, configOf(fm))));
  }

  doFilter(widget: FilteredWidget, form: FormManager, reloads: boolean): void {
    (widget.mvh ?? widget).applyDateFilter?.(form.getModelData(), reloads);
  }

  doClear(widget: FilteredWidget, reloads: boolean): void {
    (widget.mvh ?? widget).clearDateFilter?.(reloads);
  }

  resetDefault(form: FormManager): void {
    const config = configOf(form);
    const { MULTI_VIEW, DEFAULT_FILTER } = config;
    // An earlier choice may have narrowed the bounds so far that the default dates lie outside
    // them, so the outer bounds return before the values are set.
    for (const itemId of dateFields) setBounds(form, itemId, outerBounds(config));
    for (const [itemId, value] of Object.entries(valuesOfRange(DEFAULT_FILTER))) {
      form.model.setValue(itemId, value);
    }
    // A default is a range of the list, so the date fields are disabled even when they show its
    // two days.
    enableInputs(form, false);
    // Without a default, or with one whose first part is -1, such as "-1|-1|0", there are no days
    // to filter by, and the widget's filter is cleared instead.
    if (isEmptyRange(DEFAULT_FILTER) || isUnlimited(DEFAULT_FILTER)) this.doClear(MULTI_VIEW, true);
    else this.doFilter(MULTI_VIEW, form, true);
  }

  /**
   * Callers must put all that depends on the user's consent into the step, because the receiver
   * may not run it. A receiver without `replaceRecords` gets the step at once.
   */
  private replaceRecords(step: () => void): void {
    const { MULTI_VIEW } = configOf(this.fm);
    const receiver = MULTI_VIEW.mvh ?? MULTI_VIEW;
    if (receiver.replaceRecords) receiver.replaceRecords(step);
    else step();
  }

  private choose(hasOwnRange: boolean): void {
    // At most one button may hold 'Y', because `apply` tests FILTER_RADIO2 first and would
    // otherwise pass over the list.
    this.fm.model.setValue(hasOwnRange ? 'FILTER_RADIO1' : 'FILTER_RADIO2', '');
    enableInputs(this.fm, hasOwnRange);
  }

  private narrow(itemId: string, bounds?: DayBounds): void {
    // Without a readable longest period there are no new bounds, and the field keeps those it has.
    if (!bounds) return;
    LOGGER.info(`${itemId} may lie between ${bounds.earliest} and ${bounds.latest}.`);
    setBounds(this.fm, itemId, bounds);
  }

  private apply(): void {
    const { FILTER_RADIO1, FILTER_RADIO2, FILTER_COMBO } = this.fm.getModelData();
    if (FILTER_RADIO2 === 'Y') this.applyOwnRange();
    else if (FILTER_RADIO1 === 'Y') this.applyListedRange(FILTER_COMBO);
  }

  private applyOwnRange(): void {
    const { fm } = this;
    const config = configOf(fm);
    const refusal = rangeRefusal(fm.getModelData(), config);
    // Both fields are either marked or cleared on each attempt, so an error from an earlier one
    // disappears once its field is no longer refused.
    for (const itemId of dateFields) {
      if (refusal?.itemIds.includes(itemId)) fm.markInvalid(itemId, refusal.message);
      else fm.clearInvalid(itemId);
    }
    if (refusal) return;
    // While a date field shows an invalid text, its value is still the last valid date.
    const invalid = dateFields.filter((itemId) => fm.validateFields(itemId) === false);
    if (invalid.length > 0) return;
    this.replaceRecords(() => this.doFilter(config.MULTI_VIEW, fm, true));
  }

  private applyListedRange(range: unknown): void {
    const { fm } = this;
    const { MULTI_VIEW } = configOf(fm);
    // The blank entry `noChoice` is a single space, which counts as empty after trimming and is
    // therefore refused here.
    if (isEmptyRange(range)) {
      fm.markInvalid('FILTER_COMBO', VRB.getFWBundleValue('DATE_FILTER_SELECT_COMBO'));
      return;
    }
    this.replaceRecords(() => {
      if (isUnlimited(range)) this.doClear(MULTI_VIEW, true);
      else this.doFilter(MULTI_VIEW, fm, true);
    });
  }
}

VFLR.registerListener(filterFormId, FilterListener);
publish(`vq.globaldatefilterform.listeners.${filterFormId}`, FilterListener);
