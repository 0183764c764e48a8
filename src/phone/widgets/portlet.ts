import { Component } from '#core/components/component';
import { LOGGER } from '#core/log/logger';
import { options } from '#core/options';
import { VLCR } from '#core/registries/componentRegistry';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { withinLoadLimit } from '#core/startup/loadLimit';
import type { Flag } from '#core/values/flags';
import { stringToBoolean } from '#core/values/flags';
import type { ChartEngine } from '#kit/charts/engine/chartEngine';
import { endWith } from '#kit/document/elements/endWith';
import { $ } from '#kit/document/jquery';
import { loadLater } from '#kit/document/page/lateLibraries';
import { leave } from '#kit/leaving/leave';
import { drawTemplate } from '#kit/views/drawTemplate';
import { isSystemView } from '#kit/views/savedViews/systemView';
import { type ChosenRange, chosenRangeFields } from '#kit/widgets/dateRange';
import type { CustomTool } from '#kit/widgets/frame/customTools';
import { dockWidget, isDocked, rememberClosed } from '#kit/widgets/frame/docking';
import {
  dockTitle,
  type FramedWidget,
  type FrameFields,
  frameFields,
  viewTitle,
} from '#kit/widgets/frame/frameFields';
import { frameParts } from '#kit/widgets/frame/frameParts';
import type { HeaderFields } from '#kit/widgets/frame/headerFields';
import { whenLoaded } from '#kit/windows/failedModule';
import type { View } from '#workspace/contract/view';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import type { ViewType } from '#workspace/widgets/viewTypes';
import { isList } from '#workspace/widgets/viewTypes';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import { placeFooterBar } from '../heads/footerBar';
import { fillToolMenu, runCustomTool } from './customToolMenu';
import { PortletBody } from './portletBody';
import { PortletFooter } from './portletFooter';
import type { PortletHeader } from './portletHeader';
import { PortletSize } from './portletSize';
import type { PhoneWidgetApp } from './widgetApp';
import './portlet.css';

declare global {
  interface VqLib {
    JQTBSportlet: typeof Portlet;
  }
}

/** The widgets of the first screen have no header, so its code loads with the first widget that has one. */
export const loadHeader = () => withinLoadLimit(import('./portletHeader'));

/** In few apps the user can move widgets, so the code for it comes later in all others. */
const loadReordering = () => import('../designer/reordering/draggableWidget');

loadLater(loadReordering);

/** Draws the frame of a widget: title and tools above, the view, and a bar of buttons below. */
export class Portlet extends Component implements WidgetFrame {
  elem?: HTMLElement;
  declare WIDGET_ID: string;
  CONTAINER_FLAG?: Flag;
  CLOSED_IND?: Flag;
  LAYOUT_ID?: string;
  PORTLET_REQ?: boolean;
  declare md: WidgetMetadata;
  /** The frame and the view raise their events on the widget's app. */
  declare viewConf: PhoneWidgetApp;
  rb?: Record<string, string>;
  wdManager?: unknown;
  widgetInitialized?: boolean;
  /** The frame of the container, for a widget inside another one. */
  parentPortlet?: WidgetFrame;

  declare widgetId: string;
  /** The metadata, with everything that the templates read. */
  declare viewMd: WidgetMetadata & FrameFields & Partial<HeaderFields>;
  appDiv?: HTMLElement;
  portletHeaderDiv?: HTMLElement;
  renderer?: View;

  declare dateFilters: RequestParams;
  /** The default range is sent until the user has chosen a range, or none. */
  declare isDateRangeChosen: boolean;

  viewId?: string;
  saveAsRevertRenderer?: unknown;
  dragDropObject?: object;
  declare private bodyPart: PortletBody;
  /** Undefined in a frame without a header, and until its code has loaded. */
  private headerPart?: PortletHeader;
  declare private footerPart: PortletFooter;
  declare private sizePart: PortletSize;

  override initialize(): void {
    this.widgetId = this.WIDGET_ID;
    this.dateFilters = {};
    this.isDateRangeChosen = false;
    this.viewMd = this.md as Portlet['viewMd'];
    this.bodyPart = new PortletBody(this);
    this.footerPart = new PortletFooter(this);
    this.sizePart = new PortletSize(this);
    this.on('beforedestroy', this.leaveElement);
    this.own(() => $(this.appDiv ?? []).remove());
    if (!this.elem) return;
    endWith(this, this.elem);
    this.massagePortletMD();
    this.checkCache();
    if (this.CLOSED_IND === 'Y') this.dock();
    else this.drawFrame((markup) => this.createItems(markup));
  }

  private drawFrame(insert: (markup: string) => void): void {
    drawTemplate('portletContainerTemplate.vqtpl', this.viewMd, insert);
  }

