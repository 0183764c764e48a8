import { formatDate, readDate } from '#core/dates/dateText';
import { readCalendarDay } from '#core/dates/dateTimes';
import { requestFormat } from '#core/dates/typedDates';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { FormListener, registerFormListener } from '../../../common/forms/formListener';
import { closeForm } from '../../../common/forms/openForm';
import { guardButtons } from '../../../common/screens/formGuard';
import { orderDetails } from '../../record/orderDetails';
import { orderRefresher } from '../refreshOrder';
import { tellOutcome } from './outcome';
import { sendDelivery } from './sendDelivery';

const buttons = ['UPDATE_POD_BTN', 'UPDATE_PPOD_BTN'];

/** A shipment arrives between its dispatch and today. */
function limitDay({ model }: FormManager) {
  const shipment = orderDetails.findShipment(model.getValue('shipment_number'));
  const dispatch = readCalendarDay(shipment?.shipped_at);
  return {
    DELIVERY_DATE: {
      minValue: dispatch && formatDate(dispatch, requestFormat),
      maxValue: formatDate(new Date(), requestFormat),
    },
  };
}

async function record(form: FormManager): Promise<void> {
  if (!form.isFormValid()) return;
  const refresh = orderRefresher();
  const result = await sendDelivery({
    shipment_number: form.model.getValue('shipment_number'),
    day: readDate(String(form.model.getValue('DELIVERY_DATE')), requestFormat),
  });
  if (!result) return;
  if (tellOutcome(result)) closeForm(form);
  // After a refusal this shows whether a colleague has recorded the delivery already.
  refresh();
}

const update = (form: FormManager): Promise<void> =>
  guardButtons(form, buttons, () => record(form));

/** The form that records when a shipment has arrived, wholly or in part. The server takes both in the same way. */
class ConsignmentListener extends FormListener {
  static readonly updatePOD = update;
  static readonly updatePPOD = update;

  registerHandlers(): void {
    this.fm.registerHandler(VFEC.PRE_INITIALIZE, limitDay);
    for (const button of buttons) this.fm.registerHandler(VFEC.CLICK, button, update);
  }
}

registerFormListener(
  'CONSIGNMENT_DETAILS_FORM',
  ConsignmentListener,
  'vq.form.consignmentDetailsForm',
);
