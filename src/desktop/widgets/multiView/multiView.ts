import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { isObject } from '#core/values/kinds';
import { FailedLoad } from '#kit/widgets/failedLoad';
import { lacksBusinessCode } from '#workspace/managers/workspaceModule';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { type Component, registerType } from '../../toolkit/base/component';
import type { Container, Item } from '../../toolkit/base/container';
import type { Row } from '../../toolkit/data/row';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings, ToolSettings } from '../../toolkit/panel/panelTypes';
import {
  getBBarHeight,
  getFilterPanelHeight,
  getStandardTextNotePanelHeight,
} from '../building/partHeights';
import { widgetFactory } from '../building/widgetFactory';
import type { ViewSlot } from '../header/headerTypes';
import { MultiViewHeader } from '../header/multiViewHeader';
import { noticeInPanel } from '../noticeInPanel';
import type { WidgetOwner } from '../owner';
import { getLookUpTools } from '../tools/lookupTools';
import { dateFilterModules, startDateFilter } from './dateFilter';
import { hasNote, heightForRows } from './heightForRows';
import { clearInstanceCache } from './instanceCache';
import { QMM } from './multiViewModel';
import type { MultiView as Contract, MultiViewSettings } from './multiViewTypes';
import { createContentPanel, type RecordAppsRequest, showRecordApps } from './recordApps';

/** In milliseconds. The widget is put into the page first. */
const startDelay = 100;

/** The members that all grids have. */
interface Grid extends Component {
  bottomBar?: Component;
  getSelectionModel?(): { getSelected(): Row | undefined; getSelections(): Row[] };
}

const createNote = () => new Panel({ header: false, height: getStandardTextNotePanelHeight(true) });

/** The panel of one widget: it loads the metadata, has a header with the view, and raises all events. */
export class MultiView extends Panel implements Contract {
  declare itemId: string;
  widgetId?: string;
  versionNo?: Contract['versionNo'];
  mvh?: MultiViewHeader;
  snt?: Panel;
  isParentPortlet?: boolean;
  enableWidgetSwitch?: boolean;
  cacheMetaData?: boolean;
  declare reqParms: Contract['reqParms'];
  services?: Contract['services'];
  bundle?: string;
  extraParamsHandler?: Contract['extraParamsHandler'];
  declare private failedLoad: FailedLoad;

  constructor(settings: MultiViewSettings) {
    super(settings);
  }

  protected override derive(settings: PanelSettings): object {
    return {
      ...super.derive(settings),
      header: false,
      layout: 'fit',
      cacheMetaData: true,
      reqParms: {},
    };
  }

  override construct(settings: MultiViewSettings): void {
    super.construct(settings);
    this.init();
  }

  /** The same widget may be on the page twice, so its id can't be the id of an element. */
  override initComponent(): void {
    if (this.id) this.itemId = this.id;
    this.id = '';
    this.failedLoad = new FailedLoad(this, noticeInPanel(this), () => this.requestHeader());
    super.initComponent();
  }

  /** Loads the metadata, unless the model has it. */
  init(): void {
    const isKnown = this.cacheMetaData !== false && QMM.getViewDefinition(this.itemId);
    if (isKnown && !lacksBusinessCode())
      this.later(startDelay, () => this.initHeaderSuccessHandler());
    else this.requestHeader();
  }

  /** Runs when the model has the metadata. */
  initHeaderSuccessHandler(isFromRequest = true): void {
    const view = QMM.getViewDefinition(this.itemId)?.getViewMD() ?? {};
    const build = this.whileAlive(() => this.buildHeader(view, isFromRequest));
    WUXDOWNLOADMGR.requestScripts(dateFilterModules(view), build);
  }

  updateOwner(): void {
    const { owner, mvh, isParentPortlet, enableWidgetSwitch } = this;
    if (!owner || !mvh) return;
    const { viewsTitles } = mvh;
    const frame = owner as Container & WidgetOwner;
    const title = viewsTitles[mvh.getSelectedViewId() ?? ''];
    if (isParentPortlet && enableWidgetSwitch && title) frame.setTitle?.(title);
    frame.showToolIcon?.(mvh.isToolsAvailable());
    frame.showBottomBarButtons?.(mvh.createBBarButtons());
  }

  computeHeight(rows?: number | string): number {
    const { mvh, grid } = this;
    const bottomBar = getBBarHeight(grid?.bottomBar);
    const filterForm = getBBarHeight((grid?.owner as Panel | undefined)?.topBar);
    const isToolbarShown = mvh?.IND.SHOW_AS_TOOLBAR_IND;
    return heightForRows(rows, this.shownView ?? {}, { bottomBar, filterForm, isToolbarShown });
  }

  updateHeight(height: number): void {
    if (height !== this.height) this.setHeight(height);
    this.mvh?.updateHeight(height);
  }

  /** Loads the widget again, after a change that only the server knows. */
  reRenderWidget(_widgetId?: string): void {
    this.removeHeader();
    this.update('');
    this.requestHeader();
  }

  /** Called by the widget that shows the record, which is then `this`. */
  shuffleItems(this: RecordAppsRequest): void {
    showRecordApps(this);
  }

  createContentPanel = createContentPanel;

  getCurrentViewObj() {
    return this.mvh?.getSelectedPanel() ?? (this.mvh?.items[0] as ViewSlot | undefined);
  }

