/*
 * Shows links and icons in a strip and places them again when items come, go or hide, when the
 * owner is resized and, with zoom, when the pointer moves. Each of these changes ends in arrange,
 * which writes the positions computed by dockPositions into the styles of the visible items. The
 * held list is the shared state: its order is the order on the page, and hidden items stay in it.
 * The kind must be set before construct runs.
 */
import { runSafely } from '#core/log/runSafely';
import { needs } from '#core/needs';
import { id } from '#core/values/ids';
import { elementWithId } from '#kit/document/markup/controls';
import type { AppDockItem } from '#workspace/dock/dockModel';
import type { Component } from '../toolkit/base/component';
import { Emitter, type EmitterSettings } from '../toolkit/base/emitter';
import { dockedIcon } from './dockedIcon';
import { createIcon, createLink, type DockIcon, type DockKind, type DockLink } from './dockItems';
import {
  type DockSizes,
  fittingSizes,
  type ItemPosition,
  labelReach,
  positionsAtRest,
  positionsUnder,
  stripPosition,
} from './dockPositions';
import { followDockModel } from './followDockModel';
import './dock.css';

export interface DockSettings extends Partial<DockSizes>, EmitterSettings {
  /** The id of the host element on the page. */
  renderTo: string;
  /** The dock is as wide as this component, minus a margin. */
  owner?: Component;
  vAlign?: string;
  /** With any other value than "top" or "bottom", the label of an icon comes first. */
  vOrient?: string;
  /**
   * Only true itself counts. Otherwise an icon's label stays empty, and neither icons nor links
   * get a tip.
   */
  showTitle?: boolean;
  items?: DockLink[];
}

interface Item {
  element: HTMLElement;
  icon?: DockIcon;
  /** True if the icon stands for a closed widget, or for the landing page. */
  isDocked?: boolean;
}

const defaults = {
  itemWidth: 40,
  catalogWidth: 0,
  curveHeight: 60,
  threshHold: 8,
  defaultPadding: 32,
  vicinity: 100,
  zoom: false,
  hAlign: 'center',
  vAlign: 'top',
  vOrient: 'top',
  showTitle: true,
  padding: 0,
};

/** Scripts may write these as texts. */
const sizeNames = [
  'itemWidth',
  'catalogWidth',
  'curveHeight',
  'threshHold',
  'defaultPadding',
  'vicinity',
] as const;

/** The links of a new dock are so much higher until the next layout. */
const firstLift = 15;

/** A strip of icons on a shallow arch. It fires "change" (element, position) when an icon is pressed. */
export class Dock extends Emitter implements DockSizes {
  declare kind: DockKind;
  declare renderTo: string;
  owner?: Component;
  declare itemWidth: number;
  declare catalogWidth: number;
  declare curveHeight: number;
  declare threshHold: number;
  declare defaultPadding: number;
  declare vicinity: number;
  declare zoom: boolean;
  declare hAlign: string;
  declare padding: number;
  rowHeight?: number;
  declare vAlign: string;
  declare vOrient: string;
  declare showTitle: boolean;
  declare el: HTMLElement;
  declare containerEl: HTMLElement;
  declare private held: Item[];

  constructor(settings: DockSettings) {
    super(settings);
  }

  override construct(settings: DockSettings): void {
    const { items = [], ...others } = settings;
    // Later spreads win: a curveHeight of 44 from the kind replaces the default 60, and one in the
    // settings replaces both.
    super.construct({ ...defaults, ...this.kind.sizes, ...others });
    // With the text "40", itemWidth plus a gap of 32 would give "4032" instead of 72.
    for (const name of sizeNames) this[name] = Number(this[name]);
    this.hAlign = this.hAlign.toLowerCase();
    this.vAlign = this.vAlign.toLowerCase();
    this.el = elementWithId(this.renderTo) as HTMLElement;
    this.containerEl = document.createElement('div');
    this.el.append(this.containerEl);
    // The number after the last hyphen is the link's index, which press reads back from the id.
    const prefix = this.el.id || id();
    this.held = items.map((link, index) => ({
      element: createLink(this, link, `${prefix}-${index}`),
    }));
    this.containerEl.append(...this.held.map(({ element }) => element));
    this.doLayout();
    // The layout has to come first, since this reads the top that it has written: 20px becomes
    // 5px.
    for (const { element } of this.held) {
      element.style.top = `${Number.parseInt(element.style.top, 10) - firstLift}px`;
    }
    this.listen(this.containerEl, 'click', (event) => this.press(event));
    if (this.owner) this.listen(this.owner, 'resize', () => this.doLayout());
    // The whole body is watched, so the items shrink again once the pointer has left the dock.
    if (this.zoom) this.listen(document.body, 'pointermove', (event) => this.magnify(event));
    if (this.kind.holdsWidgets) followDockModel(this);
  }

  /**
   * Writes the dock and a show method into the given icon object. Whether the id is already
   * present isn't checked here; widgetDocked does so first.
   */
  add(icon: DockIcon, isDocked = false): void {
    const element = createIcon(this, icon);
    this.held.push({ element, icon, isDocked });
    this.containerEl.append(element);
    Object.assign(icon, { catalog: this, show: element.show });
    if (icon.myTabIndex === 0) this.markActive(icon.itemId);
    this.doLayout();
  }

  show(itemId: string): void {
    this.setVisible(itemId, true);
  }

  /**
   * A hidden item stays in held but gets no position, so the others close up. An unknown id
   * changes no item.
   */
  setVisible(itemId: string, isVisible: boolean): void {
    const item = this.find(itemId);
    if (item) item.element.hidden = !isVisible;
    this.doLayout();
  }

