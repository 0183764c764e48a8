import type { Placement } from '@floating-ui/dom';
import { Lifetime } from '#core/components/lifetime';
import { isString } from '#core/values/kinds';
import { float } from '#kit/document/elements/floating';
import type { Point } from '#kit/document/gestures/followPointer';
import { elementNamed } from '#kit/document/markup/controls';
import { placeBeside } from '#kit/responsive/placing';
import { type Component, registerType } from '../base/component';
import { Container } from '../base/container';
import { isMirrored } from '../base/isMirrored';
import { moveFocus, sideStep } from '../keys/moveFocus';
import { closeWhenLeft } from './closeOutside';
import { MenuItem } from './menuItem';
import type { MenuLike, MenuSettings } from './menuTypes';
import './menu.css';

/**
 * By the pairs of `showAt`: a corner of the menu, and the corner of its anchor on which it lies. Left is the start.
 */
const placements: Record<string, Placement> = {
  'tl-bl': 'bottom-start',
  'tr-br': 'bottom-end',
  'bl-tl': 'top-start',
  'br-tr': 'top-end',
  'tl-tr': 'right-start',
  'tr-tl': 'left-start',
};

const mirrored: Record<string, Placement> = { 'tl-tr': 'left-start', 'tr-tl': 'right-start' };

/** In milliseconds. The pointer may cross other entries on its way into a sub-menu. */
const pointingDelay = 150;

/** The entries themselves aren't tab stops, since the arrows reach them. */
const tabStops =
  ':is(a, button, input, select, textarea, [contenteditable], [tabindex]):not(.vq-menu-item)';

const shown = new Set<Menu>();

export function hideMenus(): void {
  for (const menu of [...shown]) menu.hide();
}

export class Menu extends Container implements MenuLike {
  keys?: boolean;
  once?: boolean;
  parentItem?: MenuItem;
  private target?: Element | Point;
  declare private anchors: string;
  private opening?: Lifetime;
  private opener?: HTMLElement;
  private stopPointing?: () => void;

  constructor(settings?: MenuSettings) {
    super(settings);
  }

  protected override derive(_settings: object): object {
    return { hidden: true, childType: 'menuitem' };
  }

  get outermost(): Menu {
    return this.parentItem?.ownerMenu?.outermost ?? this;
  }

  showAt(target: Element | string | Point, anchors = 'tl-bl?'): void {
    if (this.isDestroyed) return;
    this.target = isString(target) ? (elementNamed(target) ?? undefined) : target;
    this.anchors = anchors.replace('?', '');
    if (this.hidden) this.show();
    else this.settle();
  }

  override show(): void {
    this.render(document.body);
    super.show();
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    const { element, keys } = this;
    element.classList.add('vq-menu');
    element.role = keys === false ? 'dialog' : 'menu';
    element.dataset.menu = '';
    element.tabIndex = -1;
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.element, 'keydown', (event) => this.onKeyDown(event));
    // The pointer has reached this menu, so the entries that it crossed on its way don't count.
    this.listen(this.element, 'pointerenter', () => this.parentItem?.ownerMenu?.stopPointing?.());
  }

  override onShow(): void {
    const { element, target, parentItem, keys } = this;
    const anchor = target instanceof Element ? target : undefined;
    this.opener = document.activeElement as HTMLElement;
    this.opening = new Lifetime();
    this.opening.own(float(element, anchor));
    const [close, settle] = [() => this.hide(), () => this.settle()];
    this.opening.own(closeWhenLeft({ element, anchor, close, settle }));
    shown.add(this);
    this.doLayout();
    // The menu is moved beside its target only later, and until then the focus must not make the browser scroll to
    // it.
    Object.assign(element.style, { left: `${scrollX}px`, top: `${scrollY}px` });
    this.settle();
    // The entry of a sub-menu moves the focus itself, since pointing at it leaves the focus in the outer menu.
    if (parentItem) return;
    if (keys === false || this.opener.matches(':focus-visible')) this.focus();
    else element.focus();
  }

  /** The content of a menu, such as a form, may only come after its opening. */
  override onResize(): void {
    if (this.opening) this.settle();
  }

  /** The element is on the page only while the menu is open. */
  override onHide(): void {
    if (this.opening && this.once) this.later(0, () => this.destroy());
    this.takeAway();
  }

  override beforeDestroy(): void {
    this.takeAway();
  }

  /** Gives the focus to the first entry or, if there is none, to the other content. */
  override focus(): void {
    const isSeen = ({ hidden }: Component) => !hidden;
    const first = this.entries.find(isSeen) ?? this.items.find(isSeen);
    if (first) first.focus();
    else this.element?.focus();
  }

  leaveFocus(): void {
    if (!this.element?.contains(document.activeElement)) return;
    // A menu also closes when its opener is scrolled out of sight.
    this.opener?.focus({ preventScroll: true });
    // Safari gives a pressed button no focus, so there is none to go back to. A field tells its text as it is left.
    const { activeElement } = document;
    if (this.element.contains(activeElement)) (activeElement as HTMLElement).blur();
  }

  /** Opens the sub-menu of the entry under the pointer in place of another one. */
  pointAt(item: MenuItem): void {
    this.stopPointing?.();
    this.stopPointing = this.later(pointingDelay, () => {
      for (const other of this.entries) if (other !== item) other.menu?.hide();
      item.openMenu();
    });
  }

  private get entries(): MenuItem[] {
    return this.items.filter((item: Component) => item instanceof MenuItem);
  }

  private takeAway(): void {
    for (const { menu } of this.entries) menu?.hide();
    this.stopPointing?.();
    this.parentItem?.ownerMenu?.stopPointing?.();
    this.leaveFocus();
    this.opening?.end();
    this.opening = undefined;
    shown.delete(this);
    this.element?.remove();
  }

  private settle(): void {
    const { element, target, anchors } = this;
    if (!target) return;
    const placement =
      (isMirrored(element) && mirrored[anchors]) || placements[anchors] || 'bottom-start';
    placeBeside(target, element, placement, 0, true);
  }

  private onKeyDown(event: KeyboardEvent): void {
    // The menu stands at the end of the page, but Tab should lead to what follows its opener.
    if (event.key === 'Tab' && !this.hasNextStop(event)) this.outermost.hide();
    const { entries, element, parentItem } = this;
    const item = entries.find((entry) => entry.element === event.target);
    // A field in the menu handles its keys itself.
    if (this.keys === false || !(item || event.target === element)) return;
    const elements = entries.map((entry) => entry.element);
    if (moveFocus(event, elements, { wraps: true })) return;
    const step = sideStep(event);
    if (step > 0 && item?.menu) item.openMenu(true);
    else if (step < 0 && parentItem) this.hide();
    if (step) event.stopPropagation();
  }

  private hasNextStop({ target, shiftKey }: KeyboardEvent): boolean {
    const { DOCUMENT_POSITION_PRECEDING, DOCUMENT_POSITION_FOLLOWING } = Node;
    const side = shiftKey ? DOCUMENT_POSITION_PRECEDING : DOCUMENT_POSITION_FOLLOWING;
    return [...this.element.querySelectorAll<HTMLElement>(tabStops)].some(
      (stop) =>
        stop.tabIndex >= 0 &&
        stop.checkVisibility() &&
        (target as Node).compareDocumentPosition(stop) & side,
    );
  }
}

registerType('menu', Menu);
