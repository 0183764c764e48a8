import { getClickPause } from '#core/registries/menuHandlers';
import { isEmpty } from '#core/values/kinds';
import { withFormContainers } from '#kit/launching/withForm';
import { runMenuHandler } from '#kit/menus/menuEntries';
import { handlerConfigurationOf, type MenuEntry } from './menuEntry';

interface Clicked {
  /** Is the time of the last click that counted. */
  eventRasiedTimeStamp?: number | null;
}

/** Runs on the clicked tool or entry, so that each of them has a pause of its own. */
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
