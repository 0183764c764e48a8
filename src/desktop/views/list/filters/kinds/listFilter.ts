import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { id } from '#core/values/ids';
import { htmlDecode } from '#core/values/texts';
import type { Row } from '../../../../toolkit/data/row';
import { CheckItem } from '../../../../toolkit/menu/checkItem';
import { Menu } from '../../../../toolkit/menu/menu';
import type { FilterRow } from '../filterTypes';
import { ColumnFilter, type SerialEntry } from './columnFilter';

/** Lets the user choose one of the values that a column has. */
export class ListFilter extends ColumnFilter {
  declare private selected: string;
  /** Also has the values of earlier records, since a filtered grid has only one value left. */
  declare private known: Set<string>;

  override construct(settings: never): void {
    super.construct(settings);
    this.selected = '';
    this.known = new Set();
  }

  getValue(): string {
    return String(this.getRows()[0]?.FLD_FILTER_VALUES[0] ?? '');
  }

  /** Ticks an option without an event. */
  setSelected(value: unknown): void {
    this.writeValue(value, this.menu);
  }

  getSerialArgs(): SerialEntry {
    return { type: 'list', value: this.getValue() };
  }

  validateRecord(record: Row): boolean {
    return htmlDecode(record.get(this.dataIndex)) === this.getValue();
  }

  protected init(): Menu {
    const menu = new Menu();
    menu.on('beforeshow', () => this.listOptions());
    return menu;
  }

  protected writeValue(value: unknown, menu: Menu): void {
    this.selected = String(value ?? '');
    for (const item of menu.items) {
      if (item instanceof CheckItem) item.setChecked(item.text === this.selected, true);
    }
  }

  protected readRows(): FilterRow[] {
    return this.selected ? [this.rowOf('strEquals', this.selected)] : [];
  }

  protected writeRows([row]: FilterRow[]): void {
    this.setSelected(row?.FLD_FILTER_VALUES[0]);
  }

  private listOptions(): void {
    const { menu, known, selected } = this;
    const group = id();
    // The server writes character references into the texts of lists, but doesn't find a text by them.
    for (const text of [selected, ...(this.valuesHeld?.() ?? []).map(htmlDecode)]) {
      if (text) known.add(text);
    }
    menu.removeAll();
    const options = [...known].sort((one, other) => one.localeCompare(other));
    for (const text of options) {
      const item = new CheckItem({ text, group, checked: text === selected });
      item.on('click', () => this.setValue(text));
      menu.add(item);
    }
    // A list in groups has no records until a group opens.
    if (!options.length) {
      menu.add({ text: frameworkText('LBL_NO_VALUES', 'No values on show'), disabled: true });
    }
  }
}

publish('vq.ux.filter.ListFilter', ListFilter);
