import { MessageBus } from '#core/bus/messageBus';
import { LOGGER } from '#core/log/logger';
import { preferences } from '#metadata/preferences/preferences';

const onlyLayout = 'STACK';

/** The start-up loads the module of the preferred application layout, and there is only this one here. */
function preferOnlyLayout(): void {
  const preferred = preferences.getLayout();
  if (preferred === onlyLayout) return;
  LOGGER.warn(`There is no application layout ${preferred} here. ${onlyLayout} takes its place.`);
  preferences.setApplicaionLayout(onlyLayout);
}

MessageBus.subscribe('vq.hybrid.lazyChanges', 'vq.web.layout', undefined, preferOnlyLayout);
