import type { Owner } from '#core/components/lifetime';
import { isArray } from '#core/values/kinds';
import { type Component, create } from '../base/component';
import type { GivenMenu, MenuLike } from './menuTypes';

const held = new WeakSet<MenuLike>();

/** Makes the menu that a component opens. It is destroyed with the first component that has it. */
export function ownMenu(holder: Owner, given: GivenMenu): MenuLike | undefined {
  const menu = create(isArray(given) ? { items: given } : given, 'menu') as MenuLike | undefined;
  if (menu && !held.has(menu)) {
    held.add(menu);
    holder.own(() => menu.destroy());
  }
  return menu;
}

/** Tells screen readers that the component has a menu, and whether that is open. */
export function announceMenu(holder: Component, menu: MenuLike): void {
  const { element } = holder;
  const showState = (isOpen: boolean) => {
    element.ariaExpanded = String(isOpen);
  };
  element.ariaHasPopup = 'menu';
  showState(false);
  holder.listen(menu, 'show', () => showState(true));
  holder.listen(menu, 'hide', () => showState(false));
}
