import { ownGlobal } from '#core/values/ownGlobal';
import { loadDefaultApp } from './defaultApps';

/**
 * Opens the next app after a transaction, which the current form or else the layout determines.
 * Returns whether there is one.
 */
export function openNextApp(): boolean {
  const container = ownGlobal('WUXFORMCONTAINER')?.getActiveFormContainer();
  return container?.loadDefaultApp ? container.loadDefaultApp() : loadDefaultApp();
}

/** Screens call this after a transaction. The desktop also restores the widget's own content. */
export function loadContextApp(_widget: { appWidget?: string }): void {
  openNextApp();
}
