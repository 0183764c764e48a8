/**
 * Puts a window above all that is open. A modal dialog, as around a maximised chart, makes everything else
 * inert, so above one the window stands in a dialog of its own. Returns what takes it back to the page.
 */
export function standOnTop(element: HTMLElement): () => void {
  const isBelowDialog = document.querySelector('dialog[open]') !== null;
  // Of two windows the later element lies on top.
  if (element.nextSibling) document.body.append(element);
  if (!isBelowDialog) return () => {};
  const host = document.createElement('dialog');
  host.className = 'vq-customizer-host';
  host.setAttribute('closedby', 'none');
  // The window itself answers to the key, and the browser would close the dialog below.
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
