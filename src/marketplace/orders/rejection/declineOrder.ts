import { $ } from '#kit/document/jquery';
import { noteScreen } from '#workspace/utilities/noteScreen';
import { publishOperations } from '../../common/publishOperations';
import { isPhone } from '../../common/screens/isPhone';
import { drawContent } from '../../common/screens/templateWindow';
import { showOrderAcceptance } from '../acceptance/acceptanceWindow';
import { choiceIn, otherReason, ownReasonIn } from './rejectedReason';
import '../../common/styles/screenParts';
import './order_rejection.vqtpl';
import './rejection.css';

const { rejectionReasonHandler } = publishOperations({
  /** Shows the field for the seller's own reason while that is chosen. */
  rejectionReasonHandler(screen: HTMLElement | JQuery): void {
    const choice = choiceIn($(screen as HTMLElement));
    choice.on('change', () => {
      const isOwn = choice.val() === otherReason;
      ownReasonIn($(screen as HTMLElement)).prop({ hidden: !isOwn, required: isOwn });
    });
  },
});

/** Opens the window in which a seller declines an order with a reason for the buyer. */
export async function declineOrder(elem: HTMLElement, widgetId: string): Promise<void> {
  const { orderNo = '', offeringType = '' } = elem.dataset;
  const isStillHere = noteScreen();
  const file = isPhone() ? 'order_rejection_mobile.vqtpl' : 'order_rejection.vqtpl';
  const template = await drawContent(file, { orderNo, offeringType });
  rejectionReasonHandler(template);
  if (!isStillHere()) return;
  await showOrderAcceptance({ template, elem, action: 'DECLINE_ORDER', widgetId });
}
