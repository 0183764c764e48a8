/*
 * Lays out widgets in the columns of a portal, each inside a frame, and keeps the container's
 * height, the widget registry and the stored positions in step with them. At the start, the child
 * entries are sorted, announced to the widget factory and built one by one; widgets added later
 * take the same way into a column. Adding and dropping recalculate the height at once, while
 * positions are saved after a delay. Removal and destruction don't wait for that delay, but write
 * a pending save themselves.
 */
import { CommManager } from '#core/bus/commManager';
import { AppMVRegistry } from '#core/communication/appMVRegistry';
import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { type Side, SideBalance, sidesByCount } from '#kit/layouts/columns';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { getConfigHeight } from '#workspace/utilities/widgetHeights';
import { Component } from '../../toolkit/base/component';
import type { Item } from '../../toolkit/base/container';
import { Panel } from '../../toolkit/panel/panel';
import type { Drop, Portal } from '../../toolkit/portal/portal';
import type { PortalColumn } from '../../toolkit/portal/portalColumn';
import { initiateWidget } from '../building/initiateWidget';
import { widgetFactory } from '../building/widgetFactory';
import { frameIdOf } from '../frame/frameId';
import { Portlet } from '../frame/portlet';
import type { WidgetPanel, WidgetSettings } from '../widget';
import type { WidgetContainer, WidgetContainerSettings } from '../widgetContainer';
import { columnHeight } from './columnHeight';
import { describeContent } from './describeContent';
import { LayoutData } from './layoutData';
import { inOrder, positionsIn, type WidgetPosition } from './positions';
import { setWidgetHeight } from './setWidgetHeight';
import { tellOfDrop } from './tellOfDrop';
import './widgetColumns.css';

const notEntitled = 'widgetnotentitled';
const namespace = 'vq.layout.widgetcontainer';

const writeDelay = 1000;
const dropDelay = 50;
/**
 * Counts once per widget, so a container of three waits 300 before the workspace may change.
 */
const removalDelay = 100;

/** A widget that the layout doesn't name gets the least height of all. */
const leastSize: Partial<WidgetSettings> = { NO_OF_ROWS: 0, WIDGET_PXL_HT: 0 };

/** Holds the widgets of a layout in frames, which the user drags from column to column. */
export class WidgetColumns extends Panel implements WidgetContainer {
  childWidgets?: WidgetSettings[];
  proportion?: WidgetContainerSettings['proportion'];
  totalColumns?: number;
  containerHeight?: number;
  declare appMVRegistry: AppMVRegistry;
  defaultWidget?: string;
  /** The frames find the container of their layout by this member. */
  declare lytContainer: true;
  /** The margin below each open widget, in pixels. */
  declare widgetMargin: number;
  /** Tells the widgets that their frames show the titles. */
  declare titlesFrames: boolean;
  layoutType?: string;
  leftColumnWidth?: number | string;
  centerColumnWidth?: number | string;
  rightColumnWidth?: number | string;
  /** The frame of the text that stands in place of widgets. */
  private notice?: Component;
  /**
   * Set while a save is waiting, so it also tells whether there is one.
   */
  private cancelWrite?: () => void;
  private isEmptying?: boolean;

  protected override derive(settings: WidgetContainerSettings): object {
    return { ...super.derive(settings), header: false, widgetMargin: 5, titlesFrames: true };
  }

  override initComponent(): void {
    this.lytContainer = true;
    this.addClass('vq-widgetcontainer');
    this.appMVRegistry = new AppMVRegistry();
    CommManager.registerHandler(notEntitled, namespace, this, this.handleNonEntitledWidget);
    this.own(() => CommManager.removeHandler(notEntitled, namespace, this));
    this.items = describeContent(this, {
      drop: (drop: Drop) => this.handleDrop(drop),
      afterdrop: () => this.updateWSMetadata(),
    }) as Component[];
    // Turns the described portal into a component. `createItems` needs its real columns, so it has
    // to come after.
    super.initComponent();
    this.createItems();
  }

  createItems(): void {
    const widgets = inOrder(this.childWidgets ?? []);
    // All ids are announced before the first build. Otherwise a widget that loads at once would be
    // the only one known, and the workspace would be ready too early.
    widgetFactory.renderedWidgets.push(...widgets.map(({ WIDGET_ID }) => WIDGET_ID));
    for (const entry of widgets) this.createWidget(entry);
    if (widgets.length) return;
    this.addItem({ html: frameworkText('MSG_NO_WIDGET', 'No wdget available at this time.') });
    // Remembered only after `addItem`, because `addTo` destroys the current notice whenever
    // something is added.
    this.notice = this.columns.flatMap(({ items }) => items)[0];
  }

