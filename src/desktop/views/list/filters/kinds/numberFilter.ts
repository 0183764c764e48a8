/*
 * Filters a column by the numbers that the user enters, one field for each comparison. A table
 * ties the key of a field to its name in requests, its label and its test, and the methods work
 * from that table. The fields of the menu hold the state, which `asked` reads anew for each
 * request row, serial entry and check of a record. Values from outside fill the fields without an
 * event, while an "update" of the menu is passed on.
 */
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { constraintText, signOf } from '#kit/lists/filters/constraints';
import type { Row } from '../../../../toolkit/data/row';
import type { FilterRow } from '../filterTypes';
import { type FieldValues, RangeMenu } from '../menus/rangeMenu';
import { ColumnFilter, type SerialEntry } from './columnFilter';

interface Comparison {
  key: string;
  /** The name of the comparison in requests. */
  constraint: string;
  label: string;
  holds(value: number, asked: number): boolean;
}

/**
 * The order here is the order of the rows and serial entries, whatever order the conditions came
 * in: ">= 5" and "< 9" come out as "lt" and then "least". The menu has its own order in
 * `menuItems`.
 */
const comparisons: Comparison[] = [
  { key: 'lt', constraint: '<', label: 'less than', holds: (value, asked) => value < asked },
  { key: 'gt', constraint: '>', label: 'greater than', holds: (value, asked) => value > asked },
  { key: 'eq', constraint: '=', label: 'equals', holds: (value, asked) => value === asked },
  { key: 'most', constraint: 'M', label: 'at most', holds: (value, asked) => value <= asked },
  { key: 'least', constraint: 'L', label: 'at least', holds: (value, asked) => value >= asked },
];

/** Compares the values of a column with numbers. */
export class NumberFilter extends ColumnFilter<RangeMenu> {
  getValue(): FieldValues {
    return this.menu.getValue();
  }

  getSerialArgs(): SerialEntry[] {
    return this.asked.map(({ key, value }) => ({ type: 'numeric', comparison: key, value }));
  }

  validateRecord(record: Row): boolean {
    const value = record.get(this.dataIndex);
    // All conditions must hold, so with "least" 5 and "lt" 9 the text "8.5" passes and 9 doesn't.
    // With no number entered each record passes. A text that is no number becomes NaN, for which
    // no comparison holds.
    return this.asked.every((one) => one.holds(Number(value), Number(one.value)));
  }

  protected init(): RangeMenu {
    const labels = comparisons.map(({ key, constraint, label }) => {
      return [key, { fieldLabel: constraintText(constraint) || label }];
    });
    const invalidText = frameworkText('ERR_INVALID_AMOUNT', 'Enter a number.');
    const menu = new RangeMenu({
      menuItems: ['lt', 'gt', 'most', 'least', '-', 'eq'],
      fields: Object.fromEntries(labels),
      // Any text can be typed, and is marked if it is no number. Decimals are not rounded off.
      menuItemCfgs: { maskRe: /./, decimalPrecision: 10, invalidText } as object,
    });
    menu.on('update', () => this.fireUpdate());
    return menu;
  }

  protected writeValue(values: FieldValues, menu: RangeMenu): void {
    menu.showValues(values);
  }

  protected readRows(): FilterRow[] {
    return this.asked.map(({ constraint, value }) => this.rowOf(constraint, value));
  }

  /** Some saved views have signs in place of the letters. */
  protected writeRows(rows: FilterRow[]): void {
    // Both sides go through `signOf`, so a row with ">=" finds the comparison with the letter "L".
    // A row that matches no comparison, such as "<>", is dropped, and of two rows for the same
    // comparison the later one wins.
    const values = rows.flatMap(({ FLD_FILTER_TYPE: type, FLD_FILTER_VALUES: [value] }) =>
      comparisons
        .filter(({ constraint }) => signOf(constraint) === signOf(type))
        .map(({ key }) => [key, value]),
    );
    this.menu.showValues(Object.fromEntries(values));
  }

  /** The comparisons for which the user has entered a number. */
  private get asked(): (Comparison & { value: unknown })[] {
    const values = this.getValue();
    // The menu leaves out empty and invalid fields, so a key that is present has a usable number.
    return comparisons
      .filter(({ key }) => key in values)
      .map((comparison) => ({ ...comparison, value: values[comparison.key] }));
  }
}

/**
 * Adds nothing of its own, so a change to `NumberFilter` also reaches the users of this published
 * name.
 */
class RateFilter extends NumberFilter {}

publish('vq.ux.filter.NumericFilter', NumberFilter);
publish('vq.ux.filter.RateFilter', RateFilter);
