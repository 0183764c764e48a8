/*
 * Builds one child widget at a time beside a list of buttons, one button for each child record. A
 * click first asks the child on show whether it may be left, then marks the new entry and has the
 * child panel build the widget by calling back into this layout. Buttons that the child reports go
 * through the child panel into the bottom bar, where they can be merged with default ones, and its
 * tools go on to the owner. The position of a record in the list ties everything together: it
 * finds the button, the record and the selected entry alike. The first child is built after
 * rendering, when both panels exist.
 */
import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import { showDialog } from '#core/dialogs/dialog';
import { isSecondTap } from '#core/events/secondTap';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { leave } from '#kit/leaving/leave';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import '../../toolkit/bars/toolbar';
import type { Container } from '../../toolkit/base/container';
import { Button, type ButtonSettings } from '../../toolkit/buttons/button';
import '../../toolkit/layouts/borderLayout';
import type { Grid } from '../../toolkit/grid/gridTypes';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import type { Tool } from '../../toolkit/panel/tool';
import { fixHeight } from '../../widgets/building/createWidget';
import { setWidgetHeight } from '../../widgets/containers/setWidgetHeight';
import type { MultiView } from '../../widgets/multiView/multiViewTypes';
import type { WidgetOwner } from '../../widgets/owner';
import type { ToolFlags } from '../../widgets/tools/toolTable';
import type { Widget, WidgetPanel } from '../../widgets/widget';
import { childName } from '../childNames';
import { createChild } from '../childWidget';
import { type LayoutSettings, type MultiWidgetLayout, registerWidgetLayout } from '../layouts';
import { type FrameTools, passToWidget } from '../passCalls';
import { ChildPanel } from './childPanel';
import { type BarItem, mergeButtons } from './mergeButtons';
import './indexedWidget.css';

/** The height of the bottom bar, and of the frame around a child. */
const barHeight = 30;

interface IndexSettings extends LayoutSettings {
  /**
   * Counts from 0. A position without a child falls back to the first one.
   */
  selectedIndex?: number;
  /** If true, the bar and the frame show the buttons and the tools of the child on show. */
  mergeWidgetActions?: boolean;
  /**
   * If true, the bar gets an Ok and a Cancel button, unless business code gives its own.
   */
  loadDefaultActions?: boolean;
  /**
   * Anything but "right" puts the list at the left.
   */
  indexPosition?: 'left' | 'right';
  /**
   * Business code can pass this and the next one in to take the place of the methods of the same
   * name.
   */
  loadDefaultPositiveButtons?(): ButtonSettings[] | undefined;
  loadDefaultNegativeButtons?(): ButtonSettings[] | undefined;
}

/** Lists its children at one side, and shows the chosen one beside the list. */
export class IndexedMultiWidget extends Panel implements MultiWidgetLayout {
  declare childWidgets: ChildWidget[];
  additionalConfig?: object;
  appMVRegistry?: AppMVRegistry;
  /**
   * The widget whose height and owner's width the children are measured by.
   */
  declare mymv: WidgetPanel;
  applyParentHeight?: boolean;
  /**
   * At first the wish of the settings, and from the first choice on the position of the child on
   * show.
   */
  selectedIndex?: number;
  mergeWidgetActions?: boolean;
  loadDefaultActions?: boolean;
  indexPosition?: IndexSettings['indexPosition'];
  /**
   * Includes the 5 pixels that are added during initialization.
   */
  declare indexPanelWidth: number;
  declare padding: number;

  constructor(settings: IndexSettings) {
    super(settings);
  }

  /**
   * The bar must exist from the start, since buttons are put into it later. It stays hidden until
   * there are any.
   */
  protected override derive(settings: PanelSettings): object {
    return {
      ...super.derive(settings),
      header: false,
      layout: 'border',
      bbar: { hidden: true },
      indexPanelWidth: 150,
      padding: 5,
    };
  }

  override initComponent(): void {
    // With the default of 150 this gives 155. The index uses the sum as its width, minimum and
    // maximum alike, so dragging can't change it.
    this.indexPanelWidth += 5;
    // The child panel is looked up at each call, because the items don't exist yet at this point.
    passToWidget(this, () => this.childPanel as FrameTools);
    Object.assign(this, { items: [this.getIndexPanel(), this.getContentPanel()] });
    super.initComponent();
  }

