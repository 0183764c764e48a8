import { publish } from '#core/registries/publish';
import { designOf } from '#kit/designer/savedWorkspace';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import type { Component } from '../../toolkit/base/component';
import type { Row } from '../../toolkit/data/row';
import '../../toolkit/layouts/borderLayout';
import '../../toolkit/layouts/flowLayouts';
import type { Menu } from '../../toolkit/menu/menu';
import { Panel } from '../../toolkit/panel/panel';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import { type CardTool, toolOf } from '../panels/card/widgetCard';
import type {
  ColumnCount,
  EditorSettings,
  LayoutData,
  LayoutEditor,
  StoredWidget,
  StoreWidget,
} from '../storeTypes';
import {
  type Columns,
  cardAfter,
  type Direction,
  leastFilled,
  moveCard,
  percentagesOf,
  storedColumns,
  storedWidgets,
  withCard,
  withColumns,
  withoutCard,
} from './arrangement';
import { type Card, cardHeight, createCard } from './card';
import { leavePicture } from './leavePicture';
import { createMoveMenu } from './moveMenu';
import './splitter.css';

/** The gap above each card and below the last one. */
const gap = 8;

const usualProportion = [33, 33, 34];

const focusTool = ({ element }: Card, tool: CardTool) =>
  element.querySelector<HTMLElement>(`[data-tool="${tool}"]`)?.focus();

/**
 * Arranges the widgets of a workspace in one, two or three columns. The columns count from the right of the
 * screen, so `addLeft` fills the one on the right.
 */
export class Splitter extends Panel implements LayoutEditor {
  declare containerHeight: number;
  declare proportion: number[];
  declare totalColumns: ColumnCount;
  declare tpl: EditorSettings['tpl'];
  /** The arrangement, which the columns on the page follow. */
  declare private cards: Columns<Card>;
  declare private wrappers: Panel[];
  private moveMenu?: Menu;
  /** The card for which the menu is open. */
  private chosen?: Card;

  constructor(settings: EditorSettings) {
    super(settings);
  }

  protected override derive(_settings: object): object {
    return { proportion: usualProportion, totalColumns: 1, layout: 'fit' };
  }

  override initComponent(): void {
    this.cards = [[], [], []];
    this.wrappers = this.getWrappers().map((settings) => new Panel(settings));
    // The keys move through the columns from the left.
    const items = this.wrappers.toReversed();
    this.items = [new Panel({ cls: 'vq-store-columns', layout: 'border', items })];
    super.initComponent();
  }

  override afterRender(): void {
    super.afterRender();
    this.showColumns(this.totalColumns);
  }

  getWrappers(): (PanelSettings & { split?: boolean })[] {
    const column = { cls: 'vq-store-column', layout: 'cards' };
    return [
      { ...column, itemId: 'WRAPPER0', region: 'east', split: true },
      { ...column, itemId: 'WRAPPER1', region: 'center' },
      { ...column, itemId: 'WRAPPER2', region: 'west', split: true },
    ];
  }

  panelCreator({ json }: Row): Card {
    return this.createCard(json as StoreWidget);
  }

  createItems(widgets: StoreWidget[] = []): void {
    for (const widget of widgets) this.addItem(this.createCard(widget), widget);
  }

  /**
   * Adds a card to the column with the fewest cards. Only widgets of a stored workspace, which come before the editor
   * is drawn, have a column of their own.
   */
  addItem(card: Component, { BLOCK_POSITION }: Partial<StoreWidget> = {}): void {
    const stored = !this.rendered && BLOCK_POSITION ? storedColumns[BLOCK_POSITION] : undefined;
    this.addToColumn(card, stored ?? leastFilled(this.cards, this.totalColumns));
  }

  addLeft(card: Component): void {
    this.addToColumn(card, 0);
  }

  addCenter(card: Component): void {
    this.addToColumn(card, 1);
  }

  addRight(card: Component): void {
    this.addToColumn(card, 2);
  }

  convertTo1column(): void {
    this.showColumns(1);
  }

  convertTo2column(): void {
    this.showColumns(2);
  }

  convertTo3column(): void {
    this.showColumns(3);
  }

  /** Gives the columns the widths with which the editor was created. The middle one takes the rest. */
  resetWidth(): void {
    const { proportion, totalColumns, wrappers } = this;
    const width = Number(this.width) || this.getWidth();
    const shares = proportion.length < totalColumns ? usualProportion : proportion;
    wrappers.forEach((column, index) => {
      const share = shares[2 - index] ?? 0;
      column.minWidth = width / 5;
      column.setSize(index === 1 ? undefined : (share > 1 ? share / 100 : share) * width);
    });
  }

