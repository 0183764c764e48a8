import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { isEmpty } from '#core/values/kinds';
import { FilterLookup } from '../../../../lookups/filterLookup';
import type { Field } from '../../../../toolkit/fields/field';
import type { FieldSettings } from '../../../../toolkit/fields/fieldTypes';
import { TextField } from '../../../../toolkit/fields/textField';
import { RangeMenu, type RangeMenuSettings } from './rangeMenu';

export interface TextMenuSettings extends RangeMenuSettings {
  /** If all three are given, the user can choose a value from this widget's list. */
  widgetId?: string;
  columnVal?: string;
  extraParams?: RequestParams;
}

/** A menu with a field for a text, and one in which the user chooses the text from another widget's list. */
export class TextMenu extends RangeMenu {
  widgetId?: string;
  columnVal?: string;
  extraParams?: RequestParams;

  constructor(settings: TextMenuSettings) {
    super(settings);
  }

  protected override derive(settings: TextMenuSettings): object {
    return { ...super.derive(settings), fieldCls: TextField, updateBuffer: 1000 };
  }

  /** Runs when the user has chosen a value from the list, which replaces the typed one. */
  setDefaultValue({ fields }: TextMenu): void {
    if (isEmpty(fields.lkp?.getValue())) return;
    fields.def?.setValue('');
    this.finish();
  }

  protected override createField(key: string, settings: FieldSettings): Field {
    if (key !== 'lkp') return super.createField(key, settings);
    const { widgetId, columnVal, extraParams } = this;
    const hidden = !(widgetId && columnVal && extraParams);
    const ctCls = hidden ? 'hide-sf' : 'c-form-lookup';
    return new FilterLookup({ itemId: 'range-lkp', rangeMenu: this, ctCls, hidden, ...settings });
  }

  protected override clearOthers(typed: Field): void {
    const { def, lkp } = this.fields;
    (typed === def ? lkp : def)?.setValue('');
  }
}

publish('vq.ux.RangeMenuString', TextMenu);
