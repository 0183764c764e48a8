import dayjs from 'dayjs';
import '#core/dates/dateText';
import { htmlEncode } from '#core/values/texts';
import { $ } from '#kit/document/jquery';
import { showDialogBox } from '../../common/screens/dialogBox';
import { isViewSuccess } from './answers';
import { askView } from './requests';

const backToOrders = () => $('[data-item-id="gotoOrders"]').trigger('click');

/** Tells the server the day, written "DD/MM/YYYY", on which the seller has begun with a service. */
export function updateServiceStartDate(contract_number: string, day: string): void {
  const UPDATE_SERVICE_START_DATE = dayjs(day, 'DD/MM/YYYY').format();
  const fields = { UPDATE_SERVICE_START_DATE, contract_number };
  askView('SERVICES_VIEW', fields, (result) => {
    const message = htmlEncode(result.message);
    if (isViewSuccess(result)) showDialogBox('SUCCESS', 'Success', message, backToOrders);
    else showDialogBox('ERROR', 'Error', message || 'Error while updating service start date');
  });
}

Object.assign(globalThis, { updateServiceStartDate });