  /**
   * Waits for the rendering, because choosing an entry presses its button and fills the child
   * panel. Without any children nothing is chosen.
   */
  override afterRender(): void {
    super.afterRender();
    const { childWidgets, selectedIndex = 0 } = this;
    this.choose(childWidgets[selectedIndex] ? selectedIndex : 0);
  }

  /**
   * Describes the list of entries. It starts closed if there is just one child, since there is
   * nothing to choose. Opening or closing it changes the width left for the child, so both refresh
   * a grid there.
   */
  getIndexPanel(): PanelSettings {
    const { id, indexPosition, indexPanelWidth: width, padding, childWidgets } = this;
    const region = indexPosition === 'right' ? 'east' : 'west';
    const refresh = () => this.refreshGrid();
    return {
      id: `${id}_${region}`,
      region,
      cls: 'vq-index',
      ...{ width, minWidth: width, maxWidth: width },
      ...{ split: true, collapsible: true, collapsed: childWidgets.length === 1 },
      autoScroll: 'y',
      bodyStyle: `padding: ${padding}px`,
      items: this.loadIndex(),
      listeners: { expand: refresh, collapse: refresh },
    };
  }

  /**
   * Must stay the second item of the layout, since the child panel is looked up by that place.
   */
  getContentPanel(): ChildPanel {
    const { id, padding } = this;
    return new ChildPanel({ id: `${id}_center`, bodyStyle: `padding: ${padding}px` });
  }

  loadIndex(): Button[] {
    // No record may be skipped here, since the place of a button is also used as the place of its
    // record.
    return this.childWidgets.map((child, selectedIndex) => {
      const { WIDGET_ID } = child;
      const fields = { selectedIndex, widgetid: WIDGET_ID };
      return new Button({
        ...fields,
        // Styles find the entry of a widget, and its icon, by these classes.
        cls: `x-btn-txt-wrap btn-${WIDGET_ID}`,
        iconCls: 'indexedPanel-btn',
        text: childName(child),
        isToggle: true,
        group: 'index',
        staysPressed: true,
        handler: (_button, event) => {
          // Ignores the second click of a double one, which would build the child again.
          if (!isSecondTap(event as MouseEvent)) this.change(selectedIndex);
        },
      });
    });
  }

  /**
   * Called by the child panel while it swaps children. An id that isn't among the records still
   * gets a widget, from the id alone.
   */
  loadWidget(widgetId: string): Widget {
    const { mergeWidgetActions } = this;
    const record = this.childWidgets.find(({ WIDGET_ID }) => WIDGET_ID === widgetId);
    const widget = createChild('INDEXED', this, record ?? { WIDGET_ID: widgetId });
    const view = widget.mv as MultiView;
    view.ownerAcceptBBar = mergeWidgetActions;
    // Its buttons appear in the bar of the layout instead, and would otherwise show twice.
    if (mergeWidgetActions) view.mvh?.bottomBar?.hide();
    // The child was created without a height, so it gets the right one here, once it is known
    // whether it has a header.
    fixHeight(widget, this.heightFor(widget));
    return widget;
  }

  /**
   * Returns undefined rather than an empty list without default actions, which the height of a
   * child depends on.
   */
  loadDefaultPositiveButtons(): ButtonSettings[] | undefined {
    return this.createDefaultButton(frameworkText('LBL_OK', 'Ok'), 'portal_pos_btn');
  }

  loadDefaultNegativeButtons(): ButtonSettings[] | undefined {
    return this.createDefaultButton(frameworkText('LBL_CANCEL', 'Cancel'), 'portal_neg_btn');
  }

  /** Returns the entries of the bar for a child with these buttons. */
  mergeBottomBarButtons(ofChild?: ButtonSettings[]): BarItem[] {
    const own = {
      positive: this.loadDefaultPositiveButtons(),
      negative: this.loadDefaultNegativeButtons(),
    };
    // Without merging, the buttons of the child are dropped. With Sell and Keep from the child and
    // the default actions on, the bar reads Ok, Sell, Keep, Cancel.
    return mergeButtons(own, this.mergeWidgetActions ? ofChild : []);
  }

  showBottomBarButtons(items: BarItem[]): void {
    const bar = this.bottomBar as Container;
    // Each call replaces the whole bar, so callers hand over all buttons at once. An empty list
    // clears the bar and hides it.
    bar.removeAll();
    bar.add(items);
    bar.setVisible(items.length > 0);
    bar.doLayout();
  }

