import { Lifetime } from '#core/components/lifetime';
import { dropSecondTap } from '../document/gestures/dropSecondTap';
import { holdsFields } from '../document/holdsFields';
import { listen } from '../document/listen';
import '../document/removal';
import { closeDropDowns } from './dropDowns';
import './visibleScreen';
import './windows.css';

export interface WindowOptions {
  /** False leaves the page behind the window in use. */
  isModal?: boolean;
  /** Handles the escape key, which otherwise does nothing. */
  onEscape?(): void;
  /** The key does nothing while the user can enter something in the window. */
  keepsEntries?: boolean;
  /** Puts the element into its place on the page, and returns what takes it out again. */
  takePlace?(): () => void;
}

interface OpenWindow {
  element: HTMLElement;
  isModal: boolean;
  /** Had the focus before the window opened. */
  opener: HTMLElement | null;
  lifetime: Lifetime;
}

/** The windows stand in the order in which they opened. They may close in any order. */
let openWindows: OpenWindow[] = [];

let quietElements: Element[] = [];

/** One shade for all modal windows, right below the uppermost. */
const backdrop = document.createElement('div');
backdrop.className = 'modal-backdrop';

/** A script may take a window off the page without closing it, and would leave the shade behind. */
function forgetRemoved(): void {
  const removed = openWindows.filter(({ element }) => !element.isConnected);
  openWindows = openWindows.filter((one) => !removed.includes(one));
  for (const { lifetime } of removed) lifetime.end();
}

/** Keeps focus and screen readers to the uppermost modal window and what has opened after it. */
function quietPage(): void {
  forgetRemoved();
  for (const element of quietElements) element.removeAttribute('inert');
  quietElements = [];
  const uppermost = openWindows.findLastIndex(({ isModal }) => isModal);
  const inUse = openWindows.slice(Math.max(uppermost, 0)).map(({ element }) => element);
  let inner: Element | null = openWindows[uppermost]?.element ?? null;
  document.body.classList.toggle('modal-open', inner !== null);
  if (inner) inner.before(backdrop);
  else backdrop.remove();
  for (; inner?.parentElement && inner !== document.body; inner = inner.parentElement) {
    for (const beside of inner.parentElement.children) {
      const isQuiet = beside.hasAttribute('inert') || inUse.some((one) => beside.contains(one));
      if (!isQuiet) quietElements.push(beside);
    }
  }
  for (const element of quietElements) element.setAttribute('inert', '');
}

/** Shows an element of the class "modal" that is on the page already. */
export function openWindow(
  element: HTMLElement,
  { isModal = true, onEscape, keepsEntries, takePlace }: WindowOptions = {},
): void {
  closeDropDowns();
  dropSecondTap();
  const opener = document.activeElement as HTMLElement | null;
  const lifetime = new Lifetime();
  if (takePlace) lifetime.own(takePlace());
  openWindows.push({ element, isModal, opener, lifetime });
  element.classList.add('in');
  element.role = 'dialog';
  element.ariaModal = String(isModal);
  element.removeAttribute('aria-hidden');
  element.tabIndex = -1;
  quietPage();
  // A window that has no place yet would scroll the page to its top.
  element.focus({ preventScroll: true });
  listen(lifetime, element, 'destroyed', () => closeWindow(element));
  listen(lifetime, element, 'keydown', ({ key, target }) => {
    // A window may stand inside another one, which stays then.
    const isOwn = (target as Element).closest('.modal') === element;
    if (key !== 'Escape' || !isOwn || (keepsEntries && holdsFields(element))) return;
    onEscape?.();
  });
}

/** The entry of a menu is out of sight by then, so the button of its menu takes its place. */
function giveFocusBack(opener: HTMLElement | null): void {
  const isInSight = opener && opener.getClientRects().length > 0;
  const toggle = opener?.closest('.dropdown')?.querySelector<HTMLElement>('.dropdown-toggle');
  (isInSight ? opener : toggle)?.focus({ preventScroll: true });
}

/** Hides it again. Whoever has made the element removes it. */
export function closeWindow(element: HTMLElement): void {
  const closed = openWindows.find((one) => one.element === element);
  if (!closed) return;
  const hasFocus = element.contains(document.activeElement);
  openWindows = openWindows.filter((one) => one !== closed);
  closed.lifetime.end();
  dropSecondTap();
  element.classList.remove('in');
  quietPage();
  // What the closed window was about may lie elsewhere on the page, such as the first error of a form.
  if (hasFocus) giveFocusBack(closed.opener);
}
