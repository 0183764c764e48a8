import { VWEC } from '#core/registries/widgetEvents';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { stringToBoolean } from '#core/values/flags';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import { VCDM } from '#workspace/dock/dockModel';
import { registerType } from '../../toolkit/base/component';
import type { Size } from '../../toolkit/base/sizes';
import type { DropDown } from '../../toolkit/fields/dropDown';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings, ToolSettings } from '../../toolkit/panel/panelTypes';
import type { Tool } from '../../toolkit/panel/tool';
import { ux } from '../../ux';
import { setWidgetHeight } from '../containers/setWidgetHeight';
import { createCurrencySelector } from '../currencySelector';
import type { MultiViewHeader } from '../header/headerTypes';
import { getTools, showToolIcon, type ToolFlags } from '../tools/frameTools';
import type { WidgetPanel } from '../widget';
import type { WidgetContainer } from '../widgetContainer';
import { passFocusOn } from './focus';
import { FrameCurrency } from './frameCurrency';
import { widgetOfFrame } from './frameId';
import { FrameSize } from './frameSize';
import { maximize } from './maximize';
import './portlet.css';

declare global {
  interface VqUx {
    Portlet: typeof Portlet;
  }
}

/** The title until the widget knows its own. */
const loading = () => frameworkText('LBL_LOADING_WIDGET', 'Loading..');

/** The frame of a widget in a column: a title bar with tools, by which the user moves and closes it. */
export class Portlet extends Panel {
  draggable?: boolean;
  /** Lays out again when the frame is closed. */
  widgetContainer?: WidgetContainer;
  resizable?: boolean;
  /** The texts of the tools. */
  vuserBundle?: ReturnType<typeof VRB.getFWBundle>;
  declare private size: FrameSize;
  declare private currency: FrameCurrency;

  protected override derive(settings: PanelSettings): object {
    return { ...super.derive(settings), border: true, collapsible: true, resizable: true };
  }

  override initComponent(): void {
    const { widgetId } = this;
    // An error text in place of a widget can't be closed, so it needs no title bar.
    const hasHeader =
      Boolean(widgetId) && workspaceMetadata.getWidgetHeaderInd(widgetId, this.layoutId);
    if (!hasHeader) this.header = false;
    this.draggable = hasHeader && stringToBoolean(preferences.getAppDrag());
    this.title ||= this.titleFromMetadata;
    this.vuserBundle = VRB.getFWBundle();
    this.tools = widgetId ? this.getTools() : [];
    this.size = new FrameSize(this);
    this.currency = new FrameCurrency(this);
    super.initComponent();
    this.addClass(`x-portlet vq-portlet-${widgetId}`);
    this.on('titlechange', this.handleTitleUpdate, this);
    this.on('collapse', this.onFireResize, this);
    this.on('expand', this.onFireResize, this);
    if (this.widget) {
      this.listen(this.widget, 'resizeafterdatacall', (count: number) =>
        this.handleResizeAfterDataCall(count),
      );
    }
  }

  override afterRender(): void {
    super.afterRender();
    if (this.widgetId) this.size.letResize();
    // A widget that comes from another frame has told that one which tools its view has.
    if (this.widget?.rendered && this.shownHeader) {
      this.showToolIcon(this.shownHeader.isToolsAvailable());
    }
  }

  /** A frame is as high as its widget, so the widget gets the height without the title bar. */
  override setSize(width?: Size, height?: Size): void {
    super.setSize(width);
    const room = Number(height) - this.getFrameHeight();
    if (this.widget && this.rendered && !this.collapsed && room > 0) {
      setWidgetHeight(this.widget, room);
    }
  }

  get widgetId(): string {
    return widgetOfFrame(this.itemId);
  }

  get widget(): WidgetPanel | undefined {
    return this.items[0] as WidgetPanel | undefined;
  }

  /** Limits how far the bar beside the column can be moved. */
  get containsAppWidget(): boolean {
    const { mvh } = this.widget ?? {};
    return mvh?.getSelectedViewMd?.()?.VIEW_MD?.FLD_VIEW_TYPE === 'APP';
  }

  getTools(): ToolSettings[] {
    return getTools();
  }

  /** Gives the frame the height that the user has chosen. */
  resizerAction(_resizer: unknown, _width: number, height: number): void {
    if (height !== this.getHeight()) this.setSize(undefined, height);
    this.widgetContainer?.resetHeight();
  }

  /** Runs when the widget has loaded this number of records. */
  handleResizeAfterDataCall(count: number): void {
    this.size.fitRecords(count);
  }

  getCcySelectorComp(): DropDown {
    return createCurrencySelector(
      () => this.shownHeader,
      (currency) => this.doAfterChange(currency),
    );
  }

  setCurrency(currency?: string): void {
    this.currency.set(currency);
  }

  showCurrencyInd(isShown: boolean): void {
    this.currency.show(isShown);
  }

  handleMaximize(): void {
    maximize(this);
  }

  /** Shows the tools for the view of the widget, which calls this whenever it shows another one. */
  showToolIcon(flags: ToolFlags): void {
    showToolIcon(this, flags);
  }

  getToolsMap(): Record<string, Tool> {
    return this.toolMap;
  }

  /** The frame itself gets the focus, and not a tool, which a key that is held down would use. */
  override focus(): void {
    Object.assign(this.element, { tabIndex: -1, role: 'group', ariaLabel: this.title });
    super.focus();
  }

  /** Puts the widget into the dock, from which the user can take it back. */
  handleClose(): void {
    const { widget, widgetId, title = '', widgetContainer } = this;
    const LAYOUT_ID = widget?.LAYOUT_ID ?? this.layoutId;
    VCDM.addIconToAppDockModel({ id: widgetId, label: widget?.titleText || title, LAYOUT_ID });
    workspaceMetadata.updateWidgetDef(LAYOUT_ID, widgetId, { CLOSED_IND: 'Y' });
    passFocusOn(this, widgetContainer);
    this.destroy();
    widgetContainer?.resetHeight();
  }

  protected handleTitleUpdate(_panel: Panel, title: string): void {
    const { widget, widgetId, titleFromMetadata } = this;
    if (title === loading() && titleFromMetadata !== title) this.setTitle(titleFromMetadata);
    else {
      const layoutId = widget?.LAYOUT_ID ?? this.layoutId;
      workspaceMetadata.updateWidgetDef(layoutId, widgetId, { WGT_TITLE: title });
    }
  }

  protected onFireResize(): void {
    const { collapsed, widget } = this;
    this.owner?.doLayout();
    this.widgetContainer?.resetHeight();
    widget?.fireEvent(collapsed ? VWEC.COLLAPSED : VWEC.EXPAND, widget);
    if (!collapsed) this.shownHeader?.widgetExpand();
  }

  protected doAfterChange(currency: string): void {
    this.shownHeader?.onCurrChange(currency);
  }

  private get shownHeader(): MultiViewHeader | undefined {
    const { widget } = this;
    const shown = widget?.mwc ? widget.mwc.getActiveChild?.() : widget;
    return shown?.mvh as MultiViewHeader | undefined;
  }

  get layoutId(): string {
    return this.findOwner((owner) => 'lytContainer' in owner)?.itemId ?? '';
  }

  private get titleFromMetadata(): string {
    const workspaceId = workspaceMetadata.getCurrentWorkspaceId() ?? '';
    return workspaceMetadata.getCurrentWidgetTitleByID(workspaceId, this.widgetId) ?? '';
  }
}

registerType('portlet', Portlet);
ux.Portlet = Portlet;
