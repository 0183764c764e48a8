import { getClickPause } from '#core/registries/menuHandlers';
import { isEmpty } from '#core/values/kinds';
import { withFormContainers } from '#kit/launching/withForm';
import { runMenuHandler } from '#kit/menus/menuEntries';
import { handlerConfigurationOf, type MenuEntry } from './menuEntry';

interface Clicked {
  /** The time of the last click that was handled. */
  eventRasiedTimeStamp?: number | null;
}

/** Handles a click. It runs with the tool or entry as `this`, so that each has its own pause between clicks. */
export function menuclickHandler(this: Clicked, entry: MenuEntry): void {
  const now = performance.now();
  const last = this.eventRasiedTimeStamp ?? Number.NEGATIVE_INFINITY;
  if (now < last + getClickPause()) return;
  this.eventRasiedTimeStamp = now;
  if (!isEmpty(entry.containerId)) {
    callFormContainerHandler(entry);
    return;
  }
  runMenuHandler(entry.itemId, handlerConfigurationOf(entry), entry.app_shortcut_id);
}

export function callFormContainerHandler({ containerId }: MenuEntry): void {
  if (containerId) withFormContainers((containers) => containers.getWindow(containerId));
}
