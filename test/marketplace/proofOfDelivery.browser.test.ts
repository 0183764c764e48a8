import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '#core/dialogs/dialog';
import { ns } from '#core/values/namespace';
import type { FormManager } from '#forms/manager/formManager';
import '#marketplace/orders/details/delivery/proofOfDelivery';
import { orderDetails } from '#marketplace/orders/record/orderDetails';
import { widgets } from '#workspace/widgets/widgets';
import { openMarket } from '../market/market';
import { replace } from '../replace';
import { openForm } from '../suites/forms/stage';
import '../suites/phone/forms/driver';

interface Operations {
  updatePPOD(form: FormManager): Promise<void>;
}

const update = { INPUT_ACTION: 'UPDATE_INVOICE' };

const press = (name: string) => {
  const button = page.getByRole('button', { name }).element() as HTMLElement;
  button.click();
  button.click();
};

const readMessage = async (text: string) => {
  await expect.element(page.getByRole('dialog').getByText(text)).toBeVisible();
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
};

test('a proof of delivery is sent once, and a refused one can be sent again', async () => {
  const market = await openMarket();
  const exit = vi.fn();
  vi.stubGlobal('WUXFORMCONTAINER', { exit });
  const form = await openForm({
    formId: 'CONSIGNMENT_DETAILS_FORM',
    modelData: { INVOICE_NO: 'INV-7', shipment_number: 'S1' },
  });
  const consignees = [{ shipments: [{ number: 'S1' }] }];
  orderDetails.assignOrderDetails({ number: '1010', consignees });
  press('Delivered in full');
  form.model.setValue('DELIVERY_DATE', '05/02/2026');

  // A colleague may have recorded it already, which only the reloaded order shows.
  const refresh = vi.fn();
  const getWidget = (id: string) => (id === 'ORDER_SUM_FULL_APP' ? { refresh } : undefined);
  replace(widgets, 'getWidget', getWidget as never);
  await market.answer(update, { json: { responseCode: 'FAIL', message: 'Closed <b>today</b>' } });
  press('Delivered in full');
  await readMessage('Closed today');
  expect(exit).not.toHaveBeenCalled();
  expect(refresh).toHaveBeenCalledOnce();

  await market.answer(update, { json: { responseCode: 'SUCCESS', message: 'Stored' } });
  // The sample's form has no button for a delivery in part, but others may.
  const operations = ns('vq.form.consignmentDetailsForm') as Operations;
  void operations.updatePPOD(form);
  void operations.updatePPOD(form);
  await vi.waitFor(() => expect(exit).toHaveBeenCalledOnce());
  const [first, second] = (await market.untilRequested(update, 2)).map(({ fields }) => fields);
  expect(first).toMatchObject({
    orderNo: '1010',
    shipment_number: 'S1',
    DELIVERY_DATE: expect.stringMatching(/^2026-02-05T00:00:00/),
  });
  expect(first).not.toHaveProperty('invoice_No');
  expect({ ...second, GEO_LOCATION: '' }).toEqual({ ...first, GEO_LOCATION: '' });

  orderDetails.assignOrderDetails(undefined);
  press('Delivered in full');
  await readMessage('Something went wrong.');
  await market.untilRequested(update, 2);
});
