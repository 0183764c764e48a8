import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import '../../../../toolkit/bars/separator';
import type { Field } from '../../../../toolkit/fields/field';
import type { FieldSettings } from '../../../../toolkit/fields/fieldTypes';
import { NumberField } from '../../../../toolkit/fields/numberField';
import type { MenuSettings } from '../../../../toolkit/menu/menuTypes';
import { FieldMenu } from './fieldMenu';

export type FieldValues = Record<string, unknown>;

export interface RangeMenuSettings extends MenuSettings {
  /** The keys of the fields in their order, and "-" for a line between them. */
  menuItems: string[];
  /** The settings of single fields. They are later replaced by the fields themselves. */
  fields?: Record<string, FieldSettings>;
  /** Settings by key for fields that are missing in `fields`. */
  fieldCfg?: Record<string, FieldSettings>;
  /** Settings for all fields. */
  menuItemCfgs?: FieldSettings;
  /** The icons of the fields by their keys. */
  iconCls?: Record<string, string>;
  fieldCls?: new (settings: never) => Field;
  /** The milliseconds between Enter and the event "update". */
  updateBuffer?: number;
}

/** A menu with a field for each comparison with a number. It raises "update" (menu) when the user is done. */
export class RangeMenu extends FieldMenu {
  declare menuItems: string[];
  /** The fields by their keys. */
  declare fields: Record<string, Field>;
  fieldCfg?: RangeMenuSettings['fieldCfg'];
  menuItemCfgs?: FieldSettings;
  iconCls?: Record<string, string>;
  declare fieldCls: new (
    settings: never,
  ) => Field;
  declare updateBuffer: number;
  private stopWaiting?: () => void;

  constructor(settings: RangeMenuSettings) {
    super(settings);
  }

  protected override derive(settings: RangeMenuSettings): object {
    return { ...super.derive(settings), fieldCls: NumberField, updateBuffer: 500 };
  }

  override initComponent(): void {
    const { menuItems, fields: given = {}, fieldCfg = {} } = this;
    this.fields = {};
    const items = menuItems.map((key) => {
      if (key === '-') return { xtype: 'separator' };
      const settings = { ...fieldCfg[key], ...given[key], ...this.menuItemCfgs } as FieldSettings;
      const field = this.createField(key, settings);
      this.fields[key] = field;
      return field;
    });
    this.items = items as never;
    super.initComponent();
    this.on('fieldinput', (field: Field) => {
      if (!isEmpty(field.getText())) this.clearOthers(field);
    });
    this.on('fieldenter', () => this.finish());
  }

  fireUpdate(): void {
    this.fireEvent('update', this);
  }

  /** Returns the valid values by the keys of their fields. */
  getValue(): FieldValues {
    const filled = Object.entries(this.fields)
      .map(([key, field]) => [key, field.getValue(), field.isValid()] as const)
      .filter(([, value, isValid]) => isValid && !isEmpty(value));
    return Object.fromEntries(filled);
  }

  setValue(values: FieldValues): void {
    this.showValues(values);
    this.fireUpdate();
  }

  /** Fills the fields without an event. */
  showValues(values: FieldValues): void {
    for (const [key, field] of Object.entries(this.fields)) {
      field.setValue(values[key] ?? '');
      field.clearInvalid();
    }
  }

  protected createField(key: string, settings: FieldSettings): Field {
    const named = { itemId: `range-${key}`, name: `range-${key}`, iconCls: this.iconCls?.[key] };
    const described = { ...named, ...settings };
    return new this.fieldCls(described as never);
  }

  /** Empties the fields that can't be used together with this one: an exact value and a range exclude each other. */
  protected clearOthers(typed: Field): void {
    const { eq, gt, lt } = this.fields;
    for (const field of typed === eq ? [gt, lt] : [eq]) field?.setValue('');
  }

  /** Closes all menus, and then raises "update". A further Enter starts the delay again. */
  protected finish(): void {
    this.outermost.hide();
    this.stopWaiting?.();
    this.stopWaiting = this.later(this.updateBuffer, () => this.fireUpdate());
  }
}

publish('vq.ux.RangeMenu', RangeMenu);
