import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { format } from '#core/values/format';
import { amountToEdit, readAmount } from '#forms/values/numbers/plainAmount';
import { OlderComboBox, type OlderComboSettings } from '../../olderForms/comboBox/olderComboBox';
import { OlderDateField } from '../../olderForms/date/olderDateField';
import { OlderTextField } from '../../olderForms/text/olderTextField';
import { Composite } from '../../toolkit/fields/composite';
import type { Field } from '../../toolkit/fields/field';
import {
  constraintEntries,
  type FilterValues,
  filterFaults,
  filterKind,
  type ValueField,
  valueFields,
} from './filterRules';
import type { Entry } from './viewColumns';

/** The ids of the fields for the two filters. Server scripts use them. */
const ids = [
  {
    column: 'FILTER1_COMBO_PREF_FILTER',
    constraint: 'CONSTRAINT1_COM_PREF_FILTER',
    text: 'FILTER_TEXT1_PREF_FILTER',
    first: 'FILTER_DATE1_PREF_FILTER',
    second: 'FILTER_DATE2_PREF_FILTER',
  },
  {
    column: 'FILTER2_COMBO_PREF_FILTER',
    constraint: 'CONSTRAINT2_COM_PREF_FILTER',
    text: 'FILTER2_TEXT1_PREF_FILTER',
    first: 'FILTER2_DATE1_PREF_FILTER',
    second: 'FILTER2_DATE2_PREF_FILTER',
  },
] as const;

const valueNames = ['text', 'first', 'second'] as const;

/** The older forms give a field for a date an id that differs from its name. */
class FilterDate extends OlderDateField {
  override initComponent(): void {
    super.initComponent();
    this.id = this.getName();
  }
}

/** Sets the label. The servers have no keys for the texts of these fields. */
function named<Named extends Field>(field: Named, key: string, fallback: string): Named {
  field.setFieldLabel(frameworkText(key, fallback));
  return field;
}

/** Returns the message about a wrong value: it is no number, or the last day is too early. */
const faultText = (name: ValueField | 'constraint'): string =>
  name === 'second'
    ? frameworkText('LBL_DATE_SELECT', 'The first date has to be before the second.')
    : frameworkText('ERR_INVALID_AMOUNT', 'Enter a number.');

/** One of the two filters of the view: a column, a comparison, and the value or the two days for it. */
export class FilterRow {
  readonly column: OlderComboBox;
  readonly constraint: OlderComboBox;
  readonly values: Record<ValueField, Field>;
  private readonly ids: (typeof ids)[number];

  constructor(position: 0 | 1, columns: Entry[]) {
    this.ids = ids[position];
    const { column, constraint, text, first, second } = this.ids;
    const combo = (settings: OlderComboSettings, select: () => void) =>
      new OlderComboBox({
        combundleKey: VRB.getFWBundleKey(),
        includeSelectOnSingleValue: true,
        listeners: { select },
        flex: 1,
        ...settings,
      });
    const choices = {
      rawKeys: columns.map(({ key }) => key),
      rawValues: columns.map(({ label }) => label),
    };
    this.column = named(
      combo({ id: column, ...choices }, () => this.chooseColumn()),
      'LBL_FILTER_COLUMN',
      'Column',
    );
    this.constraint = named(
      combo({ id: constraint, includeSelectOnSingleValue: false }, () => this.chooseConstraint()),
      'LBL_FILTER_CONSTRAINT',
      'Condition',
    );
    const layout = { flex: 1, hidden: true };
    this.values = {
      text: named(new OlderTextField({ id: text, ...layout }), 'LBL_VALUE', 'Value'),
      first: named(new FilterDate({ id: first, ...layout }), 'LBL_FIRST_DATE', 'Date'),
      second: named(new FilterDate({ id: second, ...layout }), 'LBL_SECOND_DATE', 'Last date'),
    };
  }

  createItem(fieldLabel?: string): Composite {
    const { text, first, second } = this.values;
    return new Composite({
      fieldLabel,
      items: [this.column, this.constraint, text, first, second],
    });
  }

  /** Shows the comparisons and fields for the chosen column. A field that is only hidden keeps its value. */
  chooseColumn(): void {
    const { constraint } = this;
    const column = this.columnKey;
    if (!column) {
      constraint.updateComboNoWrapRawStore([''], ['']);
      constraint.forceSelect();
      this.empty(...valueNames);
      this.show([]);
      return;
    }
    const kind = filterKind(column);
    this.empty(...(kind === 'DATE' ? (['first', 'second'] as const) : (['text'] as const)));
    this.show(valueFields(kind, ''));
    this.offerConstraints();
  }

  chooseConstraint(): void {
    this.empty('second');
    this.show(valueFields(filterKind(this.columnKey), this.constraintKey));
  }

  /** Shows a filter of the saved view. */
  showSaved({ column, constraint, text, first, second }: FilterValues): void {
    this.column.setValue(column);
    this.chooseColumn();
    this.offerConstraints(constraint);
    this.constraint.setValue(constraint);
    this.chooseConstraint();
    const { values } = this;
    const needed = valueFields(filterKind(column), constraint);
    if (needed.includes('text')) {
      values.text.setValue(filterKind(column) === 'FLOAT' ? amountToEdit(text) : text);
    }
    values.first.loadValue?.(first);
    values.second.loadValue?.(second);
  }

  /** Returns the values. Those of hidden fields are blank. */
  getValues(): FilterValues {
    const column = this.columnKey;
    const read = (name: ValueField) => {
      const field = this.values[name];
      return field.hidden ? '' : String(field.getSubmitValue() ?? '').trim();
    };
    const text = read('text');
    return {
      column,
      constraint: column && this.constraintKey,
      text: filterKind(column) === 'FLOAT' ? readAmount(text) : text,
      first: read('first'),
      second: read('second'),
    };
  }

  /** Returns the values under the names of their fields. */
  getFields(): Record<string, string> {
    const values = this.getValues();
    return Object.fromEntries(valueNames.map((name) => [this.ids[name], values[name]]));
  }

  /** Marks all fields with errors, and returns the first one. */
  markFaults(): Field | undefined {
    const values = this.getValues();
    const faults = filterFaults(values).map((name) => {
      const field = name === 'constraint' ? this.constraint : this.values[name];
      const missing = format(frameworkText('ERR_MANDATORY', '{0} is required.'), field.fieldLabel);
      field.markInvalid(values[name].trim() ? faultText(name) : missing);
      return field;
    });
    return faults[0];
  }

  private get columnKey(): string {
    return String(this.column.getValue()).trim();
  }

  private get constraintKey(): string {
    return String(this.constraint.getValue()).trim();
  }

  private offerConstraints(saved?: string): void {
    const entries = constraintEntries(filterKind(this.columnKey), saved);
    this.constraint.updateComboNoWrapRawStore(
      entries.map(({ key }) => key),
      entries.map(({ label }) => label),
    );
  }

  private empty(...names: ValueField[]): void {
    for (const name of names) {
      this.values[name].setValue('');
      this.values[name].clearInvalid();
    }
  }

  private show(needed: ValueField[]): void {
    for (const name of valueNames) this.values[name].setVisible(needed.includes(name));
  }
}
