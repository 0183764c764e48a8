/*
 * Connects the activity log with the orders that it links to. A tap on a link notes the order and
 * asks for the list's current page, and the next complete drawing scrolls back to that order. The
 * note lives in this module, so it outlasts the elements of the list.
 */
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { ListAnswer } from '#core/store/listAnswer';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { controlsIn } from '#kit/document/markup/controls';
import { isListView } from '#workspace/contract/listView';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import { setNoDataResponse } from '../../common/lists/answers';
import { askForPage } from '../../common/lists/listHook';
import './activityLog.css';
import './activity_log.vqtpl';

const widgetId = 'ACTIVITY_LOG_APP';

/** The order that was opened from this list, until the list shows again. */
let openedOrder: string | undefined;

/** Leads a user who comes back from an order to the entry from which they opened it. */
function followLinks(
  this: WidgetApp,
  { elem, isLastRecord }: { elem: HTMLElement; isLastRecord: boolean },
): void {
  // Before the last record is drawn, the link that is looked for may not be there yet.
  if (!isLastRecord) return;
  const links = $(controlsIn(elem, '.order-details-link'));
  const link = links.toArray().find(({ dataset }) => dataset.orderNo === openedOrder);
  // Cleared even if no link matches, so that a later drawing doesn't scroll to an old order.
  openedOrder = undefined;
  link?.scrollIntoView({ block: 'center' });
  // Removing the earlier listeners by their namespace keeps a link from getting two when this runs
  // again on the same elements.
  links.off('.activities').on(
    'click.activities',
    onFirstTap(({ currentTarget }) => {
      openedOrder = currentTarget.dataset.orderNo;
      // Other renderers have no page to ask for, so for them the tap just notes the order.
      if (isListView(this.renderer)) askForPage(widgetId, this.renderer.getCurrentPage());
    }),
  );
}

VWEH.registerHandler(widgetId, VWEC.AFTER_TEMPLATE_LOAD, followLinks);
VWEH.registerHandler(
  widgetId,
  VWEC.AFTER_DATA_LOAD,
  (_id: string, _params: unknown, _network: unknown, answer: ListAnswer) =>
    setNoDataResponse(answer),
);
