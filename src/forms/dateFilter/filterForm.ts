/*
 * Builds the edit form in which a user limits a widget to a range of days, and publishes the
 * builder under a global name. The settings travel two ways: the limits go into
 * `additionalConfig`, where the listener for the same form id reads them, and the starting values
 * go into `modelData`.
 */
import { publish } from '#core/registries/publish';
import { FormManager } from '../manager/formManager';
import { filterFormId } from './filterListener';
import {
  type FilterConfig,
  type FilteredWidget,
  type FilterSettings,
  valuesOfRange,
} from './filterSettings';

declare global {
  interface VqRoot {
    /** Defined once the module "GLOBAL_DATE_FILTER" has loaded. */
    globaldatefilterform?: { filterPanelForm: typeof filterPanelForm };
  }
}

/** Creates the form of a widget's date filter. The caller shows its view. */
export function filterPanelForm(widget: FilteredWidget, settings: FilterSettings): FormManager {
  const { VIEW_ID, WIDGET_ID, COLUMN_ID, COLUMN_DISP_NAME_KEY, DEFAULT_FILTER_VALUE } = settings;
  const additionalConfig: FilterConfig = {
    MULTI_VIEW: widget,
    COL_NM_KEY: COLUMN_DISP_NAME_KEY,
    MIN_DATE_RANGE: settings.MIN_DATE,
    MAX_DATE_RANGE: settings.MAX_DATE,
    DEFAULT_FILTER: DEFAULT_FILTER_VALUE,
    MAX_SELECTION_PERIOD_UNIT: settings.MAX_SELECTION_PERIOD_UNIT,
    MAX_SELECTION_PERIOD_VALUE: settings.MAX_SELECTION_PERIOD_VALUE,
    GLOBAL_MIN_DATE: settings.GLOBAL_MIN_DATE,
    formPanelCls: 'height: 170px',
  };
  // Later entries of `modelData` win, so `chosen` replaces the default range, and the column's id
  // and label replace both. The default "01/01/2024|31/01/2024|2" fills the date fields with
  // 01/01/2024 and 31/01/2024.
  const form = new FormManager({
    formId: filterFormId,
    mode: 'edit',
    isFilter: true,
    ignoreFormPanel: widget.ignoreFormPanel,
    height: 50,
    extraParams: { VIEW_ID, WIDGET_ID },
    additionalConfig,
    modelData: {
      ...valuesOfRange(DEFAULT_FILTER_VALUE),
      ...settings.chosen,
      COLUMN_ID,
      FILTER_LABEL: COLUMN_DISP_NAME_KEY,
    },
  });
  form.focus('FILTER_COMBO');
  return form;
}

publish('vq.globaldatefilterform.filterPanelForm', filterPanelForm);
