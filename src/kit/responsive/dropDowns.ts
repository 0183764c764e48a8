import { takeBackKeyFirst, tellOpening } from '#device/lifeCycle/backKey';
import { dropSecondTap } from '../document/gestures/dropSecondTap';
import { takeKey } from '../document/gestures/takeKey';
import { onTapAnywhere } from '../document/gestures/taps';
import { controlAt, controlsIn, isTextPart } from '../document/markup/controls';
import { isRightToLeft } from '../layouts/direction';
import { placeBeside } from './placing';
import './dropDowns.css';

const toggles = '.dropdown-toggle, .dropdown-submenu > a';

/** A drop-down that closes raises this event on the element around its toggle and its menu. */
export const dropDownClosed = 'dropdownclosed';

/** An inner menu opens on the side to which the arrow of its entry points. */
const placeInnerMenu = (entry: Element, menu: HTMLElement): unknown =>
  placeBeside(entry, menu, isRightToLeft() ? 'left-start' : 'right-start');

/** On a narrow screen, a nested list stands within the outer one, which may then be too wide for its place. */
function keepInSight(nested: Element): void {
  const outer = nested.parentElement?.closest<HTMLElement>('.dropdown-menu');
  if (!outer) return;
  if (getComputedStyle(outer).position === 'static') {
    keepInSight(outer);
    return;
  }
  const beyond = outer.getBoundingClientRect().right + 4 - document.documentElement.clientWidth;
  if (beyond > 0) outer.style.left = `${outer.offsetLeft - beyond}px`;
}

function setOpen(box: Element, isOpen: boolean): void {
  const toggle = box.querySelector(toggles);
  const menu = box.querySelector<HTMLElement>(':scope > .dropdown-menu');
  const wasOpen = box.classList.contains('open');
  box.classList.toggle('open', isOpen);
  toggle?.setAttribute('aria-expanded', String(isOpen));
  if (isOpen !== wasOpen) dropSecondTap();
  if (wasOpen && !isOpen) box.dispatchEvent(new Event(dropDownClosed));
  if (!isOpen || !toggle || !menu) return;
  tellOpening();
  if (getComputedStyle(menu).position === 'static') keepInSight(menu);
  else if (box.matches('.dropdown-submenu')) placeInnerMenu(toggle, menu);
  else {
    // Nobody could scroll to entries that stand above the start of the page.
    const mayCover = true;
    const placement = menu.matches('.pull-right') ? 'bottom-end' : 'bottom-start';
    placeBeside(toggle, menu, placement, 0, mayCover);
  }
}

const openDropDowns = (): HTMLElement[] => controlsIn(document, '.dropdown.open');

/** Closes all drop-downs except those around the given element. */
export function closeDropDowns(inside?: Element): void {
  for (const box of openDropDowns()) {
    if (!inside || !box.contains(inside)) setOpen(box, false);
  }
}

takeBackKeyFirst(() => {
  const isOpen = openDropDowns().length > 0;
  closeDropDowns();
  return isOpen;
});

function switchDropDown(toggle: Element): void {
  const box = toggle.parentElement as Element;
  const wasOpen = box.classList.contains('open');
  closeDropDowns(toggle);
  setOpen(box, !wasOpen);
}

onTapAnywhere('*', (target, event) => {
  const toggle = controlAt(target, toggles);
  if (toggle) {
    event.preventDefault();
    switchDropDown(toggle);
    // A tap on a field inside a drop-down does not close it.
  } else if (target.closest('a') || !controlAt(target, '.dropdown-menu')) closeDropDowns();
});

/**
 * Under the pointer, an entry opens its list without a tap, at the side that the styles name. If the
 * window ends there, the list moves.
 */
document.addEventListener(
  'mouseenter',
  ({ target: entry }) => {
    if (!(entry instanceof Element && entry.matches('.dropdown-submenu'))) return;
    const list = entry.querySelector<HTMLElement>(':scope > .dropdown-menu');
    if (!list || getComputedStyle(list).position === 'static') return;
    const { left, right, bottom } = list.getBoundingClientRect();
    const isInside = left >= 0 && right <= innerWidth && bottom <= innerHeight;
    if (!isInside) placeInnerMenu(entry, list);
  },
  true,
);

const isToggle = (element: Element): boolean => element.matches(toggles) && !isTextPart(element);

/**
 * Moves the focus through all visible entries, from the last one back to the first. Opens a closed
 * drop-down first.
 */
function moveFocus(from: Element, step: 1 | -1): boolean {
  if (isToggle(from) && !from.closest('.dropdown.open')) switchDropDown(from);
  const menus = controlsIn(document, '.dropdown.open, .vq-dropdown-dynamic');
  const outermost = menus.find((menu) => menu.contains(from));
  if (!outermost) return false;
  const entries = [...outermost.querySelectorAll<HTMLElement>('.dropdown-menu a')].filter(
    (entry) => entry.getClientRects().length > 0,
  );
  const index = entries.indexOf(from as HTMLElement);
  const next = step > 0 ? (index + 1) % entries.length : Math.max(index, 0) - 1;
  entries.at(next)?.focus();
  return true;
}

function closeInnermost(from: Element): boolean {
  const box = controlAt(from, '.dropdown.open') ?? openDropDowns()[0];
  if (!box) return false;
  setOpen(box, false);
  box.querySelector<HTMLElement>(toggles)?.focus();
  return true;
}

function press(toggle: HTMLElement): boolean {
  if (!toggle.matches('a') || !isToggle(toggle)) return false;
  toggle.click();
  return true;
}

/** Each handler returns whether the key was meant for a drop-down. */
const keys: Record<string, (from: HTMLElement) => boolean> = {
  ArrowDown: (from) => moveFocus(from, 1),
  ArrowUp: (from) => moveFocus(from, -1),
  Escape: closeInnermost,
  ' ': press,
};

document.addEventListener(
  'keydown',
  (event) => {
    if (event.key === 'Tab') closeDropDowns();
    if (keys[event.key]?.(event.target as HTMLElement)) takeKey(event);
  },
  true,
);
