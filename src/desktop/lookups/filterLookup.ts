import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { isArray } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { registerType } from '../toolkit/base/component';
import type { TriggerFieldSettings } from '../toolkit/fields/triggerField';
import type { Chosen } from './lookup';
import { LookupField } from './lookupField';

/** The filter menu of a column makes the field, and says where the column's values come from. */
interface FilterMenu {
  widgetId?: string;
  /** Is the column of the widget whose values are offered. */
  columnVal?: string;
  extraParams?: RequestParams;
  /** Filters by the value that the user has chosen. */
  setDefaultValue?(menu: FilterMenu): void;
}

interface FilterLookupSettings extends TriggerFieldSettings {
  rangeMenu: FilterMenu;
}

/** Lets the user filter a column by a value from another widget's list. It needs no form. */
export class FilterLookup extends LookupField {
  declare rangeMenu: FilterMenu;
  declare columnVal?: string;
  declare extraParams?: RequestParams;

  constructor(settings: FilterLookupSettings) {
    super(settings);
  }

  protected override derive(settings: FilterLookupSettings): object {
    const { widgetId, columnVal, extraParams } = settings.rangeMenu;
    return {
      ...super.derive(settings),
      ...{ widgetId, columnVal, extraParams },
      ...{ filterColId: columnVal, additionalFiltersParams: extraParams },
      emptyText: 'Select Filter Text...',
    };
  }

  protected override take(chosen: Chosen): void {
    const { rangeMenu, columnVal = '' } = this;
    const [record] = isArray(chosen) ? chosen : [chosen];
    // The server writes character references into the texts of lists, and finds none that has them.
    this.setValue(htmlDecode(record?.[columnVal]));
    rangeMenu.setDefaultValue?.(rangeMenu);
  }
}

registerType('wux-filtereditablelookup', FilterLookup);
// Filter menus and forms know it by a name each.
publish('varnel.formComponent.editableLookUpFilter', FilterLookup);
publish('varnel.formElement.EditableLookUpFilter', FilterLookup);
