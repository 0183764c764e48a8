import { vq } from '#core/root';
import { Component } from '../../toolkit/base/component';
import type { DropDown } from '../../toolkit/fields/dropDown';
import '../../toolkit/bars/toolbar';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import type { Portal } from '../../toolkit/portal/portal';
import type { ViewRenderer } from '../../views/view';
import { getSplitterWidth } from '../building/partHeights';
import '../containers/portalSizing';
import { createCurrencySelector } from '../currencySelector';
import type { MultiView } from '../multiView/multiViewTypes';
import type { MultiViewHeader, Substitute, ViewSlot } from './headerTypes';
import './viewSlot.css';

interface Waiting extends Substitute {
  scope?: unknown;
}

/** Shows the view of a widget, or for a while another component in its place. */
export class ViewSlotPanel extends Panel implements ViewSlot {
  declare mvConf: MultiView;
  declare mvh: MultiViewHeader;
  renderer?: ViewSlot['renderer'];
  changeView?: boolean;
  combundleKey?: string;
  /** The selector of the currency, if the view has a title bar of its own. */
  ccySelector?: DropDown;
  /** The components that wait until the view is there, in the order in which they came. */
  declare activateRequestQueue: Waiting[];
  private wrapperContainer?: Component;

  constructor(mvh: MultiViewHeader, viewId?: string) {
    const { mvConf, bundle } = mvh;
    super({
      ...{ mvh, mvConf, combundleKey: bundle },
      itemId: viewId,
      cls: 'vq-view-place',
      flex: 1,
      header: mvConf.isLoadingToolsInside ?? false,
      title: mvh.viewsTitles[viewId ?? ''],
      tbar: { hidden: true },
      layout: 'fit',
    });
  }

  override initComponent(): void {
    this.activateRequestQueue = [];
    super.initComponent();
    this.on('destroy', () => this.mvh.destroyCCYSelector());
  }

  /** A view with a title bar of its own has the selector of the currency there. */
  override afterRender(): void {
    super.afterRender();
    if (!this.mvConf.isLoadingToolsInside) return;
    this.ccySelector = createCurrencySelector(
      () => this.mvh,
      (currency) => this.mvh.onCurrChange(currency),
    );
    this.mvh.showCurrencyInd();
  }

  /** The tools in the title bar of the view work on its widget. */
  get toolTarget(): MultiView {
    return this.mvConf;
  }

  getWrapperContainer(): Component | undefined {
    return this.wrapperContainer;
  }

  setWrapperContainer(container?: Component | null): void {
    this.wrapperContainer = container ?? undefined;
  }

  showTools(tools: ToolSettings[]): void {
    for (const id of Object.keys(this.toolMap)) this.removeTool(id);
    for (const tool of tools) this.addTool(tool);
  }

  /** Shows a view, and then the components that have waited for it. */
  showView(renderer: ViewRenderer): void {
    this.fill(renderer);
    for (const waiting of this.activateRequestQueue.splice(0)) this.substitute(waiting);
  }

  /** Shows a text that says why there is no view. */
  showText(markup: string): void {
    this.fill(new Component({ html: markup, cls: 'vq-view-text' }));
  }

  activateContainer(
    newItem: Component,
    widget: unknown,
    options: Substitute['options'],
    scope?: unknown,
  ): void {
    const request = { newItem, widget, options, scope };
    if (this.renderer) this.substitute(request);
    else this.activateRequestQueue.push(request);
  }

  /** Removes all content. The next view may belong to another component, so that is forgotten, too. */
  clear(): void {
    this.mvh.passOnDateFilter();
    this.removeAll();
    this.setWrapperContainer();
    this.renderer = undefined;
  }

  private fill(content: Component): void {
    this.clear();
    this.add(content);
    this.renderer = content;
    this.doLayout();
  }

  private substitute({ newItem, widget, options, scope }: Waiting): void {
    // The component may have been destroyed while it waited.
    if (newItem.isDestroyed) return;
    const restoreWidths = this.rememberWidths();
    // The apps of a record stay behind a transaction that was started on them, which returns to them.
    const staysBehind = (item: Component) =>
      item === this.renderer || (options.isWUXContainer && item !== this.wrapperContainer);
    const ending = this.items.filter((item) => item !== newItem && !staysBehind(item));
    for (const item of ending) item.destroy();
    // At its end a form may have shown again what it had hidden.
    for (const item of this.items) item.hide();
    newItem.on('destroy', restoreWidths);
    newItem.on('destroy', () => this.bringBack(newItem));
    this.add(newItem);
    this.setWrapperContainer(options.isWUXContainer ? newItem : undefined);
    newItem.show();
    // The view may have needed no title bar in the frame, so business code may have hidden that.
    const frame = this.findOwner('portlet') as Panel | undefined;
    frame?.headerElement?.classList.remove('x-hidden');
    vq.jsutil.doPortalSizing(this.mvConf);
    this.doLayout();
    options.callback?.(newItem, widget, this, scope);
  }

  /** When the user closes a widget that was shown here, shows again what it had hidden. */
  private bringBack(closed: Component): void {
    if (this.isDestroyed || closed !== this.wrapperContainer) return;
    this.setWrapperContainer();
    this.items.at(-1)?.show();
    this.doLayout();
  }

  /** Returns a function that restores the widths of the widget's column and of the one beside it. */
  private rememberWidths(): () => void {
    const portal = this.findOwner('portal') as Portal | undefined;
    if (!portal) return () => {};
    const { jsutil } = vq;
    const column = jsutil.getParentPortletIndex(this.mvConf);
    const neighbour = column === 0 ? 1 : 0;
    const widthOf = (position: number) => portal.items[position]?.getWidth() ?? 0;
    const [width, beside, whole] = [widthOf(column), widthOf(neighbour), portal.getWidth()];
    const bar = getSplitterWidth();
    return () => {
      const isChanged = widthOf(column) !== width || widthOf(neighbour) !== beside;
      if (portal.isDestroyed || !isChanged) return;
      jsutil.adjustPortalWidth(portal, width, beside, bar, whole, column, neighbour);
    };
  }
}
