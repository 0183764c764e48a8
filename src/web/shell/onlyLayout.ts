import { MessageBus } from '#core/bus/messageBus';
import { LOGGER } from '#core/log/logger';
import { preferences } from '#metadata/preferences/preferences';

const onlyLayout = 'STACK';

/** The start-up loads the module of the preferred application layout. The web pages have only this one. */
function preferOnlyLayout(): void {
  const preferred = preferences.getLayout();
  if (preferred === onlyLayout) return;
  LOGGER.warn(`There is no application layout ${preferred} here. ${onlyLayout} is used instead.`);
  preferences.setApplicaionLayout(onlyLayout);
}

MessageBus.subscribe('vq.hybrid.lazyChanges', 'vq.web.layout', undefined, preferOnlyLayout);
