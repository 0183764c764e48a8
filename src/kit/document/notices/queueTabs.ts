/*
 * Writes request totals into the tab strips of container widgets, finding each tab by an id built
 * from the container and its child.
 */
import type { QueueTabs } from '#forms/requestModels/queues/enquiryWidgetHandler';
import type { WidgetManager } from '#workspace/widgets/widgetManager';
import { $ } from '../jquery';
import './queueTabs.css';

const elementOf = ({ widgetObject }: WidgetManager) => $(widgetObject.widgetDOM as JQuery);

function countOf(container: WidgetManager, childId: string): JQuery {
  // For container W1 and child Q7 this gives childApp_W1_Q7_TabStrip.
  const tab = CSS.escape(`childApp_${container.widgetId}_${childId}_TabStrip`);
  return elementOf(container).find(`[data-item-id="${tab}"] a`).first().find('.tabs-count');
}

/** Shows the number of requests in the tab of each queue. */
export const queueTabs: QueueTabs = {
  showQueueTotal(category, queueId, total) {
    // jQuery takes text(undefined) as a request to read, so a missing total must become an empty
    // string to clear the old number.
    countOf(category, queueId).text(total ?? '');
  },
  showCategoryTotal(library, categoryId, total) {
    const block = $('<div class="count-inner">').text(total ?? '');
    countOf(library, categoryId).empty().append(block);
  },
  isOnPage: (queue) => elementOf(queue)[0]?.isConnected ?? false,
};
