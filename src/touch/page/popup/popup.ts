import { Lifetime } from '#core/components/lifetime';
import { holdForAnswer } from '#core/leaving/sentParts';
import { holdsFields } from '#kit/document/forms/holdsFields';
import { listen } from '#kit/document/listen';
import { controlAt } from '#kit/document/markup/controls';
import { placeBeside } from '#kit/responsive/placing';
import { closeWindow, openWindow } from '#kit/responsive/windows';
import './popup.css';

declare global {
  interface GlobalEventHandlersEventMap {
    /** Raised before the pop-up gets its position: when it opens, and whenever the screen changes its size. */
    popupbeforeposition: CustomEvent;
    popupafteropen: CustomEvent;
    popupafterclose: CustomEvent;
  }
}

/** "side" is for the side panel, whose styles decide on the side. */
type Position = 'middle' | 'page' | 'bottom' | 'side';

export interface PopupSettings {
  /** The middle of the screen, the whole page, its lower edge, or beside an element. */
  position?: Position | Element;
  /** False leaves the page behind the pop-up usable. */
  hasOverlay?: boolean;
  /** False lets only the pop-up's own buttons close it. */
  isDismissible?: boolean;
  /**
   * Handles the escape key, which otherwise closes only a dismissible pop-up. In any other one the key does nothing
   * while the user can enter something there.
   */
  onEscape?(): void;
  /** True for a window with content of its own. A full page that opens later covers it. */
  isWindow?: boolean;
  /** "none" shows the pop-up at once. Any other name gives the same short fade. */
  transition?: string;
}

interface OpenPopup extends Pick<PopupSettings, 'isWindow' | 'onEscape'> {
  element: HTMLElement;
  isDismissible: boolean;
  /** Blocks the page behind it. */
  keepsPage: boolean;
  lifetime: Lifetime;
}

/** In the order in which they opened. */
let openPopups: OpenPopup[] = [];

const tell = (element: HTMLElement, event: string): boolean =>
  element.dispatchEvent(new CustomEvent(event, { bubbles: true }));

function setPosition(element: HTMLElement, position: Position | Element): void {
  tell(element, 'popupbeforeposition');
  if (position instanceof Element) void placeBeside(position, element, 'bottom', 4, true);
}

const isFollowedBy = (element: Element, other: Element): boolean =>
  (element.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_FOLLOWING) > 0;

/** A pop-up covers those before it in the document, so this moves it to the end. */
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

/** A script may remove a pop-up from the page without closing it. That one would block every later tap. */
const findUppermost = (): OpenPopup | undefined =>
  openPopups.findLast((popup) => popup.element.isConnected);

export const uppermostPopup = (): HTMLElement | undefined => findUppermost()?.element;

export const isWindowOpen = (): boolean =>
  openPopups.some(({ element, isWindow }) => isWindow && element.isConnected);

/** Does what the Escape key does in the uppermost pop-up. */
export function escapeUppermost(): void {
  const popup = findUppermost();
  if (!popup?.onEscape || (!popup.isDismissible && holdsFields(popup.element))) return;
  if (!holdForAnswer(popup.element)) popup.onEscape();
}

/** Shows an element that is on the page already. A pop-up that is open opens again with these settings. */
export function openPopup(
  element: HTMLElement,
  {
    position = 'middle',
    hasOverlay = true,
    isDismissible = true,
    onEscape = isDismissible ? () => closePopup(element) : undefined,
    isWindow,
    transition = 'fade',
  }: PopupSettings = {},
): void {
  const earlier = openPopups.find((popup) => popup.element === element);
  if (earlier) hide(earlier);
  moveToTop(element);
  const lifetime = new Lifetime();
  const keepsPage = hasOverlay || isDismissible;
  openPopups.push({ element, isDismissible, keepsPage, lifetime, isWindow, onEscape });
  element.classList.add('modal', 'page-popup');
  // Scripts hide a new element until it opens.
  element.style.display = '';
  element.dataset.popupPosition = position instanceof Element ? 'beside' : position;
  element.classList.toggle('is-instant', transition === 'none');
  openWindow(element, { isModal: hasOverlay, onEscape, keepsEntries: !isDismissible });
  if (!hasOverlay && isDismissible) {
    // The focus has left the pop-up, so the next tap would only close it.
    listen(lifetime, document, 'focusin', ({ target }) => {
      if (findBeside(target)?.element === element) closePopup(element);
    });
  }
  listen(lifetime, window, 'resize', () => setPosition(element, position));
  listen(lifetime, element, 'destroyed', () => closePopup(element));
  setPosition(element, position);
  tell(element, 'popupafteropen');
}

/** Hides the pop-up. Its creator removes it from the page. */
export function closePopup(element: HTMLElement): void {
  const popup = openPopups.find((one) => one.element === element);
  if (!popup) return;
  hide(popup);
  tell(element, 'popupafterclose');
}

/** Runs the callback once the pop-up has closed. The events of others inside it bubble up to here, and don't count. */
export function onceClosed(element: HTMLElement, callback: () => void): void {
  const listener = ({ target }: Event) => {
    if (target !== element) return;
    element.removeEventListener('popupafterclose', listener);
    callback();
  };
  element.addEventListener('popupafterclose', listener);
}

const layers = '.modal, dialog, [popover], .overlay, .loading-sign';

/** Returns the uppermost pop-up if the target is beside it, and not on something above it. */
function findBeside(target: EventTarget | null): OpenPopup | undefined {
  const uppermost = findUppermost();
  if (!uppermost?.keepsPage || !(target instanceof Element)) return undefined;
  const { element } = uppermost;
  const layer = controlAt(target, layers);
  const isAbove = layer && isFollowedBy(element, layer);
  return isAbove || element.contains(target) ? undefined : uppermost;
}

/** Only a real tap beside a pop-up counts, since scripts may click anywhere. */
const findTappedBeside = ({ isTrusted, target }: Event): OpenPopup | undefined =>
  isTrusted ? findBeside(target) : undefined;

/** A tap beside the pop-up must not take the focus out of it. */
document.addEventListener(
  'mousedown',
  (event) => {
    if (findTappedBeside(event)) event.preventDefault();
  },
  true,
);

/** A tap beside the pop-up closes it, and does nothing else. */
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