  addWidget(widgetId: string): void {
    const { childWidgets = [], heightOfOnlyWidget } = this;
    const entry = childWidgets.find(({ WIDGET_ID }) => WIDGET_ID === widgetId);
    const { NO_OF_ROWS, WIDGET_PXL_HT, CONTAINER_FLAG } = entry ?? leastSize;
    const size = { NO_OF_ROWS, WIDGET_PXL_HT };
    const isOnly = childWidgets.length === 1;
    // A configured height comes first. Without one, the only widget takes the container's height,
    // then the computed share, then that of its entry. With several widgets, the height stays
    // undefined.
    const heightOfOnly = isOnly ? (this.height ?? heightOfOnlyWidget ?? entry?.height) : undefined;
    const height = Number(getConfigHeight(size) ?? heightOfOnly) || undefined;
    const settings = {
      ...size,
      WIDGET_ID: widgetId,
      CONTAINER_FLAG,
      height,
      addIconToCatlog: true,
    };
    // Building the first widgets saves nothing. One added later changes the stored positions, but
    // only if it could be built.
    if (this.buildAndAdd(settings)) this.updateWSMetadata();
  }

  /** Adds a widget to the side that its entry names, or to the one with the fewest widgets. */
  addItem(item: Item, entry?: WidgetSettings): void {
    if (this.titlesFrames) Object.assign(item, { isParentPortlet: true });
    // Counted anew from the frames at each call, so that widgets dragged or closed in the meantime
    // are taken into account.
    const balance = new SideBalance(this.sides);
    this.columns.forEach(({ items }, index) => {
      for (const _ of items) balance.take(this.sides[index]?.toUpperCase());
    });
    this.addTo(balance.take(entry?.BLOCK_POSITION), item);
  }

  addLeft(item: Item): void {
    this.addTo('left', item);
  }

  addCenter(item: Item): void {
    this.addTo('center', item);
  }

  addRight(item: Item): void {
    this.addTo('right', item);
  }

  removeChildren(): void {
    // Positions are read from the columns, so a waiting save has to run before these are empty, or
    // it would store none.
    this.writePending();
    this.appMVRegistry = new AppMVRegistry();
    for (const column of this.columns) column.removeAll(true);
    // The workspace would wait forever for a widget that was removed before it had loaded.
    for (const { WIDGET_ID } of this.childWidgets ?? []) widgetFactory.setLoadedWidget(WIDGET_ID);
    this.isEmptying = true;
    const delay = removalDelay * (this.childWidgets?.length ?? 0);
    this.later(delay, () => this.allowWorkspaceChange());
  }

  getTotalCalculatedHeight(column: PortalColumn): number {
    // A widget without a height counts as 0, since the container grows with it anyway.
    const widgets = (column.items as Portlet[]).map(({ widget, collapsed = false }) => ({
      height: Number(widget?.height) || 0,
      isCollapsed: collapsed,
    }));
    // With a margin of 5, an open widget of 300 and a collapsed one give 32 + 300 + 5 + 32 + 5 =
    // 374.
    return columnHeight(widgets, this.widgetMargin);
  }

  resetHeight(): void {
    const heights = this.columns.map((column) => this.getTotalCalculatedHeight(column));
    // The highest column counts, but the result is never less than the given height: columns of
    // 374 and 37 in a container of 500 give 500.
    this.minHeight = Math.max(this.containerHeight ?? 0, ...heights);
    this.setSize();
    this.doLayout();
  }

  fitInto(height: number): void {
    // Read before `containerHeight` changes, to recognise a widget that got its height from the
    // container. From 500 to 600 with a margin of 5, a widget of 463 grows to 563, and one of 300
    // keeps its height.
    const { heightOfOnlyWidget } = this;
    this.containerHeight = height;
    const [only] = this.columns.flatMap(({ items }) => items as Portlet[]);
    // The metadata may have given the widget another height.
    if (heightOfOnlyWidget && only?.widget?.height === heightOfOnlyWidget) {
      setWidgetHeight(only.widget, this.heightOfOnlyWidget ?? heightOfOnlyWidget);
    }
    this.resetHeight();
  }

  getWidgetPositions(): WidgetPosition[] {
    // Frames without a widget id are dropped before numbering, so the positions in a column run
    // from 0 without gaps.
    const columns = this.columns.map(({ items }) =>
      (items as Portlet[]).map(({ widgetId }) => widgetId).filter(Boolean),
    );
    return positionsIn(this.sides, columns);
  }

  /** Saves the positions of the widgets. */
  updateWSMetadata(): void {
    // Further changes within the delay join the waiting save instead of postponing it, and are
    // included because the positions are read when it runs.
    this.cancelWrite ??= this.later(writeDelay, () => this.writePending());
  }

  getLayoutData(): LayoutData {
    const {
      xtype,
      layoutType = xtype,
      leftColumnWidth,
      centerColumnWidth,
      rightColumnWidth,
    } = this;
    const widgetsAt = (side: Side) => {
      const frames = this.columns[this.sides.indexOf(side)]?.items ?? [];
      return (frames as Portlet[]).map(({ widget }) => widget).filter((widget) => !!widget);
    };
    return new LayoutData({
      layoutType,
      leftColumnWidth,
      centerColumnWidth,
      rightColumnWidth,
      leftColumns: widgetsAt('left'),
      // A stack is built again from these alone.
      centerColumns: widgetsAt(this.sides.length === 1 ? 'left' : 'center'),
      rightColumns: widgetsAt('right'),
    });
  }

