import { vq } from '#core/root';
import { isFunction } from '#core/values/kinds';
import { openAddress } from '#kit/actions/addresses';
import { addOperations } from '#kit/actions/operations';
import { missingStep } from '#kit/windows/missingStep';
import { downloadDocument } from './documents/downloads';
import './messages/messageNames';
import { openOrder } from './orders/openOrder';
import { getValueForKey } from './session/settings';

/** Some operations come with later modules, and screens may replace them. */
function run(owner: object, name: string, ...given: unknown[]): void {
  const operation = (owner as Record<string, unknown>)[name];
  if (isFunction(operation)) operation(...(given as never[]));
  else missingStep(name, true);
}

/** Opens a document of an order by its number, which this query field carries. */
const openDocument =
  (operation: string, field: string) =>
  (number: string): void =>
    run(globalThis, operation, `/fulfilment/fds?${field}=${encodeURIComponent(number)}`);

/**
 * The marketplace's links and buttons run these operations, by the name that their templates give.
 */
addOperations({
  partner: (key) => run(vq.zav, 'redirectToPartner', key),
  bids: (key) => run(vq.zav, 'launchBidsPage', getValueForKey(key)),
  // The values may arrive after the head. A key without one is used as it stands.
  address: (key) => openAddress(String(getValueForKey(key) || key)),
  incidents: () => run(vq.zav, 'launchIncidentPage'),
  incident: (id) => run(vq.zav, 'launchIncidentById', id),
  'incidents-back': () => run(globalThis, 'backtoActionTab'),
  respond: (incidentId) => run(globalThis, 'respondToSCN', incidentId),
  'incident-document': (address) => {
    const [incidentId = '', ...reference] = address.split('/');
    run(vq.zav, 'downloadURL', incidentId, reference.join('/'));
  },
  'incident-order': (number) =>
    run(
      globalThis,
      'openPDF',
      `${getValueForKey('ADMIN_ORDER_DETAILS')}${encodeURIComponent(number)}`,
    ),
  receipt: openDocument('downloadPaymentReceipt', 'contractNumber'),
  guarantee: openDocument('downloadEPBG', 'contract_number'),
  guaranteeDoc: openDocument('downloadEPBGDoc', 'sequenceNumber'),
  shipment: openDocument('downloadShipment', 'shipmentNumber'),
  contract: (contractNumber) =>
    run(
      globalThis,
      'downloadContract',
      `${getValueForKey('YVO_CONTRACT_DOMAIN')}/fds?contractId=${encodeURIComponent(contractNumber)}`,
    ),
  document: downloadDocument,
  order: openOrder,
  bid: (path) => run(vq.zav, 'redirectToPartner', `${getValueForKey('NT_BID_DOMAIN')}/${path}`),
  vendor: () => run(vq, 'vendor'),
  'incident-policy': () => run(vq, 'dwnldIM'),
  'ceo-message': () => run(vq, 'ceoMessage'),
  logout: () => run(globalThis, 'logoutUser'),
});
