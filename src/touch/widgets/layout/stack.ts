import { Component, elementsOf } from '#core/components/component';
import { runSafely } from '#core/log/runSafely';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { element } from '#kit/document/element';
import { endWith } from '#kit/document/elements/endWith';
import { $ } from '#kit/document/jquery';
import { type Arrangement, arrangementOf, columnOf } from '#kit/layouts/blockColumns';
import { showSlides } from '#kit/responsive/slides';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Portal, PortalConfig } from '#workspace/contract/containers';
import type { Placement } from '#workspace/managers/appLoader';
import './stack.css';

/** Arranges the widgets of a layout: one below the other, in columns, or in a carousel. */
export class Stack extends Component implements Portal {
  declare parent: PortalConfig['parent'];
  /** The element that receives the widgets. A caller that shows a single widget may replace it. */
  declare container: HTMLElement;
  declare private element: HTMLElement;
  declare private columns: HTMLElement[];
  declare private arrangement: Arrangement;

  override initialize({ proportion }: PortalConfig): void {
    const { layoutId, workspaceID, layoutType } = this.parent;
    const layout = workspaceMetadata.getUpdatedLayoutDef(layoutId, workspaceID);
    this.arrangement = arrangementOf(layoutType, layout?.LAYOUT_PROPORTION ?? proportion, layout);
    this.initializeContainer();
    this.addItem(this.container);
    endWith(this, this.container);
  }

  initializeContainer(): void {
    const { widths, carousel } = this.arrangement;
    this.columns = widths.map((width, index) => this.createColumn(width, index));
    const className = widths.length > 0 && !carousel ? 'layout-columns' : 'layout-stack';
    this.element = element('div', { id: 'stack-container', class: className }, ...this.columns);
    this.container = this.element;
  }

  private createColumn(width: number, index: number): HTMLElement {
    const isCarousel = this.arrangement.carousel === 'widgets';
    const column = element('div', {
      id: `${this.parent.layoutId}_COLUMN_${isCarousel ? 'CAROUSEL' : index + 1}`,
      class: isCarousel && 'CAROUSEL',
    });
    setWidth(column, width);
    return column;
  }

  addApps(placements: Placement[]): void {
    this.cleanPortal();
    const isInColumns = this.isLayoutResponsive(placements);
    for (const { PORTLET, BLOCK_POSITION } of placements) {
      const column = this.columns[columnOf(BLOCK_POSITION, this.arrangement.widths.length)];
      const target = (isInColumns && column) || this.container;
      // A widget may come after its column has been dropped as an empty one.
      if (target !== this.container && !target.parentElement) this.element.append(target);
      target.append(...elementsOf(PORTLET.getItem(0) ?? []));
    }
    if (isInColumns) {
      this.validateColumns();
      this.startCarousel();
    }
    // A view may measure its element, so all frames are on the page before the first view starts.
    for (const { PORTLET, scope } of placements) runSafely(() => PORTLET.initiateWidget(scope));
  }

  /** Scripts may replace this step, which runs before the widgets are added. */
  cleanPortal(): void {}

  isLayoutResponsive(_placements: Placement[]): boolean {
    return this.columns.length > 0 && this.container === this.element;
  }

  /** Shares the width of empty columns among the others. */
  validateColumns(): void {
    const filled = this.columns.filter((column) => column.hasChildNodes());
    if (filled.length === this.columns.length || this.arrangement.carousel === 'widgets') return;
    $(this.columns.filter((column) => !filled.includes(column))).remove();
    for (const column of filled) setWidth(column, 100 / filled.length);
  }

  private startCarousel(): void {
    const { carousel } = this.arrangement;
    if (carousel === 'widgets') showSlides(this.columns[0] as HTMLElement);
    else if (carousel) {
      this.element.classList.add('COLUMN-CAROUSEL');
      showSlides(this.element);
    }
  }
}

/** On a narrow screen the columns stand one below the other. */
const setWidth = (column: HTMLElement, width: number): void =>
  column.style.setProperty('--column-width', `${width}%`);

VLCR.registerCmp({ COMP_TYPE: 'PORTAL', LAYOUT: 'STACK' }, Stack);
publish('vq.lib.stack', Stack);