  /** Shows the tools of the child in the frame, unless the settings keep them inside. */
  showToolIcon(flags: ToolFlags): void {
    const owner = this.owner as WidgetOwner | undefined;
    owner?.showToolIcon?.(this.mergeWidgetActions === false ? {} : flags);
  }

  getToolsMap(): Record<string, Tool> {
    return (this.owner as WidgetOwner | undefined)?.getToolsMap?.() ?? {};
  }

  /**
   * Undefined as long as no child has been added to the panel.
   */
  getActiveChild(): WidgetPanel | undefined {
    return this.childPanel.items[0] as WidgetPanel | undefined;
  }

  getPanelWidth(): number {
    return this.mymv.owner?.getWidth() ?? 0;
  }

  /**
   * Resizes the layout and the child on show. For a height of 500 with a visible bar of 30, the
   * child gets 500 - 30 - 30 = 440. A child chosen later takes its height from the surrounding
   * widget instead.
   */
  updateHeight(height: number): void {
    this.applyParentHeight = true;
    this.setHeight(height);
    const child = this.getActiveChild();
    if (child) setWidgetHeight(child, height - this.getFrameHeight() - barHeight);
  }

  /**
   * Relies on the order in which the initialization sets the items: the index, then this panel.
   */
  private get childPanel(): ChildPanel {
    return this.items[1] as ChildPanel;
  }

  private entryAt(position: number): Button | undefined {
    return (this.items[0] as Container).items[position] as Button | undefined;
  }

  /** Lets the user keep what they have entered in the child on show. Until they agree, its entry stays pressed. */
  private change(position: number): void {
    // The click has already pressed the new entry, so this puts the mark back on the old one.
    this.entryAt(this.selectedIndex ?? 0)?.toggle(true);
    leave(() => this.choose(position), this.childPanel.element, true);
  }

  /** Builds the child at a position, even if it is on show already. */
  private choose(position: number): void {
    const entry = this.entryAt(position);
    const child = this.childWidgets[position];
    // Covers an empty list, where even position 0 has neither an entry nor a record.
    if (!entry || !child) return;
    this.selectedIndex = position;
    // The entries form a group, so pressing this one releases the one before.
    entry.toggle(true);
    this.childPanel.loadWidgetInPanel(child.WIDGET_ID);
    // Only now all saved views of the child are known.
    const rename = () => entry.setText(childName(child));
    // Has to follow the loading, since before it the active child would be the old one. It listens
    // once, and a rebuilt child gets a listener of its own.
    this.getActiveChild()?.on('viewchange', rename, this, { single: true });
  }

  /**
   * Works out the height for a new child, before its buttons are known. In 400 pixels it gets 370,
   * or 340 if a bar is expected.
   */
  private heightFor({ mv, isContainer }: Widget): number {
    const hasOwnBar = Boolean(
      this.loadDefaultPositiveButtons() ?? this.loadDefaultNegativeButtons(),
    );
    const isMerged = this.mergeWidgetActions && !isContainer;
    // With merging, a child that has no header yet is taken to need the bar, while one with a
    // header is not. Without merging, and for containers, the layout's own buttons decide.
    const hasBar = isMerged ? !mv.mvh : hasOwnBar;
    return this.mymv.getHeight() - barHeight - (hasBar ? barHeight : 0);
  }

  /**
   * The text serves both as the label of the button and as the title of the message that a click
   * opens.
   */
  private createDefaultButton(text: string, cls: string): ButtonSettings[] | undefined {
    if (!this.loadDefaultActions) return undefined;
    const message = `Calling from the container.${this.id}`;
    const handler = () => showDialog({ dialogType: 'MESSAGE', title: text, message });
    return [{ text, cls, handler }];
  }

  /** Lets the columns of a grid share its new width. */
  private refreshGrid(): void {
    // Does nothing for a child without a header or a grid, or before there is a child.
    const header = (this.getActiveChild() as MultiView | undefined)?.mvh;
    const grid = header?.getGridCmp() as Grid | undefined;
    grid?.getView().refresh?.();
  }
}

// Makes the layout available under the name that the metadata of a multi-widget gives.
registerWidgetLayout('INDEXED', IndexedMultiWidget);
publish('vq.widget.IndexedMultiWidget', IndexedMultiWidget);
