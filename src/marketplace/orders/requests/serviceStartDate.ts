import dayjs from 'dayjs';
import '#core/dates/dateText';
import { $ } from '#kit/document/jquery';
import { showDialogBox } from '../../common/screens/dialogBox';
import { orderRefresher } from '../details/refreshOrder';
import { isViewSuccess } from './answers';
import { changeInView } from './requests';
import { showFailure } from './showFailure';

/** Tells the server on which day, in the form "DD/MM/YYYY", the seller has started a service. */
export async function updateServiceStartDate(contract_number: string, day: string): Promise<void> {
  const UPDATE_SERVICE_START_DATE = dayjs(day, 'DD/MM/YYYY').format();
  // If the user has left the order before the answer arrives, this link is gone, and the click does nothing.
  const wayBack = $('[data-item-id="gotoOrders"]');
  const refresh = orderRefresher();
  const result = await changeInView(
    'SERVICES_VIEW',
    { UPDATE_SERVICE_START_DATE },
    { contract_number },
    refresh,
  );
  if (!result) return;
  if (!isViewSuccess(result)) {
    showFailure(result, 'Error while updating service start date', refresh);
    return;
  }
  showDialogBox('SUCCESS', 'Success', result.message, () => wayBack.trigger('click'));
}

Object.assign(globalThis, { updateServiceStartDate });
