/**
 * Markup gives controls the address "#". Following it would open the first workspace, and lose all that the user has
 * typed.
 */
function stay(event: MouseEvent): void {
  const control = (event.target as Element).closest?.('a, area');
  if (control?.getAttribute('href') === '#') event.preventDefault();
}

// A control may stop its clicks from bubbling up to the document, so the document captures them.
document.addEventListener('click', stay, { capture: true });
