import { vq } from '#core/root';
import { isFunction } from '#core/values/kinds';
import { ownGlobal } from '#core/values/ownGlobal';
import { appDetailsSettled } from '#device/startUp/detailsRequest';
import { openAddress, openPage } from '#kit/actions/addresses';
import { addOperations } from '#kit/actions/operations';
import { tellFailedModule } from '#kit/windows/failedModule';
import { type DocumentOperation, downloadDocument } from './documents/downloads';
import './documents/openPDF';
import './messages/messageNames';
import { openOrder } from './orders/openOrder';
import './screens/incidents';
import { noteScreen } from '#workspace/utilities/noteScreen';
import './session/partnerPages';
import { getValueForKey } from './session/settings';

/** Returns an operation that opens a document of an order. The query field holds the order's number. */
const openDocument =
  (operation: DocumentOperation, field: string) =>
  (number: string): void =>
    globalThis[operation](`/fulfilment/fds?${field}=${encodeURIComponent(number)}`);

let lastTap = 0;

/**
 * Returns an operation that needs the server's settings, such as the addresses of other pages. On a slow line these
 * arrive after the links. An impatient user may have tapped again or gone on by then, so only the last tap counts, and
 * only on the same screen.
 */
const withSettings =
  (open: (argument: string) => void) =>
  async (argument: string): Promise<void> => {
    lastTap += 1;
    const tap = lastTap;
    const isStillHere = noteScreen();
    await appDetailsSettled();
    if (tap === lastTap && isStillHere()) open(argument);
  };

/** Runs an operation of the incidents' workspace. */
function runForIncident(name: string, operation: unknown, ...given: string[]): void {
  if (isFunction(operation)) operation(...(given as never[]));
  else tellFailedModule(name);
}

/**
 * The marketplace's links and buttons run these operations, by the name that their templates give. Screens may
 * replace a global operation, so it is looked up at each tap.
 */
addOperations({
  partner: withSettings((key) => vq.zav.redirectToPartner(key)),
  bids: withSettings((key) => vq.zav.launchBidsPage(String(getValueForKey(key)))),
  // A key without a value is the address itself.
  address: withSettings((key) => openAddress(String(getValueForKey(key) || key))),
  page: withSettings((key) => openPage(String(getValueForKey(key)))),
  incidents: withSettings(() => vq.zav.launchIncidentPage()),
  incident: (id) => vq.zav.launchIncidentById(id),
  'incidents-back': () => runForIncident('backtoActionTab', ownGlobal('backtoActionTab')),
  respond: (incidentId) => runForIncident('respondToSCN', ownGlobal('respondToSCN'), incidentId),
  'incident-document': (address) => {
    const [incidentId = '', ...reference] = address.split('/');
    runForIncident('downloadURL', vq.zav.downloadURL, incidentId, reference.join('/'));
  },
  'incident-order': withSettings((number) =>
    globalThis.openPDF(`${getValueForKey('ADMIN_ORDER_DETAILS')}${encodeURIComponent(number)}`),
  ),
  receipt: openDocument('downloadPaymentReceipt', 'contractNumber'),
  guarantee: openDocument('downloadEPBG', 'contract_number'),
  guaranteeDoc: openDocument('downloadEPBGDoc', 'sequenceNumber'),
  shipment: openDocument('downloadShipment', 'shipmentNumber'),
  contract: withSettings((contractNumber) =>
    globalThis.downloadContract(
      `${getValueForKey('YVO_CONTRACT_DOMAIN')}/fds?contractId=${encodeURIComponent(contractNumber)}`,
    ),
  ),
  document: downloadDocument,
  order: openOrder,
  'order-details': (_argument, link) => globalThis.launchOrderDetails(link),
  bid: withSettings((path) =>
    vq.zav.redirectToPartner(`${getValueForKey('NT_BID_DOMAIN')}/${path}`),
  ),
  vendor: () => vq.vendor(),
  'incident-policy': withSettings(() => vq.dwnldIM()),
  'ceo-message': () => vq.ceoMessage(),
  logout: () => globalThis.logoutUser(),
});
