import { goToStop, nextTabStop } from '#kit/document/tabStops/nextTabStop';

type TextControl = HTMLInputElement | HTMLTextAreaElement;

/** Leaves out check boxes and the like: the browser would take the user from there back to the text before. */
const isTextControl = (element: Element | null): element is TextControl =>
  element?.matches('input:read-write, textarea:read-write') ?? false;

/**
 * The keys that have been pressed under masks since a control took the last one. A masked element may go without its mask's
 * end, so this isn't kept by each mask.
 */
let keys: string[] = [];

/** Stands among the keys for a press on a mask, which hides from the browser what lies below. */
const pressElsewhere = 'Press';

/** Returns a character as such, and other keys as "Shift+Tab". On some keyboards, Control and Alt together write one. */
function nameOf({ key, ctrlKey, altKey, metaKey, shiftKey }: KeyboardEvent): string {
  const isCommand = metaKey || ctrlKey !== altKey;
  if (key.length === 1) return isCommand ? `Control+${key}` : key;
  return shiftKey ? `Shift+${key}` : key;
}

/** Some fields, such as one for an e-mail address, have no range. */
function select(control: TextControl, start: number | null, end = start): void {
  if (control.selectionStart !== null) control.setSelectionRange(start, end);
}

/** What keys other than characters do in a text. */
const edits: Partial<Record<string, (control: TextControl) => void>> = {
  Backspace: () => document.execCommand('delete'),
  Delete: () => document.execCommand('forwardDelete'),
  Enter: (control) =>
    control.matches('textarea') && document.execCommand('insertText', false, '\n'),
  'Control+a': (control) => control.select(),
  Home: (control) => select(control, 0),
  End: (control) => select(control, control.value.length),
  'Shift+Home': (control) => select(control, 0, control.selectionEnd),
  'Shift+End': (control) => select(control, control.selectionStart, control.value.length),
};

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
    if (!isCovered(document.activeElement)) {
      if (keys.length > 0) keys = [];
      return;
    }
    keys.push(nameOf(event));
    if (event.key === 'Tab' && keepsTab()) event.preventDefault();
  },
  { capture: true },
);

document.addEventListener(
  'mousedown',
  ({ target }) => {
    if ((target as Element).closest('.vq-mask')) keys.push(pressElsewhere);
  },
  { capture: true },
);

document.addEventListener(
  'paste',
  ({ clipboardData }) => {
    const text = clipboardData?.getData('text/plain') ?? '';
    if (isCovered(document.activeElement)) keys.push(...text.trim());
  },
  { capture: true },
);

/** Does in the control that has the focus what the keys would have done, and goes on to where each Tab would have led. */
function replay(pressed: string[]): void {
  keys = [];
  const control = document.activeElement;
  const end = pressed.findIndex((key) => key.endsWith('Tab') || key === pressElsewhere);
  for (const key of end < 0 ? pressed : pressed.slice(0, end)) {
    if (!isTextControl(control)) break;
    if (key.length === 1) document.execCommand('insertText', false, key);
    else edits[key]?.(control);
  }
  if (pressed[end] === pressElsewhere) {
    // What follows is meant for another control, so it must not go on here.
    if (isTextControl(control)) control.blur();
    return;
  }
  const next = end >= 0 && control && nextTabStop(control, pressed[end] === 'Shift+Tab');
  if (!next) return;
  goToStop(next);
  const rest = pressed.slice(end + 1);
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
      select(next, selectionStart, selectionEnd);
    }
    replay(keys.slice(keys === earlier ? start : 0));
  };
}
