import { readDate } from '#core/dates/dateText';
import { requestFormat } from '#core/dates/typedDates';
import { showDialog } from '#core/dialogs/dialog';
import { plainText } from '#core/dialogs/plainText';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { type ChosenRange, chosenRangeFields } from '#kit/widgets/dateRange';
import { missingStep } from '#kit/windows/missingStep';
import { preferences } from '#metadata/preferences/preferences';
import { FilterWindow } from '../../filterWindow/filterWindow';
import { stateStore } from '../../toolkit/state/stateStore';
import { isValidValueInStore } from '../building/partHeights';
import type { WidgetOwner } from '../owner';
import { ColumnFilters } from './columnFilters';
import type { FilterableGrid } from './filterableGrid';
import type { HeaderFilters, MultiViewHeader } from './headerTypes';

/** The dialog for saved views is built from these. */
interface PreferenceSettings {
  mvh: MultiViewHeader;
  prefAction: 'PREF_SAVE_ACTION' | 'PREF_UPDATE_ACTION' | 'PREF_DELETE_ACTION';
  /** Without it the dialog takes the view on show. */
  viewId?: string;
}

declare global {
  interface VqView {
    widgetPreference?: new (settings: PreferenceSettings) => unknown;
  }
}

const isDay = (value: unknown): boolean =>
  !value || readDate(String(value), requestFormat) !== undefined;

/** Filters the view on show, and keeps its saved views, its currency and its range of dates. */
export class FiltersPart implements HeaderFilters {
  private readonly columns: ColumnFilters;

  constructor(private readonly header: MultiViewHeader) {
    this.columns = new ColumnFilters(header);
  }

  clearFilters(): void {
    this.columns.clear();
  }

  applyFilterFromTree(id: string, field: string): void {
    this.columns.apply({
      FILTER1_FIELD: field,
      FILTER1_CONSTRAINT: 'contains',
      FILTER1_VALUE_TXT: id,
      FILTER1_VALUE_DATE: '',
      FILTER1_VALUE_DATE2: '',
      FILTER1_VALUE_TIME: ' Select',
      FILTER1_VALUE_TIME2: ' Select',
      COLUMN_COUNT: 1,
      IS_FILTER_FORM: true,
    });
  }

  getColumnFilters(): RequestParams {
    return this.columns.inForce;
  }

  applyColumnFilters(fields: RequestParams): void {
    this.columns.apply(fields);
  }

  /** A search draws the view anew, which then asks for these records. */
  search(fields: RequestParams): void {
    this.columns.keep(fields);
    this.header.drawView();
  }

  getPendingFilters(): RequestParams {
    return this.columns.pending;
  }

  filter(): void {
    new FilterWindow({ mvh: this.header }).show();
  }

  savePreference(): void {
    if (this.grid?.getState()) this.openPreference({ prefAction: 'PREF_SAVE_ACTION' });
  }

  /** The views of the system belong to all users. */
  updatePreference(viewId: string): void {
    const { header } = this;
    if (viewId !== header.findSystemViewId(header.vmd)) {
      this.openPreference({ prefAction: 'PREF_UPDATE_ACTION', viewId });
      return;
    }
    const { WIDGET_PREFERENCE_SAVE_ERROR_MSG: message = '', LBL_UPDATE_PREFS = '' } = header.rb;
    const look = { dialogType: 'ERROR', cls: 'portal_neg_btn' };
    showDialog({ ...look, title: plainText(LBL_UPDATE_PREFS), message });
  }

  removePreference(viewId: string): void {
    this.openPreference({ prefAction: 'PREF_DELETE_ACTION', viewId });
  }

  /** A view that has changed is drawn anew, even if it is the one on show. */
  switchPreference(viewId: string): void {
    const { grid, header } = this;
    if (grid) stateStore.clear(grid.stateId ?? grid.id);
    const place = header.getSelectedPanel();
    if (place) place.changeView = true;
    header.setViewToViewSelector(viewId);
    header.switchMore();
  }

  onCurrChange(currency: string): void {
    const { grid, header } = this;
    if (!grid) return;
    header.ccySelectHandler(`${header.removeIdSuffix()}_${header.getSelectedViewId()}`, currency);
    this.loadGrid({ CURRENCY_CD: currency, RATECARD: preferences.getRateCard() });
  }

