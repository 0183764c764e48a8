type TextControl = HTMLInputElement | HTMLTextAreaElement;

const isTextControl = (element: Element | null): element is TextControl =>
  (element instanceof HTMLInputElement || element instanceof HTMLTextAreaElement) &&
  !element.readOnly;

/** On some keyboards, Control and Alt together write a character. */
const writes = ({ key, ctrlKey, altKey, metaKey }: KeyboardEvent): boolean =>
  key.length === 1 && ctrlKey === altKey && !metaKey;

const modifiers = ['Shift', 'Control', 'Alt', 'AltGraph', 'Meta', 'CapsLock'];

/**
 * Keeps what the user types while a mask covers the control they are going on to. Otherwise an amount would lack its
 * first digits. The returned function writes it there, once that control has the focus.
 */
export function keepTyping(control: Element | null, shade: Element): (next?: Element) => void {
  const isInUse = isTextControl(control) && control === document.activeElement;
  const { selectionStart, selectionEnd } = isInUse ? control : {};
  let text = '';
  let hasLeft = false;

  function keep(event: KeyboardEvent): void {
    const { activeElement } = document;
    const isCovered = activeElement?.contains(shade) || activeElement?.closest('[inert]');
    // Elsewhere, the user types into another control.
    if (hasLeft || !isCovered) return;
    if (writes(event)) text += event.key;
    else if (event.key === 'Backspace') text = text.slice(0, -1);
    // What follows a key such as Tab is meant for another control.
    else hasLeft = !modifiers.includes(event.key);
  }

  document.addEventListener('keydown', keep, { capture: true });
  return (next) => {
    document.removeEventListener('keydown', keep, { capture: true });
    // If code has led the user to another control, the text isn't meant for that one.
    if (next !== control || next !== document.activeElement || !isTextControl(next)) return;
    // Many fields select their content when they get the focus, so that the next letter would replace it.
    if (typeof selectionStart === 'number') {
      next.setSelectionRange(selectionStart, selectionEnd ?? selectionStart);
    }
    if (text) document.execCommand('insertText', false, text);
  };
}
