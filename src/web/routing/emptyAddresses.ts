/**
 * Markup gives controls the address "#". The browser would follow it to the first workspace, and all that was
 * typed would be gone.
 */
function stay(event: MouseEvent): void {
  const control = (event.target as Element).closest?.('a, area');
  if (control?.getAttribute('href') === '#') event.preventDefault();
}

// A control may keep its clicks from travelling up to the document, so they are met on their way down.
document.addEventListener('click', stay, { capture: true });
