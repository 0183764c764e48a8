import { showErrorDialog } from '#core/dialogs/dialog';
import { isSecondTap } from '#core/events/secondTap';
import { VACTH } from '#core/registries/handlerRegistries';
import { frameworkText } from '#core/texts/frameworkText';
import { otherChartTypes } from '#kit/widgets/frame/otherChartTypes';
import { widgetHelp } from '#kit/widgets/helpHandler';
import type { Component } from '../../toolkit/base/component';
import { Container, type Item } from '../../toolkit/base/container';
import type { ButtonSettings } from '../../toolkit/buttons/button';
import '../../toolkit/menu/checkItem';
import { Menu } from '../../toolkit/menu/menu';
import { Panel } from '../../toolkit/panel/panel';
import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import type { Tool } from '../../toolkit/panel/tool';
import type { DesktopView, StoreWithRequests } from '../../views/view';
import { QMM } from '../multiView/multiViewModel';
import { linearTools, type ViewTool } from '../tools/customTools';
import { getWindowTools, toolsFor } from '../tools/frameTools';
import type { ToolFlags } from '../tools/toolTable';
import { toolText } from '../tools/toolText';
import type { HeaderTools, MultiViewHeader } from './headerTypes';
import { customEntry, type ToolEntry, toolEntries, viewEntries } from './toolEntries';
import { customToolsOf, toolFlagsOf } from './toolFlags';

const pinOf = (frame?: Component): Tool | undefined =>
  frame instanceof Panel ? frame.tool('pin') : undefined;

/** The actions of the frame's tools. The other parts of the header carry them out. */
const actions: Record<string, (header: MultiViewHeader) => void> = {
  HELP: (header) => header.handlehelp(),
  EXCEL: (header) => header.excelExport(),
  PDF: (header) => header.pdfExport(),
  CSV: (header) => header.csvExport(),
  RTF: (header) => header.rtfExport(),
  FILTER: (header) => header.replaceRecords(() => header.clearFilters()),
  REFRESH: (header) => header.replaceRecords(() => header.refresh()),
  PRINT: (header) => header.print(),
};

/** Ignores the second click of a double one, which would make a second document. */
const barButton = ({ handler, ...entry }: ToolEntry): ButtonSettings => ({
  ...entry,
  handler(_button, event) {
    if (!isSecondTap(event as MouseEvent)) handler();
  },
});

/** Says which tools a widget has, and runs them. */
export class ToolsPart implements HeaderTools {
  /** The menu that was opened last. */
  private menu?: Menu;
  /** True while a bar shows the tools, in place of the menu. */
  private replacesMenu = false;

  constructor(private readonly header: MultiViewHeader) {
    header.own(() => this.menu?.destroy());
  }

  isToolsAvailable(): ToolFlags {
    const { flags } = this;
    return this.replacesMenu ? { ...flags, TOOLS_IND: false } : flags;
  }

  /** The tool that opens the menu is only hidden, since it shows again when the bar closes. */
  getTools(): ToolSettings[] {
    return toolsFor(this.flags).map((tool) =>
      tool.id === 'pin' ? { ...tool, hidden: this.replacesMenu } : tool,
    );
  }

  getMaxWinTools(): ToolSettings[] {
    return getWindowTools();
  }

  getToolsMenuItems(): Menu | undefined {
    const entries = toolEntries(this.header);
    if (this.header.IND.SHOW_AS_TOOLBAR_IND) {
      entries.push({
        text: frameworkText('TOOL_TIPS_SHOW_AS_TOOLBAR', 'Show as toolbar'),
        handler: () => this.getToolbar(),
      });
    }
    return this.createMenu(entries);
  }

  getCustomToolsMenuItems(_header: MultiViewHeader, rootId: string): Menu | undefined {
    const { header } = this;
    const view = header.vmd?.VIEW_MD;
    const tools = view ? customToolsOf(view) : [];
    const roots = tools.filter(({ MENU_ID }) => MENU_ID === rootId);
    const children = roots.flatMap(({ child_nodes }) => child_nodes || []);
    return this.createMenu(children.map((child) => customEntry(header, child)));
  }

  getCustomTools(tool: ViewTool, entries: object[]): void {
    entries.push(customEntry(this.header, tool));
  }

  getCustomToolsLinear(tool: ViewTool, tools: ToolSettings[]): void {
    tools.push(...linearTools(tool, { vuserBundle: this.header.rb }));
  }

  getPreferenceMenuItems(): Menu | undefined {
    return this.createMenu(viewEntries(this.header));
  }

  /** A table has no chart type. */
  getSwitchChartIcon(): Menu | undefined {
    const { chart } = this;
    if (!chart || chart.isTableShown?.()) return undefined;
    const types = otherChartTypes(chart.getChartTypes?.() ?? []);
    const entries = types.map(({ type, label }) => ({
      xtype: 'checkitem',
      itemId: `${chart.getChartcmpId?.()}_${type}_MENU`,
      group: `${this.header.id}_TYPES`,
      text: label,
      checked: type === chart.getChartType?.(),
      handler: () => chart.switchChart?.({ isChartTypeBeingChanged: true, switchChartTo: type }),
    }));
    return this.createMenu(entries);
  }

  getSwitchViewIcon(): void {
    const { chart } = this;
    if (chart?.isTableShown?.()) chart.loadChart?.();
    else {
      chart?.disposeAvailable?.();
      chart?.loadGrid?.();
    }
  }

