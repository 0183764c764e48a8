import { formatDate } from '#core/dates/dateText';
import { requestFormat } from '#core/dates/typedDates';
import { showDialog } from '#core/dialogs/dialog';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { id } from '#core/values/ids';
import { isDate, isEmpty } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import { midnightOf } from '#forms/values/dates/dayLimits';
import { constraintText } from '#kit/lists/filters/constraints';
import type { Row } from '../../../../toolkit/data/row';
import { DateField } from '../../../../toolkit/dates/dateField';
import type { Field } from '../../../../toolkit/fields/field';
import { NumberField } from '../../../../toolkit/fields/numberField';
import { CheckItem } from '../../../../toolkit/menu/checkItem';
import { Menu } from '../../../../toolkit/menu/menu';
import type { FilterRow } from '../filterTypes';
import { FieldMenu } from '../menus/fieldMenu';
import { ColumnFilter, type SerialEntry } from './columnFilter';
import {
  type DateMode,
  type DateValues,
  dateModes,
  fieldKeys,
  fieldValues,
  isComplete,
  refusalKey,
  rowValues,
} from './dateModes';

const messages: Record<string, string> = {
  LBL_DATE_SELECT: 'The first date has to be before the second.',
  LBL_DATE_ENTERDATE: 'Enter a date.',
  LBL_DATE_ENTER: 'Enter a number.',
  LBL_DATE_ENTER_NEGATIVE: 'Enter a number above 0.',
};

function createFields({ dates, count }: DateMode, text: string): Field[] {
  if (count) {
    const settings = { itemId: count, name: count, fieldLabel: text };
    return [new NumberField({ ...settings, takesDecimals: false })];
  }
  const ends = [frameworkText('LBL_FROM', 'From'), frameworkText('LBL_TO', 'To')];
  const labels = dates.length > 1 ? ends : [text];
  return dates.map(
    (itemId, index) => new DateField({ itemId, name: itemId, fieldLabel: labels[index] }),
  );
}

/** Compares the values of a column with dates, in one of several modes. */
export class DateFilter extends ColumnFilter {
  /** The names of the comparisons in the entries, by the keys of their modes. */
  compareMap?: Record<string, string>;
  /** The format of the dates in the entries. */
  dateFormat?: string;
  /** The entries of the modes, and the fields below them, by their keys. */
  declare fields: Record<string, CheckItem | Field>;

  /** Returns the dates or the number of the present mode, by its key. */
  getValue(): DateValues {
    const { mode } = this;
    if (!mode) return {};
    const { key } = mode;
    const [first, second] = fieldKeys(mode).map((name) => this.entered(name));
    if (key === 'between') return { after: first, before: second };
    return key === 'range-lastmonth' ? { lastmonth: 1 } : { [key]: first };
  }

  getSerialArgs(): SerialEntry[] {
    const { after, before, ...others } = this.getValue();
    const { compareMap, dateFormat = requestFormat, mode } = this;
    // The two ends of a range keep their names.
    const names = (mode?.key !== 'between' && compareMap) || {};
    const write = (value: unknown) => (isDate(value) ? formatDate(value, dateFormat) : value);
    return Object.entries({ before, after, ...others })
      .filter(([, value]) => !isEmpty(value))
      .map(([key, value]) => ({
        type: 'date',
        comparison: names[key] ?? key,
        value: write(value),
      }));
  }

  /** Says whether a record passes. Only the server can check periods, so they let all records pass. */
  validateRecord(record: Row): boolean {
    const value = record.get(this.dataIndex);
    if (!isDate(value)) return false;
    const day = midnightOf(value).getTime();
    const { before, after, on } = this.getValue();
    const isOn = (date: unknown) => isDate(date) && day === date.getTime();
    // Both days of a range belong to it.
    if (this.mode?.key === 'between' && (isOn(before) || isOn(after))) return true;
    return (
      !(isDate(before) && day >= before.getTime()) &&
      !(isDate(after) && day <= after.getTime()) &&
      !(isDate(on) && !isOn(on))
    );
  }

  /** Says whether the fields of a mode are valid. If not, the user gets a message. */
  validate(mode: DateMode): boolean {
    const refusal = refusalKey(mode, this.values);
    if (refusal) this.showErrMsg(refusal, mode);
    return !refusal;
  }

  protected init(): Menu {
    this.fields = {};
    const group = id();
    return new Menu({ items: dateModes.map((mode) => this.createMode(mode, group)) });
  }

