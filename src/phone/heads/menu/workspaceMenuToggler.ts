import { $ } from '#kit/document/jquery';
import { hasMenu } from '#kit/menus/menuTrees';

const toggler = '[data-item-id="vq-menu__ws-ws-menu-toggler"]';

/** Slides the workspace's own menu in or out. What stands below it moves along. */
function toggleMenu(): void {
  const menuBar = $('[data-item-id="vq-menuBar"]');
  menuBar.toggleClass('vq-mobile-ws-menu-display', menuBar.is(':hidden')).slideToggle('slow');
}

export function bindMenuToggler(head: JQuery): void {
  head.on('click', toggler, (event) => {
    event.stopPropagation();
    toggleMenu();
  });
}

/** A workspace without a menu needs no toggler. */
export function showMenuToggler(workspaceId: string | null): void {
  $(toggler).toggleClass('hidden', !hasMenu(workspaceId));
}
