import { isForeign } from './foreignParts';

const editors = ['html-editor', 'note-editable'];
const choices = ['checkbox', 'radio', 'file'];

function takesText(target: HTMLElement): boolean {
  return target.matches('input, textarea')
    ? !choices.includes((target as HTMLInputElement).type)
    : target.isContentEditable || editors.includes(target.className);
}

/** Another firm's page around the app has menus and keys of its own. */
function refuse(event: Event): void {
  if (isForeign(event.target as Element)) return;
  event.preventDefault();
  event.stopPropagation();
}

// Prevents the web view's own menu.
document.addEventListener('contextmenu', refuse);

// Outside a text field, the web view would use the key to go back and leave the screen.
document.addEventListener('keydown', (event) => {
  // For a field in a shadow tree, the event names the element around that.
  const [field = event.target] = event.composedPath();
  if (event.key === 'Backspace' && !takesText(field as HTMLElement)) refuse(event);
});
