const editors = ['html-editor', 'note-editable'];
const choices = ['checkbox', 'radio', 'file'];

function takesText(target: HTMLElement): boolean {
  return target.matches('input, textarea')
    ? !choices.includes((target as HTMLInputElement).type)
    : target.isContentEditable || editors.includes(target.className);
}

function refuse(event: Event): void {
  event.preventDefault();
  event.stopPropagation();
}

// Prevents the web view's own menu.
document.addEventListener('contextmenu', refuse);

// Outside a text field, the web view would use the key to go back and leave the screen.
document.addEventListener('keydown', (event) => {
  if (event.key === 'Backspace' && !takesText(event.target as HTMLElement)) refuse(event);
});
