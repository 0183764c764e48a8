import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import { selectKey as storedSelectKey } from '#forms/values/options/optionList';
import { registerType } from '../../toolkit/base/component';
import { DropDown, type DropDownSettings } from '../../toolkit/fields/dropDown';
import { olderField } from '../base/olderField';
import { type DateRow, dateRows, newestFirst } from './dateRows';

export interface DateComboSettings extends DropDownSettings {
  dateKeys?: readonly unknown[];
  /** The date of each key. */
  dateValues?: readonly unknown[];
  /** True if the list begins with an entry for no date. */
  includeSelect?: boolean;
}

/** The key of the entry for no date. */
const selectKey = ' ';

const entriesOf = (rows: DateRow[], includesSelect: boolean): DateRow[] =>
  includesSelect
    ? [{ key: selectKey, value: frameworkText('LBL_SELECT', 'Select') }, ...rows]
    : rows;

/** Offers a list of dates. Its value is the key of the chosen one. */
export class DateCombo extends olderField(DropDown, 'dateCombo') {
  declare includeSelect: boolean;

  constructor(settings?: DateComboSettings) {
    super(settings);
  }

  /** A screen that passes a store of its own also does the checks. */
  protected override derive(settings: DateComboSettings): object {
    const { store, dateKeys, dateValues, includeSelect = true } = settings;
    const rows = dateKeys && dateValues && dateRows(dateKeys, dateValues);
    return {
      ...super.derive(settings),
      includeSelect,
      editable: false,
      listsAll: true,
      selectOnFocus: true,
      width: 175,
      validateOnBlur: !store,
      store: rows ? entriesOf(rows, includeSelect) : [],
    };
  }

  override initComponent(): void {
    super.initComponent();
    if (isEmpty(this.value) && this.hasValue(selectKey)) this.setValue(selectKey);
  }

  override setValue(value: unknown): this {
    const isNoChoice = String(value) === storedSelectKey && !this.hasValue(value);
    return super.setValue(isNoChoice ? selectKey : value);
  }

  /** Replaces the dates, the newest first. If a key has no date, the list stays as it is. */
  updateDateCombo(keys: readonly unknown[], dates: readonly unknown[]): true | undefined {
    if (keys.length !== dates.length) return undefined;
    this.store.loadData(entriesOf(newestFirst(keys, dates), this.includeSelect));
    if (this.includeSelect) this.setSelect();
    this.clearInvalid();
    return true;
  }

  /** Chooses the entry for no date. */
  setSelect(): void {
    this.setValue(this.includeSelect ? selectKey : '');
    this.validateCombo();
  }

  validateCombo(): void {
    if (this.isSelectSelected()) this.askForValue(selectKey);
  }

  isSelectSelected(): boolean {
    return [selectKey, 'Select'].includes(String(this.getValue()));
  }
}

registerType('quorvel-datecombobox', DateCombo);
publish('vq.formelement.DateCombo', DateCombo);
