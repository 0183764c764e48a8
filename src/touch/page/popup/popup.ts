import { Lifetime } from '#core/components/lifetime';
import { listen } from '#kit/document/listen';
import { placeBeside } from '#kit/responsive/placing';
import { closeWindow, openWindow } from '#kit/responsive/windows';
import './popup.css';

declare global {
  interface GlobalEventHandlersEventMap {
    /** Comes before each placing: at the opening, and whenever the screen changes its size. */
    popupbeforeposition: CustomEvent;
    popupafteropen: CustomEvent;
    popupafterclose: CustomEvent;
  }
}

/** "side" is for the side panel, whose styles say on which side it stands. */
type Place = 'middle' | 'page' | 'bottom' | 'side';

export interface PopupSettings {
  /** The middle of the screen, the whole page, its lower edge, or the place beside an element. */
  place?: Place | Element;
  /** False leaves the page behind the pop-up in use. */
  hasOverlay?: boolean;
  /** False leaves the closing to the pop-up's own buttons. */
  isDismissible?: boolean;
  /**
   * Handles the escape key, which otherwise closes only what is dismissible. In any other pop-up the key does nothing
   * while the user can enter something there.
   */
  onEscape?(): void;
  /** "none" shows the pop-up at once. Every other name is one short fade. */
  transition?: string;
}

interface OpenPopup {
  element: HTMLElement;
  isDismissible: boolean;
  /** The user can't reach the page behind it. */
  keepsPage: boolean;
  lifetime: Lifetime;
}

/** The pop-ups stand in the order in which they opened. */
let openPopups: OpenPopup[] = [];

const tell = (element: HTMLElement, event: string): boolean =>
  element.dispatchEvent(new CustomEvent(event, { bubbles: true }));

function setPosition(element: HTMLElement, place: Place | Element): void {
  tell(element, 'popupbeforeposition');
  if (place instanceof Element) void placeBeside(place, element, 'bottom', 4, true);
}

const isFollowedBy = (element: Element, other: Element): boolean =>
  (element.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_FOLLOWING) > 0;

/** Of two pop-ups, the one that stands later on the page lies above the other. */
function moveToTop(element: HTMLElement): void {
  const isCovered = openPopups.some(
    ({ element: other }) =>
      other.parentElement === element.parentElement && isFollowedBy(element, other),
  );
  if (isCovered) element.parentElement?.append(element);
}

function hide(popup: OpenPopup): void {
  openPopups = openPopups.filter((one) => one !== popup);
  popup.lifetime.end();
  closeWindow(popup.element);
}

export const isPopupOpen = (element: HTMLElement): boolean =>
  openPopups.some((popup) => popup.element === element);

/** Shows an element that is on the page already. One that is open opens anew, with these settings. */
export function openPopup(
  element: HTMLElement,
  {
    place = 'middle',
    hasOverlay = true,
    isDismissible = true,
    onEscape = isDismissible ? () => closePopup(element) : undefined,
    transition = 'fade',
  }: PopupSettings = {},
): void {
  const earlier = openPopups.find((popup) => popup.element === element);
  if (earlier) hide(earlier);
  moveToTop(element);
  const lifetime = new Lifetime();
  const keepsPage = hasOverlay || isDismissible;
  openPopups.push({ element, isDismissible, keepsPage, lifetime });
  element.classList.add('modal', 'page-popup');
  // Scripts hide what they make until it opens.
  element.style.display = '';
  element.dataset.place = place instanceof Element ? 'beside' : place;
  element.classList.toggle('is-instant', transition === 'none');
  openWindow(element, { isModal: hasOverlay, onEscape, keepsEntries: !isDismissible });
  if (!hasOverlay && isDismissible) {
    // The keyboard has gone on, and the next press would only close what is left open.
    listen(lifetime, document, 'focusin', ({ target }) => {
      if (findBeside(target)?.element === element) closePopup(element);
    });
  }
  listen(lifetime, window, 'resize', () => setPosition(element, place));
  listen(lifetime, element, 'destroyed', () => closePopup(element));
  setPosition(element, place);
  tell(element, 'popupafteropen');
}

/** Hides it again. Whoever has made the element removes it. */
export function closePopup(element: HTMLElement): void {
  const popup = openPopups.find((one) => one.element === element);
  if (!popup) return;
  hide(popup);
  tell(element, 'popupafterclose');
}

/** Runs the callback once the pop-up has closed. Those inside it, whose events come by here too, don't count. */
export function onceClosed(element: HTMLElement, callback: () => void): void {
  const listener = ({ target }: Event) => {
    if (target !== element) return;
    element.removeEventListener('popupafterclose', listener);
    callback();
  };
  element.addEventListener('popupafterclose', listener);
}

const layers = '.modal, dialog, [popover], .overlay, .loading-sign';

/** Returns the uppermost pop-up if the target lies beside it, and not on what lies above it. */
function findBeside(target: EventTarget | null): OpenPopup | undefined {
  // A script may take a pop-up off the page without closing it, and would stop every later tap.
  const uppermost = openPopups.findLast((popup) => popup.element.isConnected);
  if (!uppermost?.keepsPage || !(target instanceof Element)) return undefined;
  const { element } = uppermost;
  const layer = target.closest(layers);
  const isAbove = layer && isFollowedBy(element, layer);
  return isAbove || element.contains(target) ? undefined : uppermost;
}

/** Only the user taps beside a pop-up. Scripts press what they like. */
const findTappedBeside = ({ isTrusted, target }: Event): OpenPopup | undefined =>
  isTrusted ? findBeside(target) : undefined;

/** Such a tap must not take the focus out of the pop-up. */
document.addEventListener(
  'mousedown',
  (event) => {
    if (findTappedBeside(event)) event.preventDefault();
  },
  true,
);

/** It closes the pop-up, and does nothing else. */
document.addEventListener(
  'click',
  (event) => {
    const popup = findTappedBeside(event);
    if (!popup) return;
    event.preventDefault();
    event.stopPropagation();
    if (popup.isDismissible) closePopup(popup.element);
  },
  true,
);
