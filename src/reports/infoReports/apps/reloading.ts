/*
 * Refreshes the tree of reports and the list of generated ones. Loading the module subscribes both
 * to their topics, so a sender needs to know only the topic. The list can also be refreshed
 * directly, through the exported or the published function.
 */
import { MessageBus } from '#core/bus/messageBus';
import { publish } from '#core/registries/publish';
import { widgets } from '#workspace/widgets/widgets';
import { busNamespace, topics } from '../topics';

export const treeId = 'WGT_AVAIL_REPORT';
export const listId = 'WGT_GEN_REPORT';

/** Does nothing for a widget that is not on the screen. */
function reload(widgetId: string): void {
  widgets.getWidget(widgetId)?.refresh();
}

export const refreshGeneratedReportWidget = (): void => reload(listId);

MessageBus.subscribe(topics.reloadTree, busNamespace, null, () => reload(treeId));
MessageBus.subscribe(topics.reloadList, busNamespace, null, refreshGeneratedReportWidget);

publish('varnel.apps.generatedReportsPiggybackListner', { refreshGeneratedReportWidget });
