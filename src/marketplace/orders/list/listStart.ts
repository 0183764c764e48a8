import { showDialog } from '#core/dialogs/dialog';
import { vq } from '#core/root';
import { appDetailsSettled } from '#device/startUp/detailsRequest';
import { switchWidget } from '../../common/lists/switchWidget';
import { getGlobal, setGlobal } from '../../common/session/sessionValues';
import { userDetails } from '../../common/session/userDetails';
import type { ListApp } from './listApp';
import { paymentRedirectHandler } from './paymentReturn';

const incomplete = 'It seems your profile is not updated, Kindly update your profile';

/** The first list may start before the server has said who the user is. */
async function askForProfile(): Promise<void> {
  await appDetailsSettled();
  if (!vq.zav.isProfileUpdateFlag || !userDetails.isSeller()) return;
  const config = {
    dialogType: 'MESSAGE',
    dialogStyle: 'OK',
    modalId: 'UPDATE_PIN',
    modalClass: 'update_pin vq-modal__max',
    title: 'Update Profile',
    message: String(vq.zav.isProfileUpdateMsg || incomplete),
  };
  showDialog(config, () => vq.zav.redirectToPartner('NT_EDIT_PROFILE'));
}

/** The workspace begins with the goods also for a user who has left it at the services. */
export function startList({ WIDGET_ID, elem }: ListApp): void {
  if (WIDGET_ID === 'ORDERS_APP') void askForProfile();
  else {
    setGlobal('serviceRendered', 'true');
    // In a workspace of its own, too, this is the list that its head, search and filters mean.
    if (!getGlobal('ordersAppName')) setGlobal('ordersAppName', WIDGET_ID);
  }
  const targetWidgetId = getGlobal('ordersAppName') || WIDGET_ID;
  // A message above this list would go with it.
  if (targetWidgetId === WIDGET_ID) paymentRedirectHandler();
  else switchWidget({ sourceWidgetId: WIDGET_ID, targetWidgetId, widgetContainer: elem });
}