  resetHeight(): void {
    const heights = this.wrappers.map((column) => this.getTotalCalculatedHeight(column));
    this.setHeight(Math.max(this.containerHeight, ...heights));
  }

  /** Also counts the pictures of cards that are fading. */
  getTotalCalculatedHeight({ rendered, contentElement, items }: Panel): number {
    const count = rendered ? contentElement.childElementCount : items.length;
    return count * (cardHeight + gap) + gap;
  }

  onClick(view: Component, _index: number, _entry: Element | null, event: MouseEvent): void {
    const card = view.owner as Card;
    const tool = toolOf(event);
    if (tool === 'quorvelMove') this.openMoveMenu(card, event);
    else if (tool === 'quorvelRemove') this.removeCard(card);
  }

  getLayoutData(): LayoutData {
    return {
      PROPORTION: this.getPercentage(),
      CHILD_WIDGETS: this.getItemInfo(),
      LAYOUT_CATAGORY: this.getLayoutCategory(),
    };
  }

  getPercentage(): string | number {
    const widthOf = ({ element }: Component) => element.getBoundingClientRect().width;
    const shown = this.wrappers.filter(({ hidden }) => !hidden).toReversed();
    return percentagesOf(shown.map(widthOf), widthOf(this));
  }

  getItemInfo(): LayoutData['CHILD_WIDGETS'] {
    const ids = this.cards.map((cards) => cards.map(({ itemId }) => itemId)) as Columns<string>;
    return storedWidgets(ids, this.totalColumns);
  }

  /** Returns the widgets of one column in the format of the server. */
  getWrapperItems(column: Panel): StoredWidget[] {
    const cards = this.cards[this.wrappers.indexOf(column)] ?? [];
    return storedWidgets([[], cards.map(({ itemId }) => String(itemId)), []], 1).CENTER;
  }

  getLayoutCategory(): string {
    return designOf(this.totalColumns) ?? '';
  }

  /** Does nothing, since the template is for the cards. */
  protected override writeContent(): void {}

  private createCard(widget: StoreWidget): Card {
    return createCard(widget, this.tpl, (...given) => this.onClick(...given));
  }

  private addToColumn(given: Component, column: number): void {
    const card = given as Card;
    // The panel around a card moves with it from column to column.
    new Panel({ itemId: `${card.itemId}_WGT`, items: [card] });
    this.arrange(withCard(this.cards, card, column));
  }

  private showColumns(count: ColumnCount): void {
    const [right, , left] = this.wrappers;
    this.totalColumns = count;
    this.resetWidth();
    right?.setVisible(count === 3);
    left?.setVisible(count > 1);
    this.arrange(withColumns(this.cards, count));
  }

  private arrange(cards: Columns<Card>): void {
    this.cards = cards;
    this.wrappers.forEach((column, index) => {
      cards[index]?.forEach(({ owner: holder }, position) => {
        if (!holder || column.items[position] === holder) return;
        holder.owner?.remove(holder, false);
        column.insert(position, holder);
      });
    });
    this.doLayout();
    this.resetHeight();
  }

  private openMoveMenu(card: Card, { detail, target, pageX, pageY }: MouseEvent): void {
    this.chosen = card;
    this.moveMenu ??= this.createMoveMenu();
    // A click by a key has no coordinates.
    this.moveMenu.showAt(detail ? { left: pageX, top: pageY } : (target as Element));
  }

  private createMoveMenu(): Menu {
    const menu = createMoveMenu((direction) => this.moveChosen(direction));
    this.own(() => menu.destroy());
    return menu;
  }

  private moveChosen(direction: Direction): void {
    const { chosen: card } = this;
    const cards = card && moveCard(this.cards, card, direction, this.totalColumns);
    if (!cards || cards === this.cards) return;
    this.leavePicture(card);
    this.arrange(cards);
    focusTool(card, 'quorvelMove');
  }

  private removeCard(card: Card): void {
    const next = cardAfter(this.cards, card);
    this.leavePicture(card);
    card.owner?.destroy();
    this.arrange(withoutCard(this.cards, card));
    if (next) focusTool(next, 'quorvelRemove');
    dropSecondTap();
    this.fireEvent('removewgt', Math.trunc(Number(card.widgetIndx)));
  }

  private leavePicture({ owner: holder }: Card): void {
    if (holder) leavePicture(holder.element, () => this.resetHeight());
  }
}

publish('varnel.appstore.Splitter', Splitter);
