import { loadDefaultApp } from './defaultApps';

/** After a transaction, the form on show may lead the user on, or else the layout. Returns whether one has done so. */
export function openNextApp(): boolean {
  const container = globalThis.WUXFORMCONTAINER?.getActiveFormContainer();
  return container?.loadDefaultApp ? container.loadDefaultApp() : loadDefaultApp();
}

/** Screens call this after a transaction. The desktop also gives the widget its own content back. */
export function loadContextApp(_widget: { appWidget?: string }): void {
  openNextApp();
}
