import { MessageBus } from '#core/bus/messageBus';
import { vq } from '#core/root';
import { ownGlobal } from '#core/values/ownGlobal';
import { partWithId } from '#kit/document/elements/partWithId';
import { stepBack } from '#kit/document/history/historySteps';
import { $ } from '#kit/document/jquery';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LayoutContainerConfig } from '#workspace/contract/containers';
import { getGlobal } from '../session/sessionValues';
import { ownText } from '../values/ownText';
import './leaveForOrder.css';
import { forgetOrder } from './placeInList';

const topic = 'LAYOUT_CHANGE';

/** Shows the text above the next screen, if that is the expected one. */
function tellOnArrival(text: string, workspaceId: string): void {
  const scope = {};
  const leftId = workspaceMetadata.getCurrentWorkspaceId();
  MessageBus.subscribe(topic, 'leaveForOrder', scope, ({ WORKSPACE_ID }: LayoutContainerConfig) => {
    // The screen that the user leaves may still be opening.
    if (WORKSPACE_ID === leftId) return;
    MessageBus.unsubscribe(topic, 'leaveForOrder', scope);
    if (WORKSPACE_ID !== workspaceId) return;
    $('<p class="zav-next-step" role="status">')
      .text(ownText(text))
      .insertAfter(partWithId('breadCrumb'));
  });
}

/**
 * Goes back if the step before shows this workspace, and returns whether it does. A second step to the same screen would
 * take the back key two presses to leave. An older browser doesn't tell what was before.
 */
export function stepBackTo(workspaceId: string): boolean {
  const navigation = ownGlobal('navigation');
  const index = navigation?.currentEntry?.index ?? 0;
  const before = navigation?.entries()[index - 1]?.url;
  const isBefore = before?.includes(`#WORKSPACE_ID=${workspaceId}`) === true;
  if (isBefore) stepBack();
  return isBefore;
}

/**
 * Leaves a screen that lacks the order it is about, as when the user has opened it from the side bar or has reloaded
 * the page. The order opened last shows, or else the list. The text, if given, says what to do there. The back key then
 * skips the screen that was left.
 */
export function leaveForOrder(nextStep?: string): void {
  // The text would be out of sight if the list returned to an order.
  forgetOrder();
  const WORKSPACE_ID = getGlobal('orderNo') ? 'ORDER_SUMMARY' : 'ORDERS_WS';
  if (!stepBackTo(WORKSPACE_ID) && !vq.HashManager?.updateHash({ WORKSPACE_ID }, true)) return;
  if (nextStep) tellOnArrival(nextStep, WORKSPACE_ID);
}
