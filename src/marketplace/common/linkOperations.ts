import { vq } from '#core/root';
import { isFunction } from '#core/values/kinds';
import { openAddress } from '#kit/actions/addresses';
import { addOperations } from '#kit/actions/operations';
import { tellFailedModule } from '#kit/windows/failedModule';
import { type DocumentOperation, downloadDocument } from './documents/downloads';
import './documents/openPDF';
import './messages/messageNames';
import { openOrder } from './orders/openOrder';
import './screens/incidents';
import './session/partnerPages';
import { getValueForKey } from './session/settings';

/** Returns an operation that opens a document of an order. The query field holds the order's number. */
const openDocument =
  (operation: DocumentOperation, field: string) =>
  (number: string): void =>
    globalThis[operation](`/fulfilment/fds?${field}=${encodeURIComponent(number)}`);

/** Runs an operation of the incidents' workspace. */
function runForIncident(owner: object, name: string, ...given: string[]): void {
  const operation = (owner as Record<string, unknown>)[name];
  if (isFunction(operation)) operation(...(given as never[]));
  else tellFailedModule(name);
}

/**
 * The marketplace's links and buttons run these operations, by the name that their templates give. Screens may
 * replace a global operation, so it is looked up at each tap.
 */
addOperations({
  partner: (key) => vq.zav.redirectToPartner(key),
  bids: (key) => vq.zav.launchBidsPage(String(getValueForKey(key))),
  // The values may arrive after the head. A key without a value is the address itself.
  address: (key) => openAddress(String(getValueForKey(key) || key)),
  incidents: () => vq.zav.launchIncidentPage(),
  incident: (id) => vq.zav.launchIncidentById(id),
  'incidents-back': () => runForIncident(globalThis, 'backtoActionTab'),
  respond: (incidentId) => runForIncident(globalThis, 'respondToSCN', incidentId),
  'incident-document': (address) => {
    const [incidentId = '', ...reference] = address.split('/');
    runForIncident(vq.zav, 'downloadURL', incidentId, reference.join('/'));
  },
  'incident-order': (number) =>
    globalThis.openPDF(`${getValueForKey('ADMIN_ORDER_DETAILS')}${encodeURIComponent(number)}`),
  receipt: openDocument('downloadPaymentReceipt', 'contractNumber'),
  guarantee: openDocument('downloadEPBG', 'contract_number'),
  guaranteeDoc: openDocument('downloadEPBGDoc', 'sequenceNumber'),
  shipment: openDocument('downloadShipment', 'shipmentNumber'),
  contract: (contractNumber) =>
    globalThis.downloadContract(
      `${getValueForKey('YVO_CONTRACT_DOMAIN')}/fds?contractId=${encodeURIComponent(contractNumber)}`,
    ),
  document: downloadDocument,
  order: openOrder,
  bid: (path) => vq.zav.redirectToPartner(`${getValueForKey('NT_BID_DOMAIN')}/${path}`),
  vendor: () => vq.vendor(),
  'incident-policy': () => vq.dwnldIM(),
  'ceo-message': () => vq.ceoMessage(),
  logout: () => globalThis.logoutUser(),
});
