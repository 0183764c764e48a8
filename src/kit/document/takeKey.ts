/**
 * Keeps a key that has done its work from everything around. By Escape, a window of the app would close as well, and so
 * would a dialog of the browser in which another firm's page shows the app, unless the default is prevented.
 */
export function takeKey(event: Pick<Event, 'preventDefault' | 'stopPropagation'>): void {
  event.preventDefault();
  event.stopPropagation();
}
