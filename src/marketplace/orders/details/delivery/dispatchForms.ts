import { closeFormAround, type FormSettings, openForm } from '../../../common/forms/openForm';
import { guardTaps } from '../../../common/screens/tapGuard';
import { orderDetails } from '../../record/orderDetails';
import type { DetailsApp } from '../detailsApp';

/** The title is that of the form's container. */
const open = (form: Omit<FormSettings, 'title'>): Promise<unknown> =>
  openForm({ title: '', ...form });

export function openDispatch({ dataset }: HTMLElement): Promise<unknown> {
  const { consigneeId = '', shipmentId = '' } = dataset;
  orderDetails.setSelectedShippment(consigneeId, shipmentId);
  return open({
    formId: 'INVOICE_DETAILS_FORM',
    containerId: 'INVOICE_DETAILS_CONT',
    container: { width: '90%' },
  });
}

interface DispatchRow {
  SERIAL_NO?: unknown;
  INVOICE_NO?: unknown;
  shipment_number?: unknown;
}

/** A tap on a dispatch of the list opens the form for its proof of delivery, in place of the form with the list. */
export function openProof(
  this: DetailsApp,
  _columnId: string,
  _value: unknown,
  row?: DispatchRow,
): Promise<void> | undefined {
  if (!row) return;
  const { SERIAL_NO, INVOICE_NO, shipment_number } = row;
  return guardTaps([this.elem], () => {
    closeFormAround(this.elem);
    return open({
      formId: 'CONSIGNMENT_DETAILS_FORM',
      containerId: 'CONSIGNMENT_DETAILS_CONT',
      container: { width: 900 },
      modelData: { SERIAL_NO, INVOICE_NO, shipment_number },
    });
  });
}
