import { MessageBus } from '#core/bus/messageBus';
import { LOGGER } from '#core/log/logger';
import { id } from '#core/values/ids';
import { moduleList } from '#metadata/holders/moduleList';
import { preferences } from '#metadata/preferences/preferences';

/**
 * Replaces a layout that the desktop doesn't have. Users of the phone may prefer one, and would get no header, and so
 * no way to log out.
 */
function preferKnownLayout(): void {
  const layout = preferences.getLayout();
  if (moduleList.getJsMetaData(`IMPL_APPL_${layout}_EXT`)) return;
  LOGGER.info(`The desktop has no application layout ${layout}, so it takes the layout TAB.`);
  preferences.setApplicaionLayout('TAB');
}

// At this event the preferences and the list of modules have loaded, but no module of a layout has been requested.
MessageBus.subscribe('vq.hybrid.lazyChanges', `knownLayout${id()}`, undefined, preferKnownLayout);
