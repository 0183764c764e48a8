/*
 * Filters a column by a text that the user types or picks from another widget's list, without
 * regard to case. The two fields of the menu hold the state, and `text` turns them into one
 * trimmed string for the request row, the serial entry and the check of a record. An "update" of
 * the menu is passed on as one of the filter.
 */
import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { constraintText } from '#kit/lists/filters/constraints';
import type { Row } from '../../../../toolkit/data/row';
import type { FilterRow } from '../filterTypes';
import type { FieldValues } from '../menus/rangeMenu';
import { TextMenu } from '../menus/textMenu';
import { ColumnFilter, type SerialEntry } from './columnFilter';

const constraint = 'contains';

/** Searches for a text in the values of a column. */
export class TextFilter extends ColumnFilter<TextMenu> {
  /** With these settings the user can choose the text from another widget's list. */
  widgetId?: string;
  columnVal?: string;
  extraParams?: RequestParams;

  getValue(): FieldValues {
    return this.menu.getValue();
  }

  getSerialArgs(): SerialEntry {
    return { type: 'string', value: this.text };
  }

  validateRecord(record: Row): boolean {
    // Records can have character references: "Pu &amp; Co" must become "Pu & Co" before a search
    // for "pu &" finds it.
    const value = htmlDecode(record.get(this.dataIndex));
    return value.toLowerCase().includes(this.text.toLowerCase());
  }

  protected init(): TextMenu {
    const { widgetId, columnVal, extraParams } = this;
    const label = { fieldLabel: constraintText(constraint) || 'contains' };
    const menu = new TextMenu({
      menuItems: ['def', 'lkp'],
      fields: { def: label, lkp: { hideLabel: true } },
      ...{ widgetId, columnVal, extraParams },
    });
    menu.on('update', () => this.fireUpdate());
    return menu;
  }

  protected writeValue(values: FieldValues, menu: TextMenu): void {
    menu.showValues(values);
  }

  protected readRows(): FilterRow[] {
    const { text } = this;
    return text ? [this.rowOf(constraint, text)] : [];
  }

  protected writeRows([row]: FilterRow[]): void {
    // The text goes into the field for typing, even if it was once picked from the list.
    // `showValues` empties the other field, as it has no value here.
    this.menu.showValues({ def: row?.FLD_FILTER_VALUES[0] });
  }

  private get text(): string {
    const { def, lkp } = this.getValue();
    // A typed text comes before a picked one.
    return String(isEmpty(def) ? (lkp ?? '') : def).trim();
  }
}

publish('vq.ux.filter.StringFilter', TextFilter);
