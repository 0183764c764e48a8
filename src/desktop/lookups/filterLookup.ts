import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import { isArray } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { registerType } from '../toolkit/base/component';
import type { TextFieldSettings } from '../toolkit/fields/textField';
import type { Chosen } from './lookup';
import { LookupField } from './lookupField';

/** The filter menu of a column, which makes the field and knows the source of the column's values. */
interface FilterMenu {
  widgetId?: string;
  /** The column of the widget whose values are offered. */
  columnVal?: string;
  extraParams?: RequestParams;
  /** Filters by the value that the user has chosen. */
  setDefaultValue?(menu: FilterMenu): void;
}

interface FilterLookupSettings extends TextFieldSettings {
  rangeMenu: FilterMenu;
}

/** Lets the user filter a column by a value from another widget's list. It works without a form. */
export class FilterLookup extends LookupField {
  declare rangeMenu: FilterMenu;
  columnVal?: string;
  extraParams?: RequestParams;

  constructor(settings: FilterLookupSettings) {
    super(settings);
  }

  protected override derive(settings: FilterLookupSettings): object {
    const { widgetId, columnVal, extraParams } = settings.rangeMenu;
    return {
      ...super.derive(settings),
      ...{ widgetId, columnVal, extraParams },
      ...{ filterColId: columnVal, additionalFiltersParams: extraParams },
      emptyText: frameworkText('LBL_SELECT_FILTER_TEXT', 'Select Filter Text...'),
    };
  }

  protected override take(chosen: Chosen): void {
    const { rangeMenu, columnVal = '' } = this;
    const [record] = isArray(chosen) ? chosen : [chosen];
    // The server writes character references into the texts of lists, but doesn't find a text by them.
    this.setValue(htmlDecode(record?.[columnVal]));
    rangeMenu.setDefaultValue?.(rangeMenu);
  }
}

registerType('wux-filtereditablelookup', FilterLookup);
// Filter menus and forms each use one of these names.
publish('varnel.formComponent.editableLookUpFilter', FilterLookup);
publish('varnel.formElement.EditableLookUpFilter', FilterLookup);
