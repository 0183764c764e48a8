/*
 * Sets up the panel between a widget's frame and its view, and spreads its work over ten parts
 * that each header makes for itself. The table of owners says which part has each method, and the
 * loop at the end puts a forwarder for each of these names on the prototype, so a call on the
 * header ends in the part. Each part is given the header when it is made and can reach the others
 * through it. The parts must exist before the first forwarded call, which initComponent makes to
 * get the tool flags and the items. Once rendered, the header opens its first view and takes over
 * the tool bar of the selected panel.
 */
import type { Listener } from '#core/events/observable';
import { publish } from '#core/registries/publish';
import { VRB } from '#core/texts/resourceBundle';
import '../../toolkit/bars/toolbar';
import '../../toolkit/buttons/button';
import { Panel } from '../../toolkit/panel/panel';
import { ContentPart } from './headerContent';
import { CurrencyPart } from './headerCurrency';
import { ExportFieldsPart } from './headerExportFields';
import { ExportsPart } from './headerExports';
import { FiltersPart } from './headerFilters';
import { headerIdOf } from './headerId';
import { PreferencesPart } from './headerPreferences';
import { PrintPart } from './headerPrint';
import { TitlesPart } from './headerTitles';
import { ToolsPart } from './headerTools';
import type {
  MultiViewHeader as Contract,
  HeaderContent,
  HeaderCurrency,
  HeaderExportFields,
  HeaderExports,
  HeaderFilters,
  HeaderPreferences,
  HeaderPrint,
  HeaderSettings,
  HeaderTitles,
  HeaderTools,
  HeaderViews,
  StoredHeader,
} from './headerTypes';
import { ViewsPart } from './headerViews';

/**
 * The keys must match the values in the table of owners, since the forwarders look a part up by
 * them. The views alone have their class as type, because afterRender calls openFirst on them,
 * which is not in that table and so not on the header.
 */
interface Parts {
  views: ViewsPart;
  titles: HeaderTitles;
  content: HeaderContent;
  tools: HeaderTools;
  exports: HeaderExports;
  exportFields: HeaderExportFields;
  print: HeaderPrint;
  filters: HeaderFilters;
  preferences: HeaderPreferences;
  currency: HeaderCurrency;
}

/** Names the part that has each method. Callers find them all on the header. */
const owners: Record<keyof HeaderViews, 'views'> &
  Record<keyof HeaderTitles, 'titles'> &
  Record<keyof HeaderContent, 'content'> &
  Record<keyof HeaderTools, 'tools'> &
  Record<keyof HeaderExports, 'exports'> &
  Record<keyof HeaderExportFields, 'exportFields'> &
  Record<keyof HeaderPrint, 'print'> &
  Record<keyof HeaderFilters, 'filters'> &
  Record<keyof HeaderPreferences, 'preferences'> &
  Record<keyof HeaderCurrency, 'currency'> = {
  createViewItems: 'views',
  setViewToViewSelector: 'views',
  viewSelectionHandler: 'views',
  fetchViewMetaData: 'views',
  setDefaultValueToViewer: 'views',
  renderView: 'views',
  drawView: 'views',
  setDefaultView: 'views',
  getSelectedPanel: 'views',
  getSelectedViewMd: 'views',
  setSelectedViewMd: 'views',
  getSelectedViewId: 'views',
  findSystemViewId: 'views',
  isCustomizedView: 'views',
  doAfterPrefChange: 'views',
  updateViewSelector: 'views',
  removeViewIdFromState: 'views',
  getLastState: 'views',
  isLastSateValid: 'views',
  ccySelectHandler: 'views',
  destroyCCYSelector: 'views',
  getViewSelectorVals: 'titles',
  getSelectViewId: 'titles',
  getSystemViewTitle: 'titles',
  getViewTitle: 'titles',
  updateOwnerTitle: 'titles',
  updateViewTitle: 'titles',
  removeIdSuffix: 'content',
  getPanelCmp: 'content',
  getGridCmp: 'content',
  getTreeCmp: 'content',
  getIframeCmp: 'content',
  getFormPanel: 'content',
  updateHeight: 'content',
  alterReqParams: 'content',
  createBBarButtons: 'content',
  raiseBBarClickEvent: 'content',
  isToolsAvailable: 'tools',
  getTools: 'tools',
  getMaxWinTools: 'tools',
  getToolsMenuItems: 'tools',
  getCustomToolsMenuItems: 'tools',
  getCustomTools: 'tools',
  getCustomToolsLinear: 'tools',
  getPreferenceMenuItems: 'tools',
  getSwitchChartIcon: 'tools',
  getSwitchViewIcon: 'tools',
  handleToolAction: 'tools',
  handleCustomToolAction: 'tools',
  handlehelp: 'tools',
  widgetExpand: 'tools',
  refresh: 'tools',
  getTbarConf: 'tools',
  getToolbar: 'tools',
  switchMore: 'tools',
  showNoDataErrWin: 'tools',
  showSimulationAlertWin: 'tools',
  validateExportRequest: 'exports',
  exportTemplate: 'exports',
  excelExport: 'exports',
  pdfExport: 'exports',
  csvExport: 'exports',
  rtfExport: 'exports',
  getHtmlExportContentPathParamsForForms: 'exports',
  pullout: 'exports',
  export_grid: 'exportFields',
  getGridState: 'exportFields',
  getAppliedFilters: 'exportFields',
  appendFiltersParamsIfAny: 'exportFields',
  appendSortByParamsIfAny: 'exportFields',
  appendColumnPropertiesParamsIfAny: 'exportFields',
  appendFiltersParamsIfAnyForFormExport: 'exportFields',
  appendSortByParamsIfAnyForFormExport: 'exportFields',
  appendColumnPropertiesParamsIfAnyForFormExport: 'exportFields',
  appendFiltersIfAny: 'exportFields',
  appendSortByIfAny: 'exportFields',
  appendColumnPropertiesIfAny: 'exportFields',
  print: 'print',
  processPrint: 'print',
  printImage: 'print',
  orgPrint: 'print',
  getPrintMap: 'print',
  clearFilters: 'filters',
  applyFilterFromTree: 'filters',
  getColumnFilters: 'filters',
  applyColumnFilters: 'filters',
  getPendingFilters: 'filters',
  search: 'filters',
  filter: 'filters',
  showHighlightInd: 'filters',
  applyDateFilter: 'filters',
  clearDateFilter: 'filters',
  replaceRecords: 'filters',
  getChosenRange: 'filters',
  passOnDateFilter: 'filters',
  savePreference: 'preferences',
  updatePreference: 'preferences',
  removePreference: 'preferences',
  openPreferences: 'preferences',
  switchPreference: 'preferences',
  onCurrChange: 'currency',
  getCurrencyInd: 'currency',
  showCurrencyInd: 'currency',
  setCurrency: 'currency',
  getCurrencyValueForView: 'currency',
};

