/*
 * Filters a column by a yes or no flag, with two check items as its whole menu. The ticks of these
 * items are the only state: a click, saved rows or a value from outside ends there, and the value,
 * the request row and the check of a record are read back from it. `init` makes both items, so
 * they can't be used before the menu exists.
 */
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { stringToBoolean } from '#core/values/flags';
import { id } from '#core/values/ids';
import type { Row } from '../../../../toolkit/data/row';
import { CheckItem } from '../../../../toolkit/menu/checkItem';
import { Menu } from '../../../../toolkit/menu/menu';
import type { FilterRow } from '../filterTypes';
import { ColumnFilter, type ColumnFilterSettings, type SerialEntry } from './columnFilter';

interface FlagFilterSettings extends ColumnFilterSettings {
  /** The option that is ticked at first. With null, neither is. */
  defaultValue?: boolean | null;
  yesText?: string;
  noText?: string;
}

/** Shows the records with a flag, or those without it. */
export class FlagFilter extends ColumnFilter {
  declare defaultValue: boolean | null;
  declare yesText: string;
  declare noText: string;
  declare private yes: CheckItem;
  declare private no: CheckItem;

  /**
   * The given settings come last and win over the defaults, so a `defaultValue` of null stays null
   * and ticks neither option.
   */
  override construct(settings: FlagFilterSettings): void {
    super.construct({
      defaultValue: false,
      yesText: frameworkText('LBL_YES', 'Yes'),
      noText: frameworkText('LBL_NO', 'No'),
      ...settings,
    } as ColumnFilterSettings);
  }

  getValue(): boolean {
    // False stands for a ticked "No" and also for no tick at all; only `readRows` tells the two
    // apart.
    return Boolean(this.menu && this.yes.checked);
  }

  getSerialArgs(): SerialEntry {
    return { type: 'boolean', value: this.getValue() };
  }

  validateRecord(record: Row): boolean {
    return stringToBoolean(record.get(this.dataIndex)) === this.getValue();
  }

  protected init(): Menu {
    const { defaultValue, yesText, noText } = this;
    const group = id();
    this.yes = new CheckItem({ text: yesText, group, checked: defaultValue === true });
    this.no = new CheckItem({ text: noText, group, checked: defaultValue === false });
    const items = [this.yes, this.no];
    // A click on an option also sets the filter if the option was ticked by default.
    for (const item of items) item.on('click', () => this.fireUpdate());
    return new Menu({ items });
  }

  protected writeValue(value: unknown): void {
    this.tick(Boolean(value));
  }

  protected readRows(): FilterRow[] {
    if (!this.yes.checked && !this.no.checked) return [];
    return [this.rowOf('strEquals', this.yes.checked ? 'Y' : 'N')];
  }

  protected writeRows([row]: FilterRow[]): void {
    // Without a row the default comes back. With the default false, "No" is then ticked, and
    // `readRows` still gives a row with "N".
    this.tick(row ? stringToBoolean(row.FLD_FILTER_VALUES[0]) : this.defaultValue);
  }

  private tick(value: boolean | null): void {
    this.yes.setChecked(value === true, true);
    this.no.setChecked(value === false, true);
  }
}

publish('vq.ux.filter.BooleanFilter', FlagFilter);
