/**
 * Moves a window above everything that is open. A modal dialog, such as that of a maximised chart, makes all other
 * elements inert, so above one the window gets a dialog of its own. Returns the function that moves it back into the
 * page.
 */
export function standOnTop(element: HTMLElement): () => void {
  const isBelowDialog = document.querySelector('dialog[open]') !== null;
  // Of two windows, the later one in the document covers the other.
  if (element.nextSibling) document.body.append(element);
  if (!isBelowDialog) return () => {};
  const host = document.createElement('dialog');
  host.className = 'vq-customizer-host';
  host.setAttribute('closedby', 'none');
  // The window handles the key itself. The browser would close the dialog below.
  host.addEventListener('keydown', (event) => {
    if (event.key === 'Escape') event.preventDefault();
  });
  element.before(host);
  host.append(element);
  host.showModal();
  return () => {
    host.close();
    host.replaceWith(element);
  };
}
