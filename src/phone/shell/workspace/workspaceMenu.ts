import { LOGGER } from '#core/log/logger';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { everyTap, onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { isTextPart } from '#kit/document/markup/controls';
import { isRightToLeft } from '#kit/layouts/direction';
import { runMenuEntry } from '#kit/menus/menuEntries';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import './workspaceMenu.css';

export { runMenuEntry };

/** Draws a workspace's menu, which is a bar with drop-downs or an accordion. */
export function showMenu(host: JQuery, markup: string): void {
  host.empty().append(markup);
  bindEntries(host);
  host.find('[data-item-id="OTHER_SERVICES_CUSTOM"]').hide().closest('ul').remove();
  // The code that marks entries with notices finds them below this class.
  host.find('.navbar-header').addClass(workspaceMetadata.getCurrentWorkspaceId() ?? '');
  sortIntoSlots(host, isBar(host) && isRightToLeft());
}

const isBar = (host: JQuery): boolean => host.find('.vq-global-menu').length > 0;

/** If entries have been added since the last call, each still has one listener. */
export function bindEntries(host: JQuery): void {
  host
    .find('a')
    .filter((_, link) => !isTextPart(link))
    .parent()
    .off('click.entry')
    .on('click.entry', onFirstTap(isBar(host) ? tapInBar : tapInAccordion));
  // The kit has already opened the drop-down, so the tap must go no further.
  host.find('.dropdown-toggle').off('click.entry').on('click.entry', everyTap(stop));
}

function tapInBar(this: HTMLElement, event: JQuery.TriggeredEvent): void {
  if (this.classList.contains('dropdown')) return;
  stop(event);
  run(this);
}

function tapInAccordion(this: HTMLElement, event: JQuery.TriggeredEvent): void {
  stop(event);
  // The entries move, so a second tap would run another one.
  dropSecondTap();
  if (this.classList.contains('accordion-children')) {
    toggleBranch(this);
    return;
  }
  $('[data-item-id="floating-container"]').removeClass('floating-container-open');
  run(this);
}

function toggleBranch(branch: HTMLElement): void {
  $(branch).toggleClass('accordion-down accordion-up');
  $(branch).children('.sub-accordion-menu').toggleClass('sub-accordion-menu-show');
  const isOpen = branch.classList.contains('accordion-up');
  $(branch).children('a').attr('aria-expanded', String(isOpen));
}

function run(entry: HTMLElement): void {
  const menuId = $(entry).children('a').attr('data-item-id') ?? '';
  LOGGER.info('menu click: ', menuId);
  runMenuEntry(menuId);
}

function stop(event: JQuery.TriggeredEvent): void {
  event.preventDefault();
  event.stopImmediatePropagation();
}

/** In a bar that is read from right to left, the entries stand in reverse order. */
function sortIntoSlots(host: JQuery, isReversed: boolean): void {
  for (const position of ['left', 'center', 'right']) {
    const entries = host.find(`.display-${position}`).get();
    host.find(`#nav-${position}`).append(...(isReversed ? entries.reverse() : entries));
  }
}
