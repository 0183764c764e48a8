import { stringToBoolean } from '#core/values/flags';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import { VCDM } from '#workspace/dock/dockModel';
import { registerType } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import type { Tool } from '../../toolkit/panel/tool';
import { ux } from '../../ux';
import { getTools, showToolIcon, type ToolFlags } from '../tools/frameTools';
import type { WidgetPanel } from '../widget';
import type { WidgetContainer } from '../widgetContainer';
import { passFocusOn } from './focus';
import { widgetIdOf } from './frameId';
import './portlet.css';

declare global {
  interface VqUx {
    Portlet: typeof Portlet;
  }
}

/** A widget shows this title until it knows its own. */
const loading = 'Loading..';

/** The frame of a widget in a column: a title bar with tools, by which the user moves and closes it. */
export class Portlet extends Panel {
  declare draggable?: boolean;
  /** Is laid out again when the frame is closed. */
  declare widgetContainer?: WidgetContainer;

  protected override derive(settings: PanelSettings): object {
    return { ...super.derive(settings), border: true, collapsible: true };
  }

  override initComponent(): void {
    const { widgetId } = this;
    // What stands for a missing widget can't be closed, so it needs no title bar.
    const hasHeader =
      Boolean(widgetId) && workspaceMetadata.getWidgetHeaderInd(widgetId, this.layoutId);
    if (!hasHeader) this.header = false;
    this.draggable = hasHeader && stringToBoolean(preferences.getAppDrag());
    this.title ||= this.titleFromMetadata;
    this.tools = widgetId ? getTools() : [];
    super.initComponent();
    this.addClass(`x-portlet vq-portlet-${widgetId}`);
    this.on('titlechange', this.handleTitleUpdate, this);
    this.on('collapse', this.onFireResize, this);
    this.on('expand', this.onFireResize, this);
  }

  get widgetId(): string {
    return widgetIdOf(this.itemId);
  }

  get widget(): WidgetPanel | undefined {
    return this.items[0] as WidgetPanel | undefined;
  }

  /** Decides how far the bar beside the column can be drawn. */
  get containsAppWidget(): boolean {
    const { mvh } = this.widget ?? {};
    return mvh?.getSelectedViewMd?.()?.VIEW_MD?.FLD_VIEW_TYPE === 'APP';
  }

  /** A widget calls this whenever it shows another view. */
  showToolIcon(flags: ToolFlags): void {
    showToolIcon(this, flags);
  }

  getToolsMap(): Record<string, Tool> {
    return this.toolMap;
  }

  /** Takes the focus itself, so that a key that is held down works none of the tools. */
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
    if (title === loading && titleFromMetadata !== loading) this.setTitle(titleFromMetadata);
    else {
      const layoutId = widget?.LAYOUT_ID ?? this.layoutId;
      workspaceMetadata.updateWidgetDef(layoutId, widgetId, { WGT_TITLE: title });
    }
  }

  protected onFireResize(): void {
    this.owner?.doLayout();
    this.widgetContainer?.resetHeight();
  }

  private get layoutId(): string {
    return this.findOwner((owner) => 'lytContainer' in owner)?.itemId ?? '';
  }

  private get titleFromMetadata(): string {
    const workspaceId = workspaceMetadata.getCurrentWorkspaceId() ?? '';
    return workspaceMetadata.getCurrentWidgetTitleByID(workspaceId, this.widgetId) ?? '';
  }
}

registerType('portlet', Portlet);
ux.Portlet = Portlet;
