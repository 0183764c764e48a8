import { formatDate } from '#core/dates/dateText';
import { type ChosenFilters, comparedValues } from '#kit/lists/filters/chosenFilters';
import type { ColumnFilter, FormValue } from '#kit/lists/filters/filterObject';
import { conditionOf, type FilterRow, valuesOf } from '#kit/lists/filters/filterRows';
import { refusalOf } from '#kit/lists/filters/refusal';
import { Label } from '../toolkit/bars/label';
import { Container } from '../toolkit/base/container';
import { DateField } from '../toolkit/dates/dateField';
import { DropDown } from '../toolkit/fields/dropDown';
import { TextField } from '../toolkit/fields/textField';

interface LineSettings {
  row: FilterRow;
  /** Is the filter now in force on the column. */
  filter?: ColumnFilter;
}

/** Asks for a condition on one column, and for what it compares with. */
export class FilterLine extends Container {
  declare row: FilterRow;
  declare filter?: ColumnFilter;
  declare private condition: DropDown;
  declare private place: Container;
  /** Is what the line said when it opened. */
  declare private first: string;

  constructor(settings: LineSettings) {
    super({ ...settings, cls: 'vq-filter-line' } as object);
  }

  override initComponent(): void {
    super.initComponent();
    const { row, filter } = this;
    const { heading, searchTypes } = row;
    const known = filter && conditionOf(row, filter);
    this.condition = new DropDown({
      store: searchTypes.map(({ key, display_name }) => [key, display_name]),
      value: known ?? searchTypes[0]?.key,
      editable: false,
    });
    this.condition.on('afterrender', ({ input }: DropDown) => {
      input.ariaLabel = heading;
    });
    this.condition.on('select', () => this.showValues());
    this.place = new Container({ cls: 'vq-filter-values' });
    this.add(new Label({ text: heading }), this.condition, this.place);
    this.showValues(filter && known !== undefined ? comparedValues(filter).map(String) : []);
    this.first = this.entered;
  }

  get isChanged(): boolean {
    return this.entered !== this.first;
  }

  /** A value that is marked as wrong comes first. */
  override focus(): void {
    const { fields } = this;
    const wrong = fields.find((field) => field.getMessage());
    (wrong ?? fields[0] ?? this.condition).focus();
  }

  /** Puts the filter into the list of all, or takes it out. Returns false when it is refused. */
  putInto(chosen: ChosenFilters): boolean {
    const { row, fields, searchType, texts } = this;
    const { column, dataType: xType } = row;
    if (!searchType || (texts.length > 0 && !texts.some(Boolean))) {
      if (!this.isOfOthers) chosen.state.removeFilterIfExists(column);
      return true;
    }
    const values: FormValue[] = texts.map((value) => ({ name: column, value }));
    const choice = { xType, searchType, column };
    for (const field of fields) field.clearInvalid();
    if (chosen.set(choice, values)) return true;
    const { fieldIndex: place, message } = refusalOf(choice, values);
    fields[place]?.markInvalid(message);
    return false;
  }

  /** Business code may filter in ways that are not offered here. Such a filter stays until there is another. */
  private get isOfOthers(): boolean {
    return this.filter !== undefined && conditionOf(this.row, this.filter) === undefined;
  }

  private get entered(): string {
    return JSON.stringify([this.searchType, ...this.texts]);
  }

  private get searchType(): string {
    return String(this.condition.getValue());
  }

  private get fields(): TextField[] {
    return this.place.items as TextField[];
  }

  /** Returns what the user has entered. A day is written in full, however it was typed. */
  private get texts(): string[] {
    return this.fields.map((field) => {
      const day = field instanceof DateField && field.getValue();
      return day ? formatDate(day as Date, (field as DateField).format) : field.getText().trim();
    });
  }

  /** What has been typed stays, as far as the condition compares with values of the same kind. */
  private showValues(texts = this.texts): void {
    const kinds = valuesOf(this.searchType);
    const { heading } = this.row;
    this.place.removeAll();
    this.place.add(
      kinds.map((kind, position) => {
        const settings = { value: texts[position] ?? '', flex: 1 };
        const field = kind === 'date' ? new DateField(settings) : new TextField(settings);
        field.on('afterrender', () => {
          field.input.ariaLabel = `${heading} ${this.condition.getText()}`;
        });
        return field;
      }),
    );
    this.place.doLayout();
  }
}
