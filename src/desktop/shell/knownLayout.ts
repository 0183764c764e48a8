import { MessageBus } from '#core/bus/messageBus';
import { LOGGER } from '#core/log/logger';
import { id } from '#core/values/ids';
import { moduleList } from '#metadata/holders/moduleList';
import { preferences } from '#metadata/preferences/preferences';

/**
 * Users of the phone may prefer a layout that the desktop lacks. It would leave them without a header, and so
 * without a way to log out.
 */
function preferKnownLayout(): void {
  const layout = preferences.getLayout();
  if (moduleList.getJsMetaData(`IMPL_APPL_${layout}_EXT`)) return;
  LOGGER.info(`The desktop has no application layout ${layout}, so it takes the layout TAB.`);
  preferences.setApplicaionLayout('TAB');
}

// The preferences and the list of modules are in by then, and no module of a layout has been asked for.
MessageBus.subscribe('vq.hybrid.lazyChanges', `knownLayout${id()}`, undefined, preferKnownLayout);