  handleToolAction(_header: MultiViewHeader, action: string): void {
    if (Object.hasOwn(actions, action)) actions[action]?.(this.header);
  }

  /** The handler gets the view's own record, which it may change. By the header, it can read the selected rows. */
  handleCustomToolAction(
    _header: MultiViewHeader,
    toolId: string,
    toolScope: unknown = this.header,
  ): void {
    const { header } = this;
    const { vmd } = header;
    if (!vmd) return;
    const view = (this.chart ?? header.getGridCmp()) as
      | { getStore?(): StoreWithRequests }
      | undefined;
    const baseParams = view?.getStore?.().baseParams;
    const configuration = Object.assign(vmd, {
      widgetID: header.mvConf.itemId,
      isDataAvailable: header.validateExportRequest('VALIDATE'),
      ...(baseParams && { baseParams }),
      toolScope,
    });
    VACTH.executeHandler(toolId, configuration);
  }

  /** Opens the help of the widget. Those with a search have pages for their views. */
  handlehelp(): void {
    const { mvConf } = this.header;
    const name = QMM.isSearchMode(mvConf.itemId) ? this.header.getSelectedViewId() : mvConf.itemId;
    widgetHelp.execute(`${name}_Help.htm`);
  }

  widgetExpand(): void {
    const { header } = this;
    const { vmd } = header;
    const hasGrid = QMM.isListView(vmd) || QMM.isPropertyListView(vmd) || QMM.isGroupView(vmd);
    const view = hasGrid ? header.getGridCmp() : header.getPanelCmp();
    if (view?.isDataAvailable?.() === false) view.reloadData?.();
  }

  /** Loads the view again. Each kind has its own method for that. */
  refresh(): void {
    const { header } = this;
    const { vmd } = header;
    const panel = header.getPanelCmp();
    if (QMM.isTreeView(vmd)) header.getTreeCmp()?.reload?.();
    else if (QMM.isIFrameView(vmd)) header.getIframeCmp()?.setSrc?.();
    else if (QMM.isOrgView(vmd)) panel?.reloadOrgData?.();
    else if (QMM.isChartView(vmd)) panel?.reloadData?.();
    else (header.getGridCmp() ?? panel)?.reloadData?.();
  }

  getTbarConf(): ButtonSettings[] {
    return [
      ...toolEntries(this.header).map(barButton),
      {
        text: frameworkText('TOOL_TIPS_SHOW_AS_MENU', 'Show as menu'),
        handler: () => this.switchMore(),
      },
    ];
  }

  /** Shows the tools in a bar above the view, in place of their menu. */
  getToolbar(): void {
    const { bar, pin } = this;
    if (!bar) return;
    bar.removeAll();
    bar.add(this.getTbarConf() as Item[]);
    bar.show();
    bar.doLayout();
    if (!pin?.isVisible()) return;
    const hadFocus = document.activeElement === pin.element;
    pin.setVisible(false);
    this.replacesMenu = true;
    if (hadFocus) bar.items[0]?.focus();
  }

  switchMore(): void {
    const { bar, pin } = this;
    const hadFocus = bar?.element?.contains(document.activeElement);
    bar?.hide();
    if (!this.replacesMenu) return;
    this.replacesMenu = false;
    pin?.setVisible(true);
    if (hadFocus) pin?.element.focus();
  }

  showNoDataErrWin(toolKey: string): void {
    const message = frameworkText('ERR_NO_DATA_AVAILABLE', '{0}: there are no records.');
    showErrorDialog(
      frameworkText('LBL_ERROR_MESSAGE_TITLE', 'Error'),
      message.replace('{0}', () => toolText(toolKey)),
    );
  }

  showSimulationAlertWin(): void {
    showErrorDialog(
      frameworkText('LBL_MESSAGE', 'Message'),
      frameworkText('LBL_SIMULATION_MODE_FEATURE_NO_SUPPORT', 'This is only a simulation.'),
    );
  }

  /** The tools are those of the system's view, also while the user has one of their own on show. */
  private get flags(): ToolFlags {
    const { allViews, mvConf } = this.header;
    const system = allViews.find((view) => QMM.isSystemView(view));
    const view =
      system &&
      (QMM.getViewMetaData(system.VIEW_ID ?? '') ??
        QMM.getViewMetaData(QMM.getDefaultView(mvConf.itemId) ?? ''));
    return toolFlagsOf(view, mvConf.enableWidgetSwitch);
  }

  private get chart(): DesktopView | undefined {
    const { header } = this;
    return QMM.isChartView(header.vmd) ? header.getPanelCmp() : undefined;
  }

  private get bar(): Container | undefined {
    const bar = this.header.getSelectedPanel()?.topBar;
    return bar instanceof Container ? bar : undefined;
  }

  /** The tool that opens the menu: in the title bar of the view, or in that of the frame or window around it. */
  private get pin(): Tool | undefined {
    const { header } = this;
    return pinOf(
      header.mvConf.isLoadingToolsInside
        ? header.getSelectedPanel()
        : header.findOwner((owner) => pinOf(owner) !== undefined),
    );
  }

  /** A menu is used only once, since its entries depend on the view. */
  private createMenu(items: object[]): Menu | undefined {
    this.menu?.destroy();
    this.menu = items.length > 0 ? new Menu({ once: true, items: items as Item[] }) : undefined;
    return this.menu;
  }
}
