import dayjs from 'dayjs';
import '#core/dates/dateText';
import { htmlEncode } from '#core/values/texts';
import { $ } from '#kit/document/jquery';
import { showDialogBox } from '../../common/screens/dialogBox';
import { isViewSuccess } from './answers';
import { askView } from './requests';

const backToOrders = () => $('[data-item-id="gotoOrders"]').trigger('click');

/** Tells the server the day, written "DD/MM/YYYY", on which the seller has begun with a service. */
export async function updateServiceStartDate(contract_number: string, day: string): Promise<void> {
  const UPDATE_SERVICE_START_DATE = dayjs(day, 'DD/MM/YYYY').format();
  const result = await askView('SERVICES_VIEW', { UPDATE_SERVICE_START_DATE, contract_number });
  if (!result) return;
  const message = htmlEncode(result.message);
  if (isViewSuccess(result)) showDialogBox('SUCCESS', 'Success', message, backToOrders);
  else showDialogBox('ERROR', 'Error', message || 'Error while updating service start date');
}

Object.assign(globalThis, { updateServiceStartDate });
