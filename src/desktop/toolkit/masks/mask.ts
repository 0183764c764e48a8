import { frameworkText } from '#core/texts/frameworkText';
import { leaveHost } from '#kit/document/elements/floating';
import { keepTyping } from './typeAhead';
import './mask.css';

/** For each masked element, the function that removes its mask. */
const masks = new WeakMap<Element, () => void>();

/** The mask of the page, and the control that had the focus before. */
let masked: { shade: HTMLElement; control: HTMLElement } | undefined;

/** The control that is about to get the focus. */
let next: HTMLElement | null = null;

/**
 * Runs what follows when the user leaves a control for another one. If that covers the other one, such as by a
 * request, it gets the focus afterwards.
 */
export function leaveFor(control: EventTarget | null, run: () => void): void {
  next = control as HTMLElement | null;
  try {
    run();
  } finally {
    next = null;
  }
}

/** Returns the control that has the focus, or had it until the page was masked. */
export function controlInUse(): HTMLElement {
  const focused = next ?? (document.activeElement as HTMLElement);
  return focused === masked?.shade ? masked.control : focused;
}

/** The control that code has given the focus under a mask. */
let wanted: HTMLElement | undefined;

/** Gives a control the focus. One that a mask covers gets it when that goes. */
export function giveFocus(control: HTMLElement): void {
  control.focus();
  const isCovered = masked !== undefined || control.closest('.vq-masked') !== null;
  wanted = isCovered && document.activeElement !== control ? control : undefined;
}

/** Returns the control that gets the focus after the mask of this element. */
function takeWanted(element: Element): HTMLElement | undefined {
  if (!wanted || !element.contains(wanted)) return undefined;
  const control = wanted;
  wanted = undefined;
  return control;
}

/** Makes the element that covers another one during a wait. */
export function createShade(
  tagName: 'dialog' | 'div',
  text: string,
  className: string,
): HTMLElement {
  const shade = document.createElement(tagName);
  shade.className = `vq-mask ${className}`.trim();
  shade.append(text);
  return shade;
}

/** Covers the page. A dialog that opens later, such as that of an error, can still be used. */
function maskPage(text: string, className: string): () => void {
  const shade = createShade('dialog', text, className) as HTMLDialogElement;
  shade.ariaLabel = text || frameworkText('LBL_LOADING', 'Loading');
  shade.tabIndex = -1;
  shade.setAttribute('closedby', 'none');
  // Otherwise Escape would close the dialog below.
  shade.addEventListener('keydown', (event) => {
    if (event.key === 'Escape') event.preventDefault();
  });
  const control = controlInUse();
  masked = { shade, control };
  const endTyping = keepTyping(control);
  document.body.append(shade);
  shade.showModal();
  return () => {
    masked = undefined;
    shade.close();
    leaveHost(shade);
    shade.remove();
    const next = takeWanted(document.body) ?? control;
    // The browser only gives back a focus that had arrived.
    if ([document.body, control].includes(document.activeElement as HTMLElement)) {
      next.focus({ preventScroll: true });
    }
    endTyping(next);
  };
}

function maskElement(element: HTMLElement, text: string, className: string): () => void {
  const shade = createShade('div', text, className);
  const control = next ?? (document.activeElement as HTMLElement | null);
  const focused = element.contains(control) && control;
  const endTyping = keepTyping(control);
  const covered = new Set<HTMLElement>();
  function cover(): void {
    if (shade.parentElement !== element) element.append(shade);
    for (const child of element.children as HTMLCollectionOf<HTMLElement>) {
      if (child === shade || child.inert) continue;
      child.inert = true;
      covered.add(child);
    }
  }
  /** Keeps the shade over the visible part of the element. */
  function follow(): void {
    shade.style.translate = `${element.scrollLeft}px ${element.scrollTop}px`;
  }
  // The content may change while the mask is there.
  const observer = new MutationObserver(cover);
  element.classList.add('vq-masked');
  cover();
  observer.observe(element, { childList: true });
  element.addEventListener('scroll', follow);
  // Measured before the next picture, when the browser lays out the page anyway.
  const start = requestAnimationFrame(follow);
  return () => {
    observer.disconnect();
    element.removeEventListener('scroll', follow);
    cancelAnimationFrame(start);
    for (const child of covered) child.inert = false;
    element.classList.remove('vq-masked');
    shade.remove();
    // The user goes on where the focus was before the mask.
    const next = takeWanted(element) ?? focused;
    const { activeElement: current } = document;
    const isElsewhere = !current?.contains(element) && !element.contains(current);
    if (next && !isElsewhere) next.focus({ preventScroll: true });
    endTyping(next || undefined);
  };
}

/**
 * Covers an element with a shade that says what it waits for, so that its content can't be used. The mask of the body
 * covers the whole page. A second mask replaces the first one.
 */
export function mask(element: HTMLElement, text = '', className = ''): void {
  // What the user has typed under the first one may cover the element again.
  while (masks.has(element)) unmask(element);
  const isPage = element === document.body;
  masks.set(element, isPage ? maskPage(text, className) : maskElement(element, text, className));
  element.ariaBusy = 'true';
}

export function unmask(element: HTMLElement): void {
  const end = masks.get(element);
  masks.delete(element);
  element.ariaBusy = null;
  end?.();
}