  /** The element stays on the page, for the next frame of the widget. */
  private leaveElement(): void {
    this.bodyPart.cancelView();
    this.sizePart.restore();
    this.items = [];
    if (this.elem?.parentCt === this) this.elem.parentCt = undefined;
  }

  private massagePortletMD(): void {
    Object.assign(this.viewMd, frameFields(this.md, this as FramedWidget));
  }

  /** The id of the widget in the dock. */
  get dockId(): string | undefined {
    return this.elem?.dataset.widgetid;
  }

  checkCache(): void {
    if (isDocked(this.dockId)) this.CLOSED_IND = 'Y';
  }

  private dock(): void {
    dockWidget({
      ITEM_ID: this.dockId ?? this.widgetId,
      ITEM_TITLE: dockTitle(this.viewMd, this.viewMd.WGT_TITLE),
      LAYOUT_ID: this.LAYOUT_ID ?? this.elem?.dataset.layoutId,
    });
  }

  createItems(markup: string): void {
    const { elem } = this;
    if (!elem) return;
    [this.appDiv] = $(markup.trim()).appendTo($(elem).empty()).get();
    this.addItem(elem);
    [this.portletHeaderDiv] = this.find(frameParts.header).get();
    if (!this.portletHeaderDiv) {
      this.startContent();
      return;
    }
    $(`[data-item-id="dyv-widget"] ${frameParts.header}`).addClass('dragableWidget');
    this.drawHeader();
  }

  /** Without the code of the header, the widget still shows its content. */
  private drawHeader(): void {
    loadHeader().then(
      this.whileAlive(({ PortletHeader }) => {
        this.headerPart = new PortletHeader(this);
        this.headerPart.draw();
      }),
      this.whileAlive((error) => {
        LOGGER.error('The header of a widget could not be loaded.', error);
        this.startContent();
      }),
    );
  }

  applyHeaderTemplate(markup: string): void {
    if (!this.portletHeaderDiv) return;
    $(this.portletHeaderDiv).append(markup);
    this.setAppToolsHandlers();
    this.headerPart?.fillMenus();
    this.startContent();
    if (stringToBoolean(options.widget.enableDnD)) void this.enableReordering();
  }

  private async enableReordering(): Promise<void> {
    const { DraggableWidget } = await loadReordering();
    if (!this.hasEnded) this.dragDropObject = new DraggableWidget(this);
  }

  private startContent(): void {
    if (this.viewMd.CONTAINER_FLAG === 'N') this.renderPortletView();
    else this.callMultiapp();
  }

  callMultiapp(): void {
    this.bodyPart.showChildren();
  }

  renderPortletView(): void {
    this.preRenderView();
    this.bodyPart.showView();
    this.footerPart.prefetch();
    this.showHideFooter();
  }

  private preRenderView(): void {
    const { viewMd: md, viewConf } = this;
    for (const elem of this.findOwn(frameParts.dateFilter)) {
      viewConf.renderGlobalDate({ elem, md, portlet: this });
    }
    for (const elem of this.findOwn(frameParts.topBar)) viewConf.renderToolBar({ elem, md });
  }

  showHideFooter(): void {
    placeFooterBar();
  }

  /** Shows another view of the same widget. */
  refreshView(view: WidgetRecord & { WIDGET_ID: string }): void {
    const { VIEW_MD, VIEWS_LIST, VIEW_ADDL_MD, CONTEXT_MENU_LIST = [], WIDGET_ID } = view;
    // The system's other views start without the filters of the default one. A user's own view has those that were
    // saved with it, and would lose them with its next update.
    if (VIEW_MD?.DEFAULT_VIEW_IND === 'N' && isSystemView(VIEWS_LIST || [], VIEW_MD)) {
      VIEW_MD.FILTERS = '';
    }
    Object.assign(this.viewMd.md, { VIEW_MD, VIEWS_LIST, VIEW_ADDL_MD, CONTEXT_MENU_LIST });
    this.WIDGET_ID = WIDGET_ID;
    const container = this.viewConf.parentPortlet;
    if (container?.CONTAINER_FLAG === 'Y') {
      const children = container.viewMd.md.CHILD_WIDGETS || [];
      const child = children.find((one) => one.WIDGET_ID === WIDGET_ID);
      if (child) child.VIEWS_LIST = VIEWS_LIST;
    }
    this.viewConf.renderer?.destroy?.();
    this.massagePortletMD();
    this.headerPart?.readTools();
    this.headerPart?.fillMenus();
    this.drawFrame(
      this.whileAlive((markup: string) => {
        this.fitParts(markup);
        this.renderPortletView();
      }),
    );
  }

