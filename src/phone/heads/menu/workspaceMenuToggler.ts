import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { hasMenu } from '#kit/menus/menuTrees';
import { isAccordion } from '../../shell/workspace/menuKind';

const toggler = '[data-item-id="vq-menu__ws-ws-menu-toggler"]';

/** Slides the workspace's own menu in or out, together with all that is below it. */
function toggleMenu(): void {
  const menuBar = $('[data-item-id="vq-menuBar"]');
  menuBar.toggleClass('vq-mobile-ws-menu-display', menuBar.is(':hidden')).slideToggle('slow');
}

export function bindMenuToggler(header: JQuery): void {
  listen(pageOwner, header, 'click', toggler, (event) => {
    event.stopPropagation();
    toggleMenu();
  });
}

/** Shows the toggler for a workspace whose menu is a bar. */
export function showMenuToggler(workspaceId: string | null): void {
  $(toggler).toggleClass('hidden', isAccordion() || !hasMenu(workspaceId));
}
