import { showDialogBox } from '../../common/screens/dialogBox';
import { isPhone } from '../../common/screens/isPhone';
import { processOrder } from '../acceptance/processOrder';
import { OrderDialog } from '../dialog/orderDialog';
import { otherReason, rejectedReason } from './rejectedReason';
import '../../common/styles/screenParts';
import './order_rejection.vqtpl';
import './rejection.css';

const textIn = (field: JQuery): string => String(field.val() ?? '');

/** Opens the window in which a seller declines an order with a reason for the buyer. */
export async function declineOrder({ dataset }: HTMLElement, widgetId: string): Promise<void> {
  const { orderNo = '', offeringType = '' } = dataset;
  const dialog = await OrderDialog.open({
    orderNo,
    widgetId,
    title: 'Decline Order',
    file: isPhone() ? 'order_rejection_mobile.vqtpl' : 'order_rejection.vqtpl',
    data: { orderNo, offeringType },
    footerId: 'proceed_to_e-Sign',
  });
  const choice = dialog.frame.find('[data-item-id="reject_reason_selection"]');
  const ownReason = dialog.frame.find('[data-item-id="reject_reason_others"]');
  const rejectionReasonHandler = () => {
    const isOwn = textIn(choice) === otherReason;
    ownReason.prop({ hidden: !isOwn, required: isOwn });
  };
  choice.on('change', rejectionReasonHandler);
  dialog.setFooter('decline_order', true);
  dialog.onTap(dialog.footer, async () => {
    const reason = rejectedReason(textIn(choice), textIn(ownReason));
    if (reason) await processOrder('DECLINE_ORDER', dialog, reason);
    else showDialogBox('USERDEFINED', 'Warning', 'Please Provide valid  reason');
  });
}
