type TextControl = HTMLInputElement | HTMLTextAreaElement;

const isTextControl = (element: Element | null): element is TextControl =>
  (element instanceof HTMLInputElement || element instanceof HTMLTextAreaElement) &&
  !element.readOnly;

/**
 * The keys that have been pressed under masks since a control took the last one: characters as such, and other keys by
 * their codes. A masked element may go without its mask's end, so this isn't kept by each mask.
 */
let keys: string[] = [];

/** On some keyboards, Control and Alt together write a character. */
const writes = ({ key, ctrlKey, altKey, metaKey }: KeyboardEvent): boolean =>
  key.length === 1 && ctrlKey === altKey && !metaKey;

function isCovered(focused: Element | null): boolean {
  return Boolean(focused?.closest('.vq-mask, [inert]') || focused?.querySelector('.vq-mask'));
}

document.addEventListener(
  'keydown',
  (event) => {
    if (isCovered(document.activeElement)) keys.push(writes(event) ? event.key : event.code);
    else if (keys.length > 0) keys = [];
  },
  { capture: true },
);

const modifier = /^(Shift|Control|Alt|Meta|CapsLock)/;

/** What follows a key such as Tab is meant for another control. */
function textOf(pressed: string[]): string {
  let text = '';
  for (const key of pressed) {
    if (key.length === 1) text += key;
    else if (key === 'Backspace') text = text.slice(0, -1);
    else if (!modifier.test(key)) break;
  }
  return text;
}

/**
 * Call this when a mask covers the control to which the user is going on. The returned function writes there what they
 * have typed since, once it has the focus. Otherwise an amount would lack its first digits.
 */
export function keepTyping(control: Element | null): (next?: Element) => void {
  const isInUse = isTextControl(control) && control === document.activeElement;
  const { selectionStart, selectionEnd } = isInUse ? control : {};
  const earlier = keys;
  const start = keys.length;
  return (next) => {
    // If code has led the user to another control, the text isn't meant for that one.
    if (next !== control || next !== document.activeElement || !isTextControl(next)) return;
    // Many fields select their content when they get the focus, so that the next letter would replace it.
    if (typeof selectionStart === 'number') {
      next.setSelectionRange(selectionStart, selectionEnd ?? selectionStart);
    }
    const text = textOf(keys.slice(keys === earlier ? start : 0));
    keys = [];
    if (text) document.execCommand('insertText', false, text);
  };
}