  getSelectedData(): unknown[] {
    const rows = this.grid?.getSelectionModel?.().getSelections() ?? [];
    return rows.map(({ data }) => data);
  }

  /** Writes values into the selected row, which then counts as unchanged. */
  refreshSelectedRow(values: unknown): void {
    const row = this.grid?.getSelectionModel?.().getSelected();
    if (!row || !isObject(values)) return;
    for (const [field, value] of Object.entries(values)) row.set(field, value);
    row.commit();
  }

  getServices(): string[] {
    return Object.keys(this.services ?? {});
  }

  getFormManager(): unknown {
    return this.mvh?.getFormPanel();
  }

  getCurrencyIndicator(): boolean {
    return this.mvh?.getCurrencyInd() ?? false;
  }

  getLookUpTools(): ToolSettings[] {
    return getLookUpTools();
  }

  getHtmlExportContentPathParamsForForms(handler: (fields: object[]) => void, scope?: unknown) {
    this.mvh?.getHtmlExportContentPathParamsForForms(handler, scope);
  }

  getToolsMenuItems() {
    return this.mvh?.getToolsMenuItems(this.mvh);
  }

  getCustomToolsMenuItems(rootId: string) {
    return this.mvh?.getCustomToolsMenuItems(this.mvh, rootId);
  }

  getPreferenceMenuItems() {
    return this.mvh?.getPreferenceMenuItems(this.mvh);
  }

  getTbarConf() {
    return this.mvh?.getTbarConf(this.mvh);
  }

  getSwitchChartIcon() {
    return this.mvh?.getSwitchChartIcon(this.mvh);
  }

  getSwitchViewIcon(): void {
    this.mvh?.getSwitchViewIcon(this.mvh);
  }

  handleToolAction(action: string): void {
    this.mvh?.handleToolAction(this.mvh, action);
  }

  handleCustomToolAction(toolId: string, toolScope?: unknown): void {
    this.mvh?.handleCustomToolAction(this.mvh, toolId, toolScope);
  }

  override onRemove(child: Component): void {
    super.onRemove(child);
    try {
      if (this.shownView) clearInstanceCache(this.itemId, this.shownView);
    } catch (error) {
      LOGGER.error('problem in data cache clear process in onRemove() of multiview : ', error);
    }
    this.fireEvent(VWEC.CTAPPONDESTROY);
    if (child === this.mvh) this.mvh = undefined;
  }

  /** A header that hasn't been added yet is no child, and is destroyed here. */
  override onDestroy(): void {
    this.removeHeader();
    super.onDestroy();
  }

  private get shownView(): ViewMetadata | undefined {
    return this.mvh?.getSelectedViewMd()?.VIEW_MD;
  }

  private get grid(): Grid | undefined {
    return this.mvh?.getGridCmp();
  }

  private requestHeader(): void {
    const { itemId, reqParms } = this;
    QMM.initAjaxReq({
      params: Object.assign(reqParms as RequestParams, { WIDGET_ID: itemId }),
      successhandler: this.whileAlive(() => {
        if (lacksBusinessCode()) {
          this.showFailure();
          return;
        }
        this.failedLoad.end();
        this.initHeaderSuccessHandler();
      }),
      failurehandler: this.whileAlive(() => this.showFailure()),
    });
  }

  /** Tells the workspace that the widget has loaded, so that it doesn't wait for it. */
  private showFailure(): void {
    this.failedLoad.tell();
    widgetFactory.setLoadedWidget(this.itemId);
  }

  private buildHeader(view: ViewMetadata, isFromRequest: boolean): void {
    // A later answer for the same widget replaces the earlier header.
    this.removeHeader();
    this.fireEvent(VWEC.CTAPPBEFOREINITIALIZE, this);
    const header = new MultiViewHeader({
      mvConf: this,
      allViews: QMM.getViewsList(this.itemId) ?? [],
      bundle: this.bundle ?? view.FLD_BUNDLE_KEY,
      defaultLaunchViewId: this.reqParms.VIEW_ID,
    });
    this.mvh = header;
    this.later(0, () => {
      if (header !== this.mvh) return;
      // Created first, since the view requests its data as soon as it is there.
      const filterForm = startDateFilter(this, view);
      if (isFromRequest) this.addHeader(header, view);
      this.updateOwner();
      this.showAbove(filterForm);
    });
  }

  /** The header goes together with the date filter, which belongs to its views. */
  private removeHeader(): void {
    this.mvh?.destroy();
    this.topBar?.destroy();
    Object.assign(this, { mvh: undefined, snt: undefined, topBar: undefined });
  }

  /** Shows the date filter. It is no child of the widget, which takes the end of a child for the end of a view. */
  private showAbove(item?: Item): void {
    if (!item || !this.rendered) return;
    const height = getFilterPanelHeight(true);
    this.topBar = new Panel({ header: false, height, items: item });
    this.topBar.owner = this;
    this.topBar.render(this.element, this.body);
  }

  private addHeader(header: MultiViewHeader, view: ViewMetadata): void {
    const report = () => widgetFactory.setLoadedWidget(this.itemId);
    // The panel gets a view, or a text that says why there is none.
    this.getCurrentViewObj()?.on('add', report, this, { single: true });
    if (QMM.isSearchMode(this.itemId)) report();
    if (hasNote(view)) {
      this.snt = createNote();
      header.add(this.snt);
    }
    this.add(header);
    this.doLayout();
  }
}

registerType('multi-view', MultiView);
publish('vq.view.MultiView', MultiView);
