import { isNumber } from '#core/values/kinds';
import type { Component } from '../base/component';
import type { Container } from '../base/container';
import { sizeText } from '../base/sizes';
import {
  barLimits,
  barWidth,
  type SplitSettings,
  sharesOf,
  widthsAfterDrag,
  widthsAround,
} from '../portal/splitRules';
import { SplitBar } from '../splitting/splitBar';
import { Layout, registerLayout } from './layout';
import './rcolumnLayout.css';

type Column = Component & SplitSettings;

/**
 * Columns side by side, with bars by which the user resizes them. The user's choice is stored as shares of the width,
 * so it also holds when the container is resized.
 */
export class RColumnLayout extends Layout {
  /** False if the user can't resize the columns. */
  declare split: boolean;
  /** The gap between columns, in pixels. A bar needs one, and stands at its start. */
  margin?: number;
  /** With false, each column is as high as its content. */
  fitHeight?: boolean;
  /** So many pixels stay free at the end. */
  scrollOffset?: number;
  declare private bars: Map<Column, SplitBar>;

  constructor(settings?: object) {
    super({ split: true, ...settings });
  }

  override setContainer(container: Container): void {
    super.setContainer(container);
    this.bars = new Map();
    container.own(() => this.endBars(() => true));
  }

  protected override arrange(): void {
    const { items, contentElement } = this.container;
    const { fitHeight = true, scrollOffset } = this;
    contentElement.classList.toggle('vq-own-heights', !fitHeight);
    if (scrollOffset) contentElement.style.paddingInlineEnd = `${scrollOffset}px`;
    const last = items.at(-1);
    const lastShare = items.findLast(({ columnWidth }) => columnWidth);
    this.endBars((column) => column === last || !items.includes(column));
    // A width that code has given a column since the last pass replaces its share.
    if (this.bars.size && items.some(({ width }) => isNumber(width))) this.keepWidths();
    const gapAfter = (column: Column) => `${column === last ? 0 : this.gap}px`;
    const fixed = items
      .filter(({ columnWidth }) => !columnWidth)
      .flatMap((column) => [sizeText(column.width) || '0px', gapAfter(column)]);
    const rest = ['100%', ...fixed].join(' - ');
    this.describe((column) => {
      const { columnWidth } = column;
      const properties = { '--flex': 'none', '--gap': this.split ? '0px' : gapAfter(column) };
      if (!columnWidth) return properties;
      const width = `calc((${rest}) * ${columnWidth} - ${gapAfter(column)})`;
      return { ...properties, '--flex': column === lastShare ? '1 1 0' : `0 0 ${width}` };
    });
    if (!this.split) return;
    for (const column of items) if (column !== last) this.placeBar(column);
  }

  /** Each bar stands after its column. */
  protected override nodeAfter(position: number, into: HTMLElement): ChildNode | null {
    const node = super.nodeAfter(position, into);
    return [...this.bars.values()].some(({ element }) => element === node)
      ? (node?.nextSibling ?? null)
      : node;
  }

  private get gap(): number {
    return this.margin || (this.split ? barWidth : 0);
  }

  private get widths(): number[] {
    return this.container.items.map((column) => column.getWidth());
  }

  private placeBar(column: Column): void {
    const bar = this.bars.get(column) ?? this.createBar(column);
    if (column.element.nextSibling !== bar.element) column.element.after(bar.element);
  }

  private createBar(column: Column): SplitBar {
    const { container } = this;
    const index = () => container.items.indexOf(column);
    const bar = new SplitBar({ target: column, edge: 'end' });
    bar.element.style.marginInlineEnd = `${this.gap - barWidth}px`;
    bar.on('start', () => {
      const columns = (container.items as Column[]).map((item) => {
        const { resizeWidth, containsAppWidget } = item;
        return { width: item.getWidth(), resizeWidth, containsAppWidget };
      });
      [bar.minSize, bar.maxSize] = barLimits(columns, index());
    });
    bar.on('end', (_: SplitBar, width: number) => {
      this.share(widthsAfterDrag(this.widths, index(), width));
      container.doLayout();
    });
    this.bars.set(column, bar);
    return bar;
  }

  private keepWidths(): void {
    const { widths } = this;
    // A hidden container has no widths to share.
    if (!widths.some(Boolean)) return;
    const given = this.container.items.map(({ width }) => Number(width) || undefined);
    this.share(widthsAround(widths, given));
  }

  private share(widths: number[]): void {
    const shares = sharesOf(widths, this.gap);
    this.container.items.forEach((column, index) => {
      column.columnWidth = shares[index];
      column.width = undefined;
      column.element.style.width = '';
    });
  }

  private endBars(isOver: (column: Column) => boolean): void {
    for (const [column, bar] of this.bars) {
      if (!isOver(column)) continue;
      bar.destroy();
      this.bars.delete(column);
    }
  }
}

registerLayout('rcolumn', RColumnLayout);
