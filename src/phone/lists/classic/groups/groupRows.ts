/*
 * Builds the heading lines of grouped rows, and opens and closes groups by hiding table rows.
 * Whether a group is open is kept in the markup alone, in a data attribute of the heading's link,
 * which both the toggling and the reading use. After a drawing, prepareGroups has to run first,
 * because the selectors for outer and inner groups look for the attribute that it sets on the
 * rows.
 */
import { VWEC } from '#core/registries/widgetEvents';
import { $ } from '#kit/document/jquery';
import { replaceRows } from '#kit/leaving/replaceRows';
import type { DrawnGroup } from '#kit/lists/keepGroups';
import type { ListSettings } from '#kit/lists/listSettings';
import type { ListGroup } from './listGroup';
import '../../shared/listGroups.css';

/**
 * showState replaces the whole class attribute with one of these, so both have to contain
 * flaticon-listGroup, by which it finds the icon the next time.
 */
const closedIcon = 'vq-app__tools flaticon-expand flaticon-listGroup group-collapsed';
const openIcon = 'vq-app__tools flaticon-collapse flaticon-listGroup group-expanded';

const parent = '[data-group-container="parent"]';
const subgroup = '[data-group-container="subgroup"]';

/** Returns the line above a group. Its title is markup. */
export const groupHeading = (title: string, kind: 'parent' | 'subgroup'): string =>
  `<div class="vq-${kind}-header" data-group="${kind}">` +
  `<a href="#" role="button" aria-expanded="false" data-btn-status="show"><span class="${closedIcon}"></span>` +
  `<span class="group-header-container"><span class="group-title">${title}</span></span></a></div>`;

/** Hides the rows of records and of inner groups, since all groups are closed at first. */
export function prepareGroups(body: HTMLElement): void {
  for (const heading of body.querySelectorAll<HTMLElement>('[data-group]')) {
    const row = heading.closest('tr');
    if (!row) continue;
    row.dataset.groupContainer = heading.dataset.group;
    row.classList.toggle('hidden', heading.dataset.group === 'subgroup');
  }
}

function showState(row: Element, isOpen: boolean): void {
  const link = row.querySelector<HTMLElement>('a[data-btn-status]');
  const icon = link?.querySelector('.flaticon-listGroup');
  if (!link || !icon) return;
  link.dataset.btnStatus = isOpen ? 'hide' : 'show';
  link.setAttribute('aria-expanded', String(isOpen));
  icon.className = isOpen ? openIcon : closedIcon;
}

/** A group shows its inner groups when it opens, or its records if it has none. */
function toggleGroup(row: HTMLElement): void {
  const isOpening = !isOpen(row);
  // An outer group reaches to the next outer one, so its inner headings and their records lie
  // within it. An inner group ends at whichever heading comes next.
  const end = row.matches(parent) ? parent : `${parent}, ${subgroup}`;
  const inside = $(row).nextUntil(end);
  const inner = inside.filter(subgroup);
  showState(row, isOpening);
  if (isOpening) (inner.length > 0 ? inner : inside).removeClass('hidden');
  else {
    inside.addClass('hidden');
    // Inner groups are marked as closed too, since the next opening of the outer group shows just
    // their headings, while their records stay hidden.
    for (const group of inner) showState(group, false);
  }
}

export function openFirstGroups(body: HTMLElement, which: ListSettings['openGroups']): void {
  // Slicing up to undefined keeps the whole array, while 0 leaves it empty. The groups are toggled
  // rather than opened, so they must be closed before this call.
  const count = { none: 0, first: 1, all: undefined }[which];
  for (const group of [...body.querySelectorAll<HTMLElement>(parent)].slice(0, count))
    toggleGroup(group);
}

const isOpen = (row: HTMLElement): boolean => row.querySelector('a')?.dataset.btnStatus === 'hide';

/**
 * The same inner title may occur in several outer groups, so its path starts with the outer title:
 * 10 within Pune becomes Pune/10. This relies on visiting the rows in document order.
 */
export function drawnGroups(body: HTMLElement): DrawnGroup[] {
  let outer = '';
  return [...body.querySelectorAll<HTMLElement>(`${parent}, ${subgroup}`)].map((row) => {
    const title = row.textContent ?? '';
    if (row.matches(parent)) outer = title;
    const path = row.matches(parent) ? title : `${outer}/${title}`;
    return { path, isOpen: () => isOpen(row), toggle: () => toggleGroup(row) };
  });
}

export function bindGroups(list: Pick<ListGroup, 'ptScope' | 'groupedCols' | 'ungroup'>): void {
  list.ptScope.listen('click', '[data-grouped-header] a[data-btn-status]', (event) => {
    event.preventDefault();
    toggleGroup(event.currentTarget.closest('tr'));
  });
  list.ptScope.listen('click', '[data-group-id]', (event) => {
    event.preventDefault();
    const { groupId = '' } = event.currentTarget.dataset;
    replaceRows(event.originalEvent, list.ptScope.elem, () => list.ungroup(groupId.trim()));
  });
  list.ptScope.listen('longpress', parent, (event) => {
    event.preventDefault();
    const title = event.currentTarget.querySelector('.group-title')?.textContent;
    list.ptScope.viewConf.raiseEvent(VWEC.CONTEXT_CLICK, list.groupedCols[0], title);
  });
}
