/*
 * Gives the widget above the units one record about the contract and the consignee, built from the
 * chosen service, and hands its drawn trail on to be moved to the top of the workspace.
 */
import type { Owner } from '#core/components/lifetime';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { loadOnArrival } from '../chosen/arrival';
import type { ChosenService } from '../chosen/chosenService';
import { currentSide } from '../sides';
import { moveTrail } from '../trail/serviceTrail';
import './consumable_meta_info.vqtpl';

const infoId = 'CONSUMABLE_IDENTITY_META_INFO_APP';

/** Returns the record that describes the service and the consignee of the units. */
const serviceInfo = ({ order, item, consignee }: ChosenService) => ({
  contract_number: order.contract?.number,
  start_date: order.contract?.start_date,
  end_date: order.contract?.end_date,
  service_provider: order.seller?.name,
  service_name: item?.title ?? '',
  consignee_name: consignee?.shipping_address?.name ?? '',
  isSeller: currentSide() === 'Seller',
});

loadOnArrival(infoId, (service) => ({
  records: [serviceInfo(service)],
  isSummary: true,
  dataMerge: false,
}));

// The handler is a plain function because it needs the widget as "this": moveTrail ties the
// removal of the trail to the end of that owner, and an arrow function would have none to pass.
VWEH.registerHandler(
  infoId,
  VWEC.AFTER_TEMPLATE_LOAD,
  function (this: Owner, { elem }: { elem: HTMLElement }) {
    moveTrail(this, elem, 'Resources_bread_crumb');
  },
);
