import { areAlike } from '../../../../common/templateHelpers/operators';
import { amountText, decimalOf } from '../../../../common/values/decimals';
import type { ChosenService } from '../../../chosen/chosenService';
import type { ServiceStore } from '../../../serviceStore';

/** All SLA amounts of a service together may deduct at most this share of its value. */
const capShare = '0.1';

type SlaValues = Pick<
  ServiceStore,
  | 'SELECTED_ORDER_ITEM_ID'
  | 'sla_total_amount'
  | 'crac_deduction_total_amount'
  | 'AggCycleActiveStatus'
>;

/** Compares the consignee's deductions with the value of the consignee's share of the service. */
export function slaSummary({ order, consignee }: ChosenService, store: SlaValues) {
  const share = consignee?.parentShipment?.shipment_items?.find(({ order_item_id }) =>
    areAlike(order_item_id, store.SELECTED_ORDER_ITEM_ID),
  );
  const value = decimalOf(share?.totalPrice?.value);
  const cap = value.times(capShare);
  return {
    Order_Number: order.contract?.number,
    order_total_value: amountText(value),
    order_total_SLA_value: amountText(cap),
    Order_SLA_Document: '<h1>This is SLA document</h1>',
    Order_SLA_amount_consumned: amountText(store.sla_total_amount),
    Order_SLA_amount_remaining: amountText(cap.minus(decimalOf(store.sla_total_amount))),
    crac_deduction_total_amount: amountText(store.crac_deduction_total_amount),
    AggCycleStatus: store.AggCycleActiveStatus,
  };
}
