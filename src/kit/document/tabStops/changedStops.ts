import { latestPress } from '#core/events/presses';
import { elementsFrom, goToStop, isLocked, isTabStop, nextTabStop } from './nextTabStop';

const fields = 'input, select, textarea';

const isText = (target: EventTarget | null): target is HTMLElement =>
  target instanceof HTMLElement && target.matches('input, textarea');

const isBefore = (element: Node, other: Node): boolean =>
  (other.compareDocumentPosition(element) & Node.DOCUMENT_POSITION_PRECEDING) !== 0;

/** Returns the fields over which the user passes on the way to another control, unless no key leads there. */
function fieldsBetween(from: HTMLElement, to: HTMLElement): HTMLElement[] {
  const isBack = isBefore(to, from);
  const passed: HTMLElement[] = [];
  let stop = nextTabStop(from, isBack);
  while (stop && stop !== to) {
    if (stop.matches(fields)) passed.push(stop);
    stop = nextTabStop(stop, isBack);
  }
  return stop ? passed : [];
}

/** What the user has typed last. */
interface Typing {
  /** The latest press before it. */
  press?: MouseEvent;
  /** The fields beside the text that were locked or hidden just before it was taken. */
  locked?: Element[];
}

let typing: Typing | undefined;

/** The latest press when a field got the focus. */
let pressBefore: MouseEvent | undefined;

/** After a tap elsewhere, a phone may still correct the text before it is left, as if the user had typed on. */
const isPressed = (to: HTMLElement): boolean =>
  latestPress !== pressBefore && to.contains(latestPress?.target as Node | null);

/**
 * Says whether the user goes on from a text by a key. That of a phone's keyboard raises no event, so only a press tells
 * otherwise.
 */
const isLeftByKey = (target: EventTarget | null): target is HTMLElement =>
  typing?.press === latestPress && isText(target);

/**
 * Returns the locked and hidden fields between a text and the next one in which the user can type. No key leads further, but
 * that of a phone's keyboard passes over boxes and choices on the way.
 */
function lockedBeside(text: HTMLElement, isBack: boolean): Element[] {
  const locked: Element[] = [];
  for (const element of elementsFrom(text, isBack)) {
    if (!element.matches(fields)) continue;
    if (!isTabStop(element)) locked.push(element);
    else if (element.matches(':read-write')) break;
  }
  return locked;
}

function noteLocked({ target }: Event): void {
  if (!typing || typing.locked || !isLeftByKey(target)) return;
  typing.locked = [true, false].flatMap((isBack) => lockedBeside(target, isBack));
}

document.addEventListener('focusin', () => (pressBefore = latestPress), { capture: true });
document.addEventListener('input', () => (typing = { press: latestPress }), { capture: true });
document.addEventListener('change', noteLocked, { capture: true });
document.addEventListener('blur', noteLocked, { capture: true });

// The browser has picked the next control before the field took its text. If that has unlocked one on the way, whoever types
// on without looking would write into the wrong field. If it has locked the control itself, they would write into none. But
// nobody is led to a button, which the next key could press.
document.addEventListener('focusout', ({ target, relatedTarget: to }) => {
  const { locked } = typing ?? {};
  const isByKey = isLeftByKey(target);
  typing = undefined;
  if (!locked || !isByKey || !(to instanceof HTMLElement) || isPressed(to)) return;
  const end = to.matches(fields) && isLocked(to) ? nextTabStop(to, isBefore(to, target)) : to;
  if (!end) return;
  const next = fieldsBetween(target, end).find((field) => locked.includes(field)) ?? end;
  if (next !== to && next.matches(fields)) goToStop(next);
});