  getCurrencyInd(): boolean {
    return this.header.vmd?.VIEW_MD?.FLD_EQCCY_EXIST_IND === 'Y';
  }

  /** The frame has a choice of currency for its widget. A view with a title bar of its own has one there. */
  showCurrencyInd(): void {
    const { header, owner } = this;
    const isShown = this.getCurrencyInd();
    if (owner?.showCurrencyInd) {
      owner.showCurrencyInd(isShown);
      return;
    }
    const { ccySelector, headerElement } = header.getSelectedPanel() ?? {};
    if (!ccySelector || header.vmd?.VIEW_MD?.FLD_VIEW_TYPE !== 'LIST') return;
    if (headerElement) ccySelector.render(headerElement);
    ccySelector.setVisible(isShown && headerElement !== undefined);
    this.setCurrency();
  }

  setCurrency(): void {
    const { header, owner } = this;
    const rateCard = preferences.getRateCard() ?? '';
    if (['', ' ', 'NULL'].includes(rateCard.toUpperCase())) {
      owner?.setCurrency?.();
      return;
    }
    const currency = this.getCurrencyValueForView();
    if (currency === undefined) return;
    const selector = header.getSelectedPanel()?.ccySelector;
    if (owner?.setCurrency) owner.setCurrency(currency);
    else if (selector) {
      selector.setValue(isValidValueInStore(selector.store, currency) ? currency : '');
    }
  }

  /** Returns undefined for a view that knows no other currencies. */
  getCurrencyValueForView(): string | undefined {
    if (!this.getCurrencyInd()) return undefined;
    const [first] = this.header.vmd?.VIEW_MD?.ADDN_PREFS || [];
    return first?.PREF_REF_CCY ?? '';
  }

  showHighlightInd(): void {}

  applyDateFilter(values: ChosenRange, reloads = false): void {
    const { grid, header } = this;
    const fields = chosenRangeFields(values);
    const { FILTER_DATE_VALUE_DATE: from, FILTER_DATE_VALUE_DATE2: to } = fields;
    if (!isDay(from) || !isDay(to)) {
      LOGGER.error(`No view can be filtered by the days "${from}" to "${to}".`);
      return;
    }
    if (reloads) this.clearDateFilter(false);
    if (reloads && grid) {
      datePluginOf(grid)?.permanentState(fields);
      this.loadGrid(fields);
      return;
    }
    header.dateFilters = fields;
    if (reloads) header.refresh();
  }

  clearDateFilter(reloads = false): void {
    const { grid, header } = this;
    header.dateFilters = {};
    const standing = grid?.getStore().baseParams;
    if (grid && standing) {
      for (const name of Object.keys(chosenRangeFields({}))) delete standing[name];
      datePluginOf(grid)?.permanentState(standing);
    }
    if (!reloads) return;
    if (grid) grid.getStore().load?.();
    else header.refresh();
  }

  private get grid(): FilterableGrid | undefined {
    return this.header.getGridCmp() as FilterableGrid | undefined;
  }

  private get owner(): WidgetOwner | undefined {
    return this.header.mvConf.owner as WidgetOwner | undefined;
  }

  private loadGrid(fields: RequestParams): void {
    const store = this.grid?.getStore();
    if (!store) return;
    store.baseParams = Object.assign(store.baseParams ?? {}, fields);
    store.load?.();
  }

  private openPreference(settings: Omit<PreferenceSettings, 'mvh'>): void {
    const { header } = this;
    const open = header.whileAlive(() => {
      const { widgetPreference: Dialog } = vq.view ?? {};
      if (Dialog) new Dialog({ mvh: header, ...settings });
      else missingStep('vq.view.widgetPreference', true);
    });
    WUXDOWNLOADMGR.requestScripts(vq.downloadProvider.getConstant('saveView'), open);
  }
}

/** The other grids don't keep a range of dates. */
function datePluginOf({ xtype, filters, gridFilter }: FilterableGrid) {
  if (xtype === 'paginggrid') return filters;
  return xtype === 'livegrid' || xtype === 'groupgrid' ? gridFilter : undefined;
}
