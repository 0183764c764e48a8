import type { Panel } from '../toolkit/panel/panel';
import { stateStore } from '../toolkit/state/stateStore';
import { Tabs } from '../toolkit/tabs/tabs';

const key = 'savedWorkspace';

/** Lets a workspace open when the app has reloaded. A new one is only known by the name that the user has given. */
export const openAfterReload = (name: string): void => stateStore.set(key, name.trim());

/** Opens the tab of the workspace that was saved just before this start, if there is one. */
export function openSavedWorkspace(tabs?: unknown): void {
  const name = stateStore.get<string>(key);
  stateStore.clear(key);
  if (!name || !(tabs instanceof Tabs)) return;
  const saved = tabs.items.findLast((tab) => (tab as Panel).title?.trim() === name);
  if (saved) tabs.setActiveTab(saved);
}
