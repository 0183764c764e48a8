import { letWindowsTakeBackKey } from '../../lifeCycle/backKey';

/**
 * The browser itself opens and closes the menus. This also closes them when the user does something
 * else.
 */
export function closeMenusBehindUser(): void {
  const openMenus = () => document.querySelectorAll<HTMLDetailsElement>('.menu[open]');

  document.addEventListener('click', ({ target }) => {
    const isLink = (target as Element).closest('a') !== null;
    for (const menu of openMenus()) {
      if (isLink || !menu.contains(target as Node)) menu.open = false;
    }
  });

  const leaveMenu = (): boolean => {
    const [menu] = openMenus();
    if (!menu) return false;
    menu.open = false;
    menu.querySelector('summary')?.focus();
    return true;
  };

  letWindowsTakeBackKey(leaveMenu);
  document.addEventListener('keydown', ({ key }) => {
    if (key === 'Escape') leaveMenu();
  });
}