  /**
   * Each container hears of such a widget, but finds only a frame of its own. Without an id,
   * nothing happens.
   */
  handleNonEntitledWidget({ WIDGET_ID }: { WIDGET_ID?: string } = {}): void {
    const [frame] = WIDGET_ID ? this.find('itemId', frameIdOf(WIDGET_ID)) : [];
    (frame as Portlet | undefined)?.handleClose();
  }

  override beforeDestroy(): void {
    super.beforeDestroy();
    this.writePending();
    this.allowWorkspaceChange();
  }

  private get sides(): Side[] {
    return sidesByCount(this.totalColumns ?? 0);
  }

  private get columns(): PortalColumn[] {
    const portal = this.items.find(({ xtype }) => xtype === 'portal') as Portal | undefined;
    return portal?.items ?? [];
  }

  /** The height with which the only widget of a layout fills the container. */
  private get heightOfOnlyWidget(): number | undefined {
    const { containerHeight, childWidgets, widgetMargin } = this;
    if (!containerHeight || childWidgets?.length !== 1) return undefined;
    // Subtracts the frame and one margin. With a margin of 5, a container of 500 leaves 500 - (32
    // + 0 + 5) = 463.
    return containerHeight - columnHeight([{ height: 0, isCollapsed: false }], widgetMargin);
  }

  private createWidget(entry: WidgetSettings): void {
    const { WIDGET_ID, CLOSED_IND, DEFAULT_WIDGET_IND } = entry;
    const height = getConfigHeight(entry) ?? this.heightOfOnlyWidget ?? entry.height;
    // A text such as "300" becomes a number. 0 and what isn't a number become undefined, which
    // leaves the height unset.
    entry.height = Number(height) || undefined;
    entry.addIconToCatlog = true;
    entry.isClosed = CLOSED_IND === 'Y';
    const panel = this.buildAndAdd(entry, entry);
    if (!panel) {
      // The id has been announced, so without this the workspace would never be ready.
      widgetFactory.setLoadedWidget(WIDGET_ID);
      return;
    }
    panel.isDefaultWidget = DEFAULT_WIDGET_IND;
    // If several entries carry the flag, the last one built wins.
    if (DEFAULT_WIDGET_IND === 'Y') this.defaultWidget = WIDGET_ID;
  }

  /**
   * Builds a widget and adds it. Returns nothing for one that is closed or can't be built, so that the others still
   * follow.
   */
  private buildAndAdd(settings: WidgetSettings, entry?: WidgetSettings): WidgetPanel | undefined {
    try {
      const panel = initiateWidget(settings)?.mv;
      if (!panel) return undefined;
      panel.LAYOUT_ID = this.itemId;
      this.addItem(panel, entry);
      return panel;
    } catch (error) {
      LOGGER.error(`Problem loading ${settings.WIDGET_ID}\n${error}`);
      return undefined;
    }
  }

  private addTo(side: Side, item: Item): void {
    this.notice?.destroy();
    this.notice = undefined;
    const column = this.columns[this.sides.indexOf(side)];
    const { itemId } = item;
    // Read before `add`, which puts the item into a new frame and so changes its owner.
    const earlierFrame = item instanceof Component && item.owner;
    column?.add({ itemId: itemId && frameIdOf(itemId), items: item, widgetContainer: this });
    // A widget that comes from another container leaves no empty frame there.
    if (earlierFrame instanceof Portlet) earlierFrame.destroy();
    if (itemId) this.appMVRegistry.registerWidget(itemId, item as object);
    this.resetHeight();
  }

  private handleDrop({ panel }: Partial<Drop>): void {
    if (panel) this.later(dropDelay, () => tellOfDrop((panel as Portlet).widget));
    this.resetHeight();
  }

  private writePending(): void {
    if (!this.cancelWrite) return;
    this.cancelWrite();
    // Clearing the member lets the next change start a new delay.
    this.cancelWrite = undefined;
    workspaceMetadata.setUpdatedWS([
      { Layout_ID: this.itemId ?? '', Widgets: this.getWidgetPositions() },
    ]);
  }

  /** Lets the user leave the workspace again, since its widgets are gone. */
  private allowWorkspaceChange(): void {
    // Only `removeChildren` sets the flag, so destroying a container that was never emptied leaves
    // the workspace's permission as it is. After removal, only the first of timer and destruction
    // acts.
    if (!this.isEmptying) return;
    this.isEmptying = false;
    workspaceMetadata.setWorkspaceChangeAcceptable(true);
  }
}

publish(namespace, WidgetColumns);
