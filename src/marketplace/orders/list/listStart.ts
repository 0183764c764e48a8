import { vq } from '#core/root';
import { appDetailsSettled } from '#device/startUp/detailsRequest';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { noteScreen } from '#workspace/utilities/noteScreen';
import { switchWidget } from '../../common/lists/switchWidget';
import { beginReturn } from '../../common/orders/placeInList';
import { getGlobal, setGlobal } from '../../common/session/sessionValues';
import { userDetails } from '../../common/session/userDetails';
import type { OrderListApp } from './listApp';
import { paymentRedirectHandler } from './paymentReturn';

/**
 * The first list may start before the server has sent the user's details. If the user has gone on by then, the next list
 * asks, since the question leads away from what they are doing.
 */
async function askForProfile(): Promise<void> {
  const isStillHere = noteScreen();
  await appDetailsSettled();
  if (!vq.zav.isProfileUpdateFlag || !userDetails.isSeller() || !isStillHere()) return;
  const { showProfileReminder } = await import('./profileReminder');
  showProfileReminder();
}

/**
 * Shows the list that the user has chosen last. By default that is the list of goods. In any other workspace, such as
 * one that the user has made, each list shows what its name says.
 */
export function startList({ WIDGET_ID, elem }: OrderListApp): void {
  if (WIDGET_ID === 'ORDERS_APP') void askForProfile();
  else setGlobal('serviceRendered', 'true');
  const hasChoice = workspaceMetadata.getCurrentWorkspaceId() === 'ORDERS_WS';
  const targetWidgetId = (hasChoice && getGlobal('ordersAppName')) || WIDGET_ID;
  // A message above this list would disappear together with it.
  if (targetWidgetId === WIDGET_ID) {
    beginReturn();
    paymentRedirectHandler();
    // The app has reloaded below the payment page, and can't hear how the payment ends.
    if (getGlobal('isChargeBeingPaid')) {
      void import('../payment/comingBack').then((payment) => payment.reloadAfterPayment(WIDGET_ID));
    }
  } else switchWidget({ sourceWidgetId: WIDGET_ID, targetWidgetId, widgetContainer: elem });
}