/**
 * Merges with the class below, so that the compiler accepts calls of methods that are only defined
 * at run time. The type of the table of owners demands an entry for each method of the ten
 * interfaces, so one that is left out there does not compile.
 */
export interface MultiViewHeader extends Contract {}

/** The component between the frame of a widget and its view. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the operations below.
export class MultiViewHeader extends Panel {
  /**
   * Declared without emitting a field. A plain field could be reset to undefined when the
   * constructor of Panel returns, which would lose the parts if initComponent had run by then.
   */
  declare private parts: Parts;

  constructor(settings: HeaderSettings) {
    super(settings as object);
  }

  protected override derive(settings: HeaderSettings): object {
    // The values below stand after those of Panel, so they win where both set the same key.
    return {
      ...super.derive(settings),
      cls: 'vq-view-header',
      header: false,
      layout: 'pile',
      bbar: { hidden: true },
      // A lookup opens with the default view, whatever the user has chosen in the widget itself.
      stateful: !settings.mvConf.isLookup,
    };
  }

  /**
   * The order matters: ids, maps and texts come first, then the parts, then the calls that are
   * forwarded to them, and the method of Panel last, so that it finds the items.
   */
  override initComponent(): void {
    const { mvConf, bundle = '' } = this;
    this.id = headerIdOf(mvConf.itemId);
    // The menus of records find the header by this id.
    this.itemId = `${mvConf.itemId}_WIDGET_HEADER`;
    // Each header needs maps of its own. A ViewSlotPanel reads its title from viewsTitles in its
    // constructor, which would throw without the map.
    Object.assign(this, { viewsTitles: {}, ccyViewMap: {}, dateFilters: {} });
    // Without a bundle, looking up a text gives undefined instead of throwing.
    this.rb = VRB.getBundle(bundle) ?? {};
    this.cmRb = VRB.getFWBundle() ?? {};
    // The property is set only when all ten have been made, so the constructor of a part must not
    // call a forwarded method of the header: it would throw.
    this.parts = {
      views: new ViewsPart(this),
      titles: new TitlesPart(this),
      content: new ContentPart(this),
      tools: new ToolsPart(this),
      exports: new ExportsPart(this),
      exportFields: new ExportFieldsPart(this),
      print: new PrintPart(this),
      filters: new FiltersPart(this),
      preferences: new PreferencesPart(this),
      currency: new CurrencyPart(this),
    };
    // The menu of tools later picks its rows by these flags.
    this.IND = this.isToolsAvailable();
    this.items = this.createViewItems();
    super.initComponent();
  }

  /** The bar for the tools stands between the view and its title bar. */
  override afterRender(): void {
    this.parts.views.openFirst();
    // This needs the view opened above. With no panel selected, the bar is undefined.
    this.topBar = this.getSelectedPanel()?.topBar;
    super.afterRender();
  }

  override getState(): StoredHeader {
    // With the view V2 on show, this adds { sel_vw: 'V2' } to what Panel stores.
    return { ...super.getState(), _mvhOpt: { sel_vw: this.getSelectedViewId() } };
  }

  /** Does nothing, since the header reads its state when it opens the first view. */
  override applyState(): void {}
}

// A method in the class body with the same name as an entry would be replaced here without a
// warning.
for (const [name, part] of Object.entries(owners)) {
  Object.defineProperty(MultiViewHeader.prototype, name, {
    // The part is looked up at each call, and the method runs with the part as its this:
    // header.refresh() becomes parts.tools.refresh(). If the part lacks the method, the call
    // returns undefined and raises no error.
    value(this: { parts: Record<string, Record<string, Listener>> }, ...given: unknown[]) {
      return this.parts[part]?.[name]?.(...given);
    },
    configurable: true,
    writable: true,
  });
}

publish('vq.view.MultiViewHeader', MultiViewHeader);
