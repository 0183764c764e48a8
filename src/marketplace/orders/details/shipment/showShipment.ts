/*
 * Opens a window about one shipment: the ids on the given control select it in the shared order
 * record, which then supplies the template's data.
 */
import { bundleText } from '#core/texts/bundleText';
import { isPhone } from '../../../common/screens/isPhone';
import { showTemplate } from '../../../common/screens/templateWindow';
import { orderDetails } from '../../record/orderDetails';
import '../parts/helpers';
import '../../../common/styles/screenParts';
import './shipment_details.vqtpl';
import './shipment.css';

/** Shows the dispatch, the payment and the products of the shipment that a control names. */
export function showShipment({ dataset }: HTMLElement): Promise<void> {
  const { consigneeId = '', shipmentId = '' } = dataset;
  // Neither getter below takes an id, so the selection has to be stored before the template's data
  // is read.
  orderDetails.setSelectedShippment(consigneeId, shipmentId);
  const file = isPhone() ? 'shipment_details_mobile.vqtpl' : 'shipment_details.vqtpl';
  const title = bundleText('fulfilment', 'DETAILS') || 'Details';
  return showTemplate(title, file, {
    shipment: orderDetails.getSelectedShippment(),
    order_items: orderDetails.getOrderItems(),
  });
}
