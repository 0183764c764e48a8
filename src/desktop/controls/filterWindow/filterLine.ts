import { formatDate } from '#core/dates/dateText';
import { amountToEdit, readAmount } from '#forms/values/numbers/plainAmount';
import { type ChosenFilters, comparedValues } from '#kit/lists/filters/chosenFilters';
import type { ColumnFilter, FormValue } from '#kit/lists/filters/filterObject';
import { filterRefusal } from '#kit/lists/filters/filterRefusal';
import { conditionOf, type FilterRow, valuesOf } from '#kit/lists/filters/filterRows';
import { Label } from '../../toolkit/bars/label';
import { Container } from '../../toolkit/base/container';
import { DateField } from '../../toolkit/dates/dateField';
import { DropDown } from '../../toolkit/fields/dropDown';
import { TextField } from '../../toolkit/fields/textField';

interface LineSettings {
  row: FilterRow;
  /** The filter that the column has now. */
  filter?: ColumnFilter;
  /** Begins the names of the fields, by which business code finds them. Such a line has no heading. */
  fieldName?: string;
}

/** Lets the user enter a condition on one column, and the values for it. */
export class FilterLine extends Container {
  declare row: FilterRow;
  filter?: ColumnFilter;
  fieldName?: string;
  declare private condition: DropDown;
  declare private valueBox: Container;
  /** The content of the line when it opened. */
  declare private first: string;

  constructor(settings: LineSettings) {
    super({ ...settings, cls: 'vq-filter-line' } as object);
  }

  override initComponent(): void {
    super.initComponent();
    const { row, filter, fieldName } = this;
    const { heading, searchTypes } = row;
    const known = filter && conditionOf(row, filter);
    this.condition = new DropDown({
      ...this.nameOf('CONSTRAINT'),
      store: searchTypes.map(({ key, display_name }) => [key, display_name]),
      value: known ?? searchTypes[0]?.key,
      editable: false,
    });
    this.condition.on('afterrender', ({ input }: DropDown) => {
      input.ariaLabel = heading;
    });
    this.condition.on('select', () => this.showValues());
    this.valueBox = new Container({ cls: 'vq-filter-values' });
    if (!fieldName) this.add(new Label({ text: heading }));
    this.add(this.condition, this.valueBox);
    const write = this.isAmount ? amountToEdit : String;
    this.showValues(filter && known !== undefined ? comparedValues(filter).map(write) : []);
    this.first = this.entered;
  }

  get isChanged(): boolean {
    return this.entered !== this.first;
  }

  /** Gives the focus to the first field that is marked as wrong, or else to the condition. */
  override focus(): void {
    const { fields } = this;
    const wrong = fields.find((field) => field.getMessage());
    (wrong ?? fields[0] ?? this.condition).focus();
  }

  /** Adds the filter to the chosen ones, or removes it from them. Returns false if a value is wrong. */
  putInto(chosen: ChosenFilters): boolean {
    const { row, fields, searchType, texts } = this;
    const { column, dataType: xType } = row;
    if (!searchType || (texts.length > 0 && !texts.some(Boolean))) {
      if (!this.isOfOthers) chosen.state.removeFilterIfExists(column);
      return true;
    }
    const values: FormValue[] = texts.map((text) => {
      return { name: column, value: this.isAmount ? readAmount(text) : text };
    });
    const choice = { xType, searchType, column };
    for (const field of fields) field.clearInvalid();
    if (chosen.set(choice, values)) return true;
    const { fieldIndex, message } = filterRefusal(choice, values);
    fields[fieldIndex]?.markInvalid(message);
    return false;
  }

  /** True if business code has set a filter that isn't offered here. It stays until the user sets another one. */
  private get isOfOthers(): boolean {
    return this.filter !== undefined && conditionOf(this.row, this.filter) === undefined;
  }

  private get isAmount(): boolean {
    return this.row.searchTypes.some(({ key }) => key === 'greater');
  }

  private get entered(): string {
    return JSON.stringify([this.searchType, ...this.texts]);
  }

  private get searchType(): string {
    return String(this.condition.getValue());
  }

  private get fields(): TextField[] {
    return this.valueBox.items as TextField[];
  }

  /** Returns the entered values. A date is written in full, however it was typed. */
  private get texts(): string[] {
    return this.fields.map((field) => {
      const day = field instanceof DateField && field.getValue();
      return day ? formatDate(day as Date, (field as DateField).format) : field.getText().trim();
    });
  }

  private nameOf(ending = ''): { itemId?: string; name?: string } {
    const name = this.fieldName && `${this.fieldName}_${ending}`;
    return name ? { itemId: name, name } : {};
  }

  /** Shows the fields for the condition. Typed values stay if the new fields are of the same kind. */
  private showValues(texts = this.texts): void {
    const kinds = valuesOf(this.searchType);
    const { heading } = this.row;
    this.valueBox.removeAll();
    this.valueBox.add(
      kinds.map((kind, position) => {
        const name = kind === 'date' ? ['VALUE_DATE', 'VALUE_DATE2'][position] : 'VALUE_TXT';
        const settings = { ...this.nameOf(name), value: texts[position] ?? '', flex: 1 };
        const field = kind === 'date' ? new DateField(settings) : new TextField(settings);
        field.on('afterrender', () => {
          field.input.ariaLabel = `${heading} ${this.condition.getText()}`;
        });
        return field;
      }),
    );
    this.valueBox.doLayout();
  }
}
