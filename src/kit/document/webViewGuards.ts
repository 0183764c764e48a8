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

// The menu of the web view itself.
document.addEventListener('contextmenu', refuse);

// Outside of text the web view would take the key for a step back, out of the screen.
document.addEventListener('keydown', (event) => {
  if (event.key === 'Backspace' && !takesText(event.target as HTMLElement)) refuse(event);
});
