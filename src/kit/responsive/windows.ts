import { Lifetime } from '#core/components/lifetime';
import { focusQuietly } from '#core/events/quietFocus';
import { holdForAnswer } from '#core/leaving/sentParts';
import { letWindowsTakeBackKey, tellOpening } from '#device/lifeCycle/backKey';
import { holdsFields } from '../document/forms/holdsFields';
import { dropSecondTap } from '../document/gestures/dropSecondTap';
import { steadyTaps } from '../document/gestures/steadyTaps';
import { listen } from '../document/listen';
import { controlAt } from '../document/markup/controls';
import '../document/elements/removal';
import { closeDropDowns } from './dropDowns';
import { quietBeside } from './quietBeside';
import './visibleScreen';
import './windows.css';

export interface WindowOptions {
  /** With false, the user can still use the page behind the window. */
  isModal?: boolean;
  /** Handles the Escape key, which otherwise does nothing. */
  onEscape?(): void;
  /** Handles the phone's back key, which otherwise leads away from the screen below. */
  onBackKey?(): void;
  /** The Escape key does nothing while the user can enter something in the window. */
  keepsEntries?: boolean;
  /** Adds the element to the page. The returned function removes it again. */
  attach?(): () => void;
}

interface OpenWindow extends Pick<WindowOptions, 'onBackKey'> {
  element: HTMLElement;
  isModal: boolean;
  /** Had the focus before the window opened. */
  opener: HTMLElement | null;
  lifetime: Lifetime;
}

/** The windows are in the order in which they were opened. They may close in any order. */
let openWindows: OpenWindow[] = [];

/** One backdrop for all modal windows, right below the uppermost. */
const backdrop = document.createElement('div');
backdrop.className = 'modal-backdrop';

/** A script may remove a window from the page without closing it, and its backdrop would stay. */
function forgetRemoved(): void {
  const removed = openWindows.filter(({ element }) => !element.isConnected);
  openWindows = openWindows.filter((one) => !removed.includes(one));
  for (const { lifetime } of removed) lifetime.end();
}

/** Leaves only the uppermost modal window to the user, and whatever has opened after it. */
function quietPage(): void {
  forgetRemoved();
  const uppermost = openWindows.findLastIndex(({ isModal }) => isModal);
  const window = openWindows[uppermost]?.element;
  document.body.classList.toggle('modal-open', window !== undefined);
  if (window) window.before(backdrop);
  else backdrop.remove();
  const inUse = openWindows.slice(Math.max(uppermost, 0)).map(({ element }) => element);
  quietBeside(window, inUse);
}

/**
 * When the element with the focus is removed or hidden, such as the mark that removes a filter, the browser leaves the
 * focus behind the window. It would no longer hear the Escape key.
 */
function keepFocus(element: HTMLElement, lifetime: Lifetime): void {
  const takeFocus = lifetime.whileAlive(() => {
    const { activeElement: focused, body } = document;
    const isUppermost = openWindows.at(-1)?.element === element;
    if (isUppermost && (focused === body || focused?.closest('[hidden]'))) {
      element.focus({ preventScroll: true });
    }
  });
  // A field that the user leaves may show or lose a message before the next one has the focus.
  const observer = new MutationObserver(() => setTimeout(takeFocus));
  observer.observe(element, { childList: true, subtree: true, attributeFilter: ['hidden'] });
  lifetime.own(() => observer.disconnect());
  // A modal dialog of the browser that was open before has kept the focus from the window.
  document.addEventListener('close', takeFocus, true);
  lifetime.own(() => document.removeEventListener('close', takeFocus, true));
}

/**
 * Returns the lowest window that was opened from within an element, and so gives the focus back there. If the element is
 * drawn again in the meantime, the window needs another opener.
 */
export const windowOpenedFrom = (element: Element): Pick<OpenWindow, 'opener'> | undefined =>
  openWindows.find(({ opener }) => element.contains(opener));

/** Shows an element of the class "modal" that is already on the page. */
export function openWindow(
  element: HTMLElement,
  { isModal = true, onEscape, onBackKey, keepsEntries, attach }: WindowOptions = {},
): void {
  closeDropDowns();
  dropSecondTap();
  const opener = document.activeElement as HTMLElement | null;
  const lifetime = new Lifetime();
  if (attach) lifetime.own(attach());
  openWindows.push({ element, isModal, onBackKey, opener, lifetime });
  element.classList.add('in');
  element.role = 'dialog';
  element.ariaModal = String(isModal);
  element.removeAttribute('aria-hidden');
  element.tabIndex = -1;
  quietPage();
  // While a window has no position yet, the focus would scroll the page to its top.
  element.focus({ preventScroll: true });
  if (isModal) keepFocus(element, lifetime);
  steadyTaps(element);
  listen(lifetime, element, 'destroyed', () => closeWindow(element));
  listen(lifetime, element, 'keydown', ({ key, target }) => {
    // The key may have been pressed in a window inside this one, which then stays open.
    const isOwn = controlAt(target as Element, '[role="dialog"]') === element;
    if (key !== 'Escape' || !isOwn || (keepsEntries && holdsFields(element))) return;
    if (onEscape && !holdForAnswer(element)) onEscape();
  });
  tellOpening();
}

/** Returns whether the back key is meant for a window. */
export function hasBackKey(): boolean {
  forgetRemoved();
  return openWindows.at(-1)?.onBackKey !== undefined;
}

/** Does what the back key does in the uppermost window. Returns false if the key isn't meant for one. */
export function pressBackKey(): boolean {
  if (!hasBackKey()) return false;
  const { element, onBackKey } = openWindows.at(-1) as OpenWindow;
  if (!holdForAnswer(element)) onBackKey?.();
  return true;
}

// The back key must not change the screen below, on which the window acts.
letWindowsTakeBackKey(pressBackKey);

/**
 * If the entry of a menu opened the window, it is hidden by then. So the button of its menu gets
 * the focus.
 */
function giveFocusBack(opener: HTMLElement | null): void {
  const isInSight = opener && opener.getClientRects().length > 0;
  const toggle = opener?.closest('.dropdown')?.querySelector<HTMLElement>('.dropdown-toggle');
  const next = isInSight ? opener : toggle;
  if (next) focusQuietly(next);
}

/** Hides the window. The code that has made the element removes it. */
export function closeWindow(element: HTMLElement): void {
  const closed = openWindows.find((one) => one.element === element);
  if (!closed) return;
  // While a form is being sent, its button is locked, and nothing has the focus.
  const { activeElement: focused, body } = document;
  const hasFocus = focused === body || element.contains(focused);
  openWindows = openWindows.filter((one) => one !== closed);
  // A window that closes later can't give the focus back to one that has gone.
  for (const one of openWindows) if (element.contains(one.opener)) one.opener = closed.opener;
  closed.lifetime.end();
  dropSecondTap();
  element.classList.remove('in');
  quietPage();
  // Code may have moved the focus elsewhere on the page, such as to the first error of a form.
  if (!hasFocus) return;
  giveFocusBack(closed.opener);
  // Nothing had the focus if the window was opened by a field's icon, say. It then goes to the window below.
  if (element.contains(document.activeElement)) {
    openWindows.findLast(({ isModal }) => isModal)?.element.focus({ preventScroll: true });
  }
}
