import { isArray } from '#core/values/kinds';
import { type Component, create } from '../base/component';
import type { MenuItemSettings, MenuLike, MenuSettings } from './menuTypes';

/** A menu, its settings or only its entries. */
export type GivenMenu = MenuLike | MenuSettings | MenuItemSettings[];

/** Makes the menu that a component opens. It ends with that component. */
export function ownMenu(holder: Component, given: GivenMenu): MenuLike | undefined {
  const menu = create(isArray(given) ? { items: given } : given, 'menu') as MenuLike | undefined;
  holder.own(() => menu?.destroy());
  return menu;
}