  /** Marks the icon of the workspace that is open. */
  markActive(itemId: string): void {
    // Other items lose the mark, so an unknown id leaves none. Links have no icon and never match.
    for (const { element, icon } of this.held) {
      const isActive = icon?.itemId === itemId;
      element.classList.toggle('activeWS', isActive);
      element.ariaCurrent = isActive ? 'true' : null;
    }
  }

  setAlign({ hAlign = this.hAlign, vAlign = this.vAlign }: Partial<DockSettings>): void {
    this.hAlign = hAlign.toLowerCase();
    this.vAlign = vAlign.toLowerCase();
    this.doLayout();
  }

  doLayout(): void {
    if (this.owner) this.catalogWidth = this.owner.getWidth() - this.kind.ownerMargin;
    const side = this.vAlign === 'bottom' ? 'bottom' : 'top';
    // The host is the page's element, so just these two classes are exchanged. The strip's
    // className below is replaced as a whole.
    this.el.classList.remove('menu-wrap-top', 'menu-wrap-bottom');
    this.el.classList.add(`menu-wrap-${side}`);
    const { stripClass = '' } = this.kind;
    this.containerEl.className = `ux-fisheye-menu-container ${stripClass} menu-align-${side}`;
    for (const { element } of this.held) {
      element.classList.remove('menu-align-top', 'menu-align-bottom');
      element.classList.add(`menu-align-${side}`);
      element.classList.toggle('item-show', !element.hidden);
    }
    const { length } = this.shown;
    // With ten items of 40 pixels, a width of 300 and no padding, the share is 300 / 400, so each
    // gets 30. The dock itself keeps itemWidth 40, so the items regain their width when there is
    // room.
    const sizes = fittingSizes(length, this);
    this.containerEl.style.setProperty('--reach', `${labelReach(length, sizes)}px`);
    this.arrange(positionsAtRest(length, sizes), sizes);
  }

  /** Scripts place the strip and its icons in two steps, which are one here. */
  setPosContainer(): void {
    this.doLayout();
  }

  setPosMenuItems(): void {
    this.doLayout();
  }

  widgetDocked(entry: AppDockItem): void {
    const icon = dockedIcon(entry);
    if (this.find(icon.itemId)) this.show(icon.itemId);
    else this.add(icon, true);
  }

  widgetUnDocked(itemId: string): void {
    const item = this.find(itemId);
    if (!item) return;
    const { element } = item;
    // The focus moves before the element goes, since a removed element would drop it to the body.
    // Without a neighbour that happens, and reopenWidget then focuses the workspace's container.
    const neighbour = element.nextElementSibling ?? element.previousElementSibling;
    if (element === document.activeElement) (neighbour as HTMLElement | null)?.focus();
    this.release(item);
    this.doLayout();
  }

  /** Removes the icons of widgets. Those of workspaces stay when the layout changes. */
  clearDock(): void {
    for (const item of [...this.held]) if (item.isDocked) this.release(item);
    this.doLayout();
  }

  protected override end(): void {
    super.end();
    needs.removeElement(this.containerEl);
    this.el.classList.remove('menu-wrap-top', 'menu-wrap-bottom');
  }

  private get shown(): Item[] {
    return this.held.filter(({ element }) => !element.hidden);
  }

  private find(itemId: string): Item | undefined {
    return this.held.find(({ icon }) => icon?.itemId === itemId);
  }

  private release(item: Item): void {
    // A new array is made, so a loop over the former one isn't disturbed. Callers run the layout
    // afterwards.
    this.held = this.held.filter((other) => other !== item);
    needs.removeElement(item.element);
  }

  private arrange(positions: ItemPosition[], sizes: DockSizes): void {
    const strip = stripPosition(positions, sizes);
    Object.assign(this.containerEl.style, {
      insetInlineStart: `${strip.start}px`,
      width: `${strip.width}px`,
      height: `${this.kind.stripHeight ?? this.curveHeight}px`,
    });
    // Positions are matched by index, so they must have been computed for the same number of
    // visible items.
    for (const [index, { element }] of this.shown.entries()) {
      const { start, top, width } = positions[index] as ItemPosition;
      Object.assign(element.style, {
        insetInlineStart: `${start}px`,
        top: `${top}px`,
        width: `${width}px`,
      });
    }
  }

  /** Enlarges the items near the pointer. */
  private magnify({ clientX, clientY }: PointerEvent): void {
    // The pointer is measured from the side where reading starts. With edges at 100 and 980, a
    // clientX of 300 gives 200, or 680 from right to left. Above the middle, top is negative.
    const { left, right, top, width, height } = this.el.getBoundingClientRect();
    const isMirrored = getComputedStyle(this.el).direction === 'rtl';
    const pointer = {
      start: isMirrored ? right - clientX : clientX - left,
      top: clientY - top - height / 2,
    };
    const { length } = this.shown;
    const sizes = fittingSizes(length, this);
    this.arrange(positionsUnder(pointer, width, length, sizes), sizes);
  }

  private press(event: MouseEvent): void {
    const item = this.held.find(({ element }) => element.contains(event.target as Node));
    if (!item) return;
    // Both are kept for the event, since the handler may remove the item, as reopening a widget
    // does.
    const { element, icon } = item;
    // A link without a web address has "#", which would otherwise open this page in the link's
    // target.
    if (element instanceof HTMLAnchorElement && element.href.endsWith('#')) event.preventDefault();
    // The icon of the designer has no workspace.
    if (icon?.myTabIndex !== undefined) this.markActive(icon.itemId);
    runSafely(() => icon?.handler?.());
    const position = Number.parseInt(element.id.slice(element.id.lastIndexOf('-') + 1), 10);
    this.fireEvent('change', element, position);
  }
}
