import { goToStop, nextTabStop } from '#kit/document/tabStops/nextTabStop';

type TextControl = HTMLInputElement | HTMLTextAreaElement;

const isTextControl = (element: Element | null): element is TextControl =>
  (element instanceof HTMLInputElement || element instanceof HTMLTextAreaElement) &&
  !element.readOnly;

/**
 * The keys that have been pressed under masks since a control took the last one: characters as such, and other keys by
 * their codes. A masked element may go without its mask's end, so this isn't kept by each mask.
 */
let keys: string[] = [];

const backTab = 'BackTab';

/** On some keyboards, Control and Alt together write a character. */
const writes = ({ key, ctrlKey, altKey, metaKey }: KeyboardEvent): boolean =>
  key.length === 1 && ctrlKey === altKey && !metaKey;

function isCovered(focused: Element | null): boolean {
  return Boolean(focused?.closest('.vq-mask, [inert]') || focused?.querySelector('.vq-mask'));
}

/**
 * Where a mask covers the page or its dialog, Tab would lead out into the browser's own bars. Elsewhere it may lead away
 * from a list that loads, unless the user is typing.
 */
const keepsTab = (): boolean =>
  document.querySelector('dialog:is(.vq-mask, .vq-masked)') !== null ||
  keys.some((key) => key.length === 1);

document.addEventListener(
  'keydown',
  (event) => {
    const { key, code, shiftKey } = event;
    if (!isCovered(document.activeElement)) {
      if (keys.length > 0) keys = [];
      return;
    }
    if (writes(event)) keys.push(key);
    else keys.push(key === 'Tab' && shiftKey ? backTab : code);
    if (key === 'Tab' && keepsTab()) event.preventDefault();
  },
  { capture: true },
);

const modifier = /^(Shift|Control|Alt|Meta|CapsLock)/;

/** What follows a key such as Home can't be placed. */
function textOf(pressed: string[]): string {
  let text = '';
  for (const key of pressed) {
    if (key.length === 1) text += key;
    else if (key === 'Backspace') text = text.slice(0, -1);
    else if (!modifier.test(key)) break;
  }
  return text;
}

/** Writes the text into the control that has the focus, and goes on to where each Tab would have led. */
function replay(pressed: string[]): void {
  keys = [];
  const tab = pressed.findIndex((key) => key === 'Tab' || key === backTab);
  const control = document.activeElement;
  const text = textOf(tab < 0 ? pressed : pressed.slice(0, tab));
  if (text && isTextControl(control)) document.execCommand('insertText', false, text);
  const next = tab >= 0 && control && nextTabStop(control, pressed[tab] === backTab);
  if (!next) return;
  goToStop(next);
  const rest = pressed.slice(tab + 1);
  // Leaving a field may cover the next one, which takes the rest after that wait.
  if (document.activeElement !== next) {
    keys.push(...rest);
    return;
  }
  replay(rest);
}

/**
 * Call this when a mask covers the control to which the user is going on. The returned function writes there what they
 * have typed since, once it has the focus, and goes on with what followed Tab. Otherwise an amount would lack its first
 * digits, or end with those of the next field.
 */
export function keepTyping(control: Element | null): (next?: Element) => void {
  const isInUse = isTextControl(control) && control === document.activeElement;
  const { selectionStart, selectionEnd } = isInUse ? control : {};
  const earlier = keys;
  const start = keys.length;
  return (next) => {
    // If code has led the user to another control, the text isn't meant for that one.
    if (next !== control || next !== document.activeElement) return;
    // Many fields select their content when they get the focus, so that the next letter would replace it.
    if (isTextControl(next) && typeof selectionStart === 'number') {
      next.setSelectionRange(selectionStart, selectionEnd ?? selectionStart);
    }
    replay(keys.slice(keys === earlier ? start : 0));
  };
}
