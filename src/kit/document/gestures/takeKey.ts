/**
 * Keeps a key that has done its work from everything around. By Escape, a window would close as well, and so would a dialog
 * of the browser, unless the default is prevented.
 */
export function takeKey(event: Pick<Event, 'preventDefault' | 'stopPropagation'>): void {
  event.preventDefault();
  event.stopPropagation();
}