  listViews(VIEWS_LIST: WidgetRecord['VIEWS_LIST']): void {
    Object.assign(this.viewMd.md, { VIEWS_LIST });
    this.headerPart?.fillMenus();
  }

  /**
   * Only some views of a widget have a date filter or buttons, so these are added or removed. The
   * rest of the frame stays.
   */
  private fitParts(markup: string): void {
    const { dateFilter, body, footer } = frameParts;
    const fresh = $(markup.trim());
    const ownBody = this.findOwn(body);
    if (this.findOwn(dateFilter).length === 0) ownBody.prepend(fresh.find(dateFilter));
    if (!this.viewMd.WGT_FOOTER_IND) this.findOwn(footer).remove();
    else if (this.findOwn(footer).length === 0) {
      // If the user has collapsed the widget, its new footer is hidden too.
      const display = ownBody[0]?.style.display ?? '';
      $(this.appDiv ?? []).append(fresh.find(footer).css({ display }));
    }
  }

  applyDateFilter(chosen: ChosenRange, isReloading?: boolean): void {
    this.isDateRangeChosen = true;
    this.dateFilters = chosenRangeFields(chosen);
    if (isReloading) this.reloadView();
  }

  clearDateFilter(isReloading?: boolean): void {
    this.isDateRangeChosen = true;
    this.dateFilters = {};
    if (isReloading) this.reloadView();
  }

  /** Runs a step of the user's that loads the records again. If that costs entries, it waits until they agree. */
  replaceRecords(step: () => void): void {
    leave(step, this.content, true);
  }

  private reloadView(): void {
    this.renderer?.refresh?.();
  }

  /** The frame itself adds nothing to the requests of lists. */
  alterReqParams(): RequestParams {
    return {};
  }

  getViewType(): ViewType | undefined {
    return this.viewMd.getViewType();
  }

  isListView(): boolean {
    return isList(this.getViewType()) && this.getViewType() !== 'PROPERTY';
  }

  setAppToolsHandlers(): void {
    this.headerPart?.bindTools();
  }

  updateMenuForChart(tool: HTMLElement): Promise<void> {
    const menu = $(tool.parentElement?.nextElementSibling as HTMLElement);
    return whenLoaded('The menu of a chart', import('./chartMenu'), ({ fillChartMenu }) =>
      fillChartMenu(this, menu),
    );
  }

  /** Whether a chart shows its data as a grid. A refresh or another view ends that. */
  get switchToGrid(): boolean {
    const chart = this.renderer as ChartEngine | undefined;
    return chart?.config?.isGridView === true;
  }

  getCustomToolsMenu(tool: CustomTool, entry: HTMLElement): void {
    fillToolMenu(this, tool, $(entry));
  }

  handleCustomToolsAction(tool: CustomTool): unknown {
    return runCustomTool(this, tool);
  }

  setAppBBARHandlers(): void {
    this.footerPart.bindButtons();
  }

  updatePortletHeaderTitle(): void {
    const title = viewTitle(this.viewMd);
    if (title) this.findOwn(frameParts.title).text(title);
  }

  updatePortletHeaderFooter(md: WidgetMetadata): void {
    this.footerPart.draw(md);
  }

  /** Destroys the widget. The user can open it again from the dock. */
  closePortlet(): void {
    const { viewConf, dockId } = this;
    this.sizePart.restore();
    viewConf.renderer?.destroy?.();
    viewConf.raiseEvent(VWEC.VQAPPONDESTROY);
    if (dockId) rememberClosed(dockId);
    this.dock();
    this.destroy();
  }

  maximizePortlet(): void {
    this.sizePart.maximize();
  }

  get maximizedIn(): HTMLElement | undefined {
    return this.sizePart?.room;
  }

  /** Collapses an open widget, and opens a collapsed one. With the flag, it only opens. */
  expandCollapsePortlet(tool: HTMLElement, isExpanding = false): void {
    this.sizePart.toggle(tool, isExpanding);
  }

  /** Shows the collapsed parts of the widget again. */
  collapsePortletContent(tool: HTMLElement): void {
    this.sizePart.expand(tool);
  }

  get content(): HTMLElement {
    return this.findOwn(frameParts.content)[0] as HTMLElement;
  }

  private find(selector: string): JQuery {
    return $(this.appDiv ?? []).find(selector);
  }

  /** Leaves out the frames of the children in a container widget, which have the same parts. */
  findOwn(selector: string): JQuery {
    return this.find(selector).filter(
      (_, element) => element.closest(frameParts.frame) === this.appDiv,
    );
  }
}

VLCR.registerCmp({ COMP_TYPE: 'PORTLET' }, Portlet);
vq.lib.JQTBSportlet = Portlet;
