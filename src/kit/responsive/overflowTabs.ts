import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '../document/jquery';
import '../document/elements/removal';
import './overflowTabs.css';

type Side = 'left' | 'right';

function createDropDown(side: Side): HTMLElement {
  const entry = document.createElement('li');
  entry.className = `dropdown pull-${side}`;
  const toggle = document.createElement('a');
  toggle.href = '#';
  toggle.className = 'dropdown-toggle flaticon-down-arrow2';
  toggle.ariaLabel = frameworkText('LBL_MORE', 'More');
  toggle.ariaExpanded = 'false';
  const menu = document.createElement('ul');
  menu.className = `dropdown-menu pull-${side}`;
  entry.append(toggle, menu);
  return entry;
}

function countFitting(widths: number[], room: number): number {
  let used = 0;
  const first = widths.findIndex((width) => {
    used += width;
    return used > room;
  });
  return first < 0 ? widths.length : first;
}

/** Reads all widths before it moves a tab, so that the page is laid out only once. */
function gather(strip: Element, dropDown: HTMLElement): void {
  const menu = dropDown.querySelector('.dropdown-menu') as Element;
  dropDown.before(...menu.children);
  dropDown.classList.remove('hidden');
  const tabs = [...strip.children].filter((entry) => entry !== dropDown);
  const widths = tabs.map((tab) => tab.getBoundingClientRect().width);
  const isTooLong = countFitting(widths, strip.clientWidth) < tabs.length;
  const room = strip.clientWidth - dropDown.offsetWidth;
  menu.append(...(isTooLong ? tabs.slice(countFitting(widths, room)) : []));
  dropDown.classList.toggle('hidden', !isTooLong);
  dropDown.classList.toggle('active', Boolean(menu.querySelector(':scope > .active')));
}

const dropDowns = new WeakMap<Element, HTMLElement>();

/**
 * Keeps a strip of tabs on one line. Tabs that do not fit move into a drop-down at its end,
 * whenever the width changes. Call it again when tabs have been added or removed.
 */
export function gatherTabs(strip: Element, side: Side = 'right'): void {
  const known = dropDowns.get(strip);
  if (known) {
    gather(strip, known);
    return;
  }
  const dropDown = createDropDown(side);
  dropDowns.set(strip, dropDown);
  // The tabs in the menu still belong to the strip.
  if (strip.role === 'tablist') {
    for (const between of [dropDown, ...dropDown.getElementsByTagName('ul')]) {
      between.role = 'presentation';
    }
  }
  strip.append(dropDown);
  let width = 0;
  const observer = new ResizeObserver(() => {
    if (strip.clientWidth === width) return;
    width = strip.clientWidth;
    gather(strip, dropDown);
  });
  observer.observe(strip);
  $(strip).on('destroyed', () => observer.disconnect());
}