  /** Fills the fields. An empty text clears all. */
  protected writeValue(value: DateValues | ''): void {
    const { after, before, lastmonth, ...given } = value || {};
    const isRange = after && before;
    const entered: DateValues = isRange
      ? { between: after }
      : { after, before, 'range-lastmonth': lastmonth, ...given };
    const mode = dateModes.find(({ key }) => !isEmpty(entered[key]));
    const names = mode ? fieldKeys(mode) : [];
    const values = isRange ? [after, before] : [mode && entered[mode.key]];
    this.show(mode, Object.fromEntries(names.map((name, index) => [name, values[index]])));
  }

  protected readRows(): FilterRow[] {
    const { mode, values } = this;
    if (!mode || !isComplete(mode, values)) return [];
    const [text, first, second] = rowValues(mode, values) as [unknown, string, string];
    return [this.rowOf(mode.constraint, text, first, second)];
  }

  protected writeRows([row]: FilterRow[]): void {
    const mode = dateModes.find(({ constraint }) => constraint === row?.FLD_FILTER_TYPE);
    this.show(mode, mode && row ? fieldValues(mode, row) : {});
  }

  /** Ticks one mode, fills its fields and empties the others. */
  private show(shown: DateMode | undefined, values: DateValues): void {
    for (const mode of dateModes) {
      this.tickOf(mode).setChecked(mode === shown, true);
      for (const field of this.fieldsOf(mode)) {
        field.setValue(values[field.itemId ?? ''] ?? '');
        field.clearInvalid();
      }
    }
  }

  private createMode(mode: DateMode, group: string): CheckItem {
    const text = constraintText(mode.constraint) || mode.label;
    const fields = createFields(mode, text);
    const menu = fields.length ? new FieldMenu({ items: fields }) : undefined;
    const item = new CheckItem({ itemId: mode.itemId, text, group, menu });
    this.fields[mode.key] = item;
    for (const field of fields) {
      this.fields[field.itemId ?? ''] = field;
      field.on('select', () => this.take(mode));
      field.on('clear', () => this.giveUp(mode));
    }
    menu?.on('fieldenter', () => this.take(mode));
    item.on('beforecheckchange', (_item, isTicked: boolean) => !isTicked || this.canTick(mode));
    item.on('checkchange', (_item, isTicked: boolean) => {
      if (isTicked) this.fireUpdate();
      else this.clearPreviousValues(mode);
    });
    // After the filter was turned off, an entry without fields is still ticked.
    item.on('click', () => {
      if (!this.active) this.fireUpdate();
    });
    return item;
  }

  /** Says whether a mode can be ticked. Until its fields are filled, a click on the entry only opens them. */
  private canTick(mode: DateMode): boolean {
    return isComplete(mode, this.values) && this.validate(mode);
  }

  /** Runs when the user has entered a value. With only one date of two the filter doesn't apply yet. */
  private take(mode: DateMode): void {
    const item = this.tickOf(mode);
    if (isComplete(mode, this.values)) {
      if (!this.validate(mode)) return;
      this.menu.outermost.hide();
      if (item.checked) this.fireUpdate();
      else item.setChecked(true);
    } else if (!this.giveUp(mode)) this.validate(mode);
  }

  /** Ends the filter if it uses this mode, since a value is missing now. */
  private giveUp(mode: DateMode): boolean {
    const item = this.tickOf(mode);
    if (!item.checked) return false;
    item.setChecked(false, true);
    this.fireUpdate();
    return true;
  }

  private clearPreviousValues(mode: DateMode): void {
    for (const field of this.fieldsOf(mode)) field.setValue('');
  }

  /**
   * Shows a message about missing values at the field. Dates in the wrong order are cleared, and a dialog says so.
   */
  private showErrMsg(key: string, mode: DateMode): void {
    const message = frameworkText(key, messages[key]);
    if (key !== 'LBL_DATE_SELECT') {
      this.fieldsOf(mode)[0]?.markInvalid(message);
      return;
    }
    this.menu.outermost.hide();
    this.clearPreviousValues(mode);
    const title = frameworkText('LBL_ERROR', 'Error');
    showDialog({ dialogType: 'ERROR', title, message: htmlEncode(message) });
  }

  private get mode(): DateMode | undefined {
    return this.menu && dateModes.find((mode) => this.tickOf(mode).checked);
  }

  private get values(): DateValues {
    return Object.fromEntries(
      dateModes.flatMap(fieldKeys).map((name) => [name, this.entered(name)]),
    );
  }

  private entered(name: string): unknown {
    return (this.fields[name] as Field | undefined)?.getValue();
  }

  private tickOf({ key }: DateMode): CheckItem {
    return this.fields[key] as CheckItem;
  }

  private fieldsOf(mode: DateMode): Field[] {
    return fieldKeys(mode).map((name) => this.fields[name] as Field);
  }
}

publish('vq.ux.filter.DateFilter', DateFilter);
