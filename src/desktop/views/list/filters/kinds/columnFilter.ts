import { publish } from '#core/registries/publish';
import { Emitter, type EmitterSettings } from '../../../../toolkit/base/emitter';
import type { Row } from '../../../../toolkit/data/row';
import type { Menu } from '../../../../toolkit/menu/menu';
import { ownMenu } from '../../../../toolkit/menu/ownMenu';
import type { FilterRow, GridColumnFilter } from '../filterTypes';

export interface ColumnFilterSettings extends EmitterSettings {
  dataIndex?: string;
  type?: string;
  active?: boolean;
  disabled?: boolean;
  /** Returns the values of the column that the grid holds. */
  valuesHeld?(): unknown[];
}

/** A condition in the format of other makers' plug-ins. */
export interface SerialEntry {
  type: string;
  comparison?: string;
  value: unknown;
}

/** The base of the filters for all kinds of columns. Its menu is made when it is first needed. */
export abstract class ColumnFilter<Made extends Menu = Menu>
  extends Emitter
  implements GridColumnFilter
{
  declare dataIndex: string;
  declare type: string;
  declare active: boolean;
  disabled?: boolean;
  valuesHeld?: ColumnFilterSettings['valuesHeld'];
  private made?: Made;
  /** The conditions until the menu is made, which then gets them. */
  declare private shown: FilterRow[];

  constructor(settings: ColumnFilterSettings) {
    super(settings);
  }

  override construct(settings: ColumnFilterSettings): void {
    super.construct({ active: false, ...settings });
    this.shown = [];
  }

  get menu(): Made {
    if (this.made) return this.made;
    const menu = this.init();
    this.made = menu;
    // The menu belongs to the filter, since the entries that open it may be destroyed earlier.
    ownMenu(this, menu);
    this.writeRows(this.shown);
    return menu;
  }

  getRows(): FilterRow[] {
    return this.made ? this.readRows() : this.shown;
  }

  showRows(rows: FilterRow[]): void {
    this.shown = rows;
    if (this.made) this.writeRows(rows);
  }

  setActive(isActive: boolean, isQuiet = false): void {
    const isChanged = this.active !== isActive;
    this.active = isActive;
    if (isChanged && !isQuiet) this.fireEvent('update', this);
  }

  /** Runs when the user has changed the value, or code. Without a value the filter ends. */
  fireUpdate(isByCode = false): void {
    this.active = this.getRows().length > 0;
    this.fireEvent('update', this, isByCode);
  }

  /** Sets a value as `getValue` returns it, as if the user had entered it. */
  setValue(value: unknown): void {
    this.writeValue(value, this.menu);
    this.fireUpdate(true);
  }

  serialize(): SerialEntry[] {
    return [this.getSerialArgs()].flat();
  }

  abstract getValue(): unknown;
  abstract getSerialArgs(): SerialEntry | SerialEntry[];
  /** Says whether a record passes. */
  abstract validateRecord(record: Row): boolean;

  /** Makes the menu with its entries. */
  protected abstract init(): Made;
  /** Shows a value in the menu without an event. */
  protected abstract writeValue(value: unknown, menu: Made): void;
  protected abstract readRows(): FilterRow[];
  /** Shows conditions in the menu without an event. Those for which it has no field are left out. */
  protected abstract writeRows(rows: FilterRow[]): void;

  protected rowOf(constraint: string, text: unknown = '', first = '', second = ''): FilterRow {
    return {
      FLD_COLUMN_ID: this.dataIndex,
      FLD_FILTER_TYPE: constraint,
      FLD_FILTER_VALUES: [text, first, second],
    };
  }
}

publish('vq.ux.filter.Filter', ColumnFilter);
