import type { Owner } from '#core/components/lifetime';
import { listen } from '#kit/document/listen';
import { placeInnerMenu } from '#kit/responsive/dropDowns';

/** In a list's menu of columns, an entry may have a menu of its own, which opens under the pointer. */
export function placeInnerMenus(owner: Owner, list: HTMLElement, menu: 'filter' | 'sort'): void {
  const entries = `[data-icn-action="${menu}"] .dropdown-submenu`;
  listen(owner, list, 'mouseenter', entries, ({ currentTarget: entry }) => {
    const inner: HTMLElement | null = entry.querySelector('.dropdown-menu');
    if (inner) placeInnerMenu(entry, inner);
  });
}
