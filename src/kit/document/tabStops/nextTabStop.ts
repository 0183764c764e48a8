/** Of radio buttons that belong together, Tab only reaches the chosen one, or the first. */
function isReached(radio: HTMLInputElement): boolean {
  const group = [...(radio.form ?? document).querySelectorAll<HTMLInputElement>('[type="radio"]')];
  const buttons = group.filter(({ name, form }) => name === radio.name && form === radio.form);
  return radio === (buttons.find(({ checked }) => checked) ?? buttons[0]);
}

/** So that the arrows can scroll a text, browsers also stop where nothing within it takes the focus. */
const isScrolledByKeys = (element: HTMLElement): boolean =>
  element.scrollHeight > element.clientHeight &&
  /auto|scroll/.test(getComputedStyle(element).overflowY) &&
  ![...element.querySelectorAll<HTMLElement>('*')].some(({ tabIndex }) => tabIndex >= 0);

/** Says whether an element is hidden or disabled. One that is inert only waits for the server. */
export const isLocked = (element: HTMLElement): boolean =>
  element.matches(':disabled') || !element.checkVisibility({ visibilityProperty: true });

export function isTabStop(element: HTMLElement): boolean {
  if (isLocked(element) || element.closest('[inert]')) return false;
  if (element.tabIndex < 0) return isScrolledByKeys(element);
  return !element.matches('[type="radio"][name]') || isReached(element as HTMLInputElement);
}

/** Goes through the elements after this one, or back through those before it, up to the end of its dialog or page. */
export function* elementsFrom(element: Element, isBack = false): Generator<HTMLElement> {
  const part = element.closest('dialog') ?? document.body;
  const walker = document.createTreeWalker(part, NodeFilter.SHOW_ELEMENT);
  walker.currentNode = element;
  while (isBack ? walker.previousNode() : walker.nextNode()) {
    yield walker.currentNode as HTMLElement;
  }
}

/**
 * Returns the element to which Tab would lead from this one, or Shift and Tab, unless that would leave the dialog or the
 * page.
 */
export function nextTabStop(element: Element, isBack = false): HTMLElement | undefined {
  for (const next of elementsFrom(element, isBack)) if (isTabStop(next)) return next;
  return undefined;
}

/** Gives a control the focus as Tab does, which selects the text of an input. */
export function goToStop(stop: HTMLElement): void {
  stop.focus();
  if (stop instanceof HTMLInputElement && document.activeElement === stop) stop.select();
}
