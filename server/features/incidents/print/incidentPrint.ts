/*
 * Renders one incident with its thread as a complete HTML page for printing. incidentPrint gathers
 * small fragments from the helpers, nests them in the page template and returns its text. Whether
 * the incident concerns an offer decides which boxes appear, and the viewer's role decides how
 * much is told about administrators. Nearly all values pass through shown, so gaps print as a
 * dash.
 */
import { displayTime } from '../../../core/indiaTime';
import { html } from '../../../core/transport/page';
import { INCIDENT_STATUSES, type Incident, type Role, type Step, type StepType } from '../incident';
import { addresseesOf } from '../lists/rows';
import { buyerContact, partyName, sellerContact } from '../records/contacts';
import { printStyle } from './printStyle';

type Markup = ReturnType<typeof html>;

/**
 * Null, undefined and the empty text become '-'. The number 0 stays '0', because the test for
 * emptiness comes after the conversion to text.
 */
const shown = (value: unknown): string => String(value ?? '') || '-';

/** Formats a time as `10/03/2026 12:00:00 PM`. */
function clockTime(time: string): string {
  // The text is split at the space into day and clock. If there were no clock, the default keeps
  // slice from failing, and the hour would count as 0.
  const [day, clock = ''] = displayTime(new Date(time)).split(' ');
  const hours = Number(clock.slice(0, 2));
  // The remainder is 0 at midnight and noon, which must read 12. A clock of 15:30:00 gives 3,
  // padded to 03, and with the kept ':30:00' the result is '03:30:00 PM'.
  const shownHours = String(hours % 12 || 12).padStart(2, '0');
  return `${day} ${shownHours}${clock.slice(2)} ${hours < 12 ? 'AM' : 'PM'}`;
}

/**
 * Makes a pair for the definition list at the top of the page, so it belongs there and not in a
 * box.
 */
const entry = (label: string, value: unknown) => html`<dt>${label}</dt><dd>${shown(value)}</dd>`;

/**
 * Nothing is put between label and value, so a label must bring its own colon and space. An empty
 * label prints the bare value.
 */
const line = (label: string, value: unknown) => html`<p>${label}${shown(value)}</p>`;

const box = (title: string, lines: Markup[]) => html`<section><h2>${title}</h2>${lines}</section>`;

function subject({ INCIDENT_FOR, ORDER_NO, SHIPMENT_NO, BID_NO, ADMIN_SEVERITY }: Incident) {
  const severity = entry('Severity', ADMIN_SEVERITY);
  if (INCIDENT_FOR === 'CATALOG') return [entry('Incident For', INCIDENT_FOR)];
  if (INCIDENT_FOR === 'BID') return [severity, entry('Bid No', BID_NO)];
  // Whatever is neither CATALOG nor BID is printed as an order. A shipment number of '-1' is
  // passed on as an empty text and appears as '-'.
  return [
    severity,
    entry('Order No', ORDER_NO),
    entry('Shipment No', SHIPMENT_NO === '-1' ? '' : SHIPMENT_NO),
  ];
}

/**
 * This is only a cast, with no check at run time. The flags are texts, so callers compare them
 * with 'true'; testing them for truth would also accept 'false'.
 */
const issuesOf = ({ INCIDENT_DETAILS }: Incident) =>
  INCIDENT_DETAILS as {
    priceIssue?: string;
    categoryIssue?: string;
    specificationIssue?: string;
    PRICE_ISSUE_DETAILS?: Record<string, unknown>;
    SPECIFICATION_ISSUE_DETAILS?: Record<string, unknown>[];
  };

function faults(incident: Incident): Markup[] {
  const { priceIssue, categoryIssue, PRICE_ISSUE_DETAILS: price = {} } = issuesOf(incident);
  // The box is built even when the flag is not set, so the empty default for the price details is
  // needed. Without it, reading offeredPrice would throw for incidents that have no such details.
  const priceBox = box('Price Related Issue', [
    line('Offered Price: ', price.offeredPrice),
    line('Price from other source: ', price.pricefromOtherSource),
    line('Source Link: ', price.linkSource),
  ]);
  return [
    ...(priceIssue === 'true' ? [priceBox] : []),
    ...(categoryIssue === 'true' ? [box('Product Category Issue', [])] : []),
  ];
}

function specifications(incident: Incident): Markup | string {
  const { specificationIssue, SPECIFICATION_ISSUE_DETAILS: rows = [] } = issuesOf(incident);
  // The empty text leaves no trace in the page. With the flag set but no rows, the table still
  // prints its caption and headings.
  if (specificationIssue !== 'true') return '';
  const cells = rows.map(
    (
      row,
    ) => html`<tr><td>${shown(row.specificationCode)}</td><td>${shown(row.specificationName)}</td>
<td>${shown(row.specificationValue)}</td><td>${shown(row.specificationCorrectValue)}</td></tr>`,
  );
  return html`<table><caption>Specification Issue</caption>
<tr><th>Specification Code</th><th>Specification Parameter</th><th>Current Value</th>
<th>Corrective Value</th></tr>${cells}</table>`;
}

function offerBox({ PRODUCT_DETAILS: product, PRODUCT_ID }: Incident): Markup {
  return box('Product Detail', [
    line('Product Id: ', PRODUCT_ID),
    line('Price: ', product.productPrice),
    line('Description: ', product.description),
    line('Sub Category: ', product.productCategoryName),
    line('Brand: ', product.brand),
    line('Model: ', product.model),
  ]);
}

function buyerBox({ BUYER_DEPARTMENT }: Incident): Markup {
  const { ministry, organisation, office, email, mobile } = buyerContact(BUYER_DEPARTMENT);
  // The lines have no labels, so their order is all that tells them apart. A missing value prints
  // as '-' and keeps the others in place.
  const lines = [ministry, BUYER_DEPARTMENT, organisation, office, email, mobile];
  return box(
    'Buyer',
    lines.map((text) => line('', text)),
  );
}

function sellerBox({ SELLER_ORG_ID, SELLER_NAME }: Incident): Markup {
  const { email, mobile } = sellerContact(SELLER_ORG_ID);
  return box(
    'Seller',
    [SELLER_NAME, email, mobile].map((text) => line('', text)),
  );
}

function dateBox({ CREATED_AT, thread }: Incident, viewer: Role): Markup {
  // An empty thread gives undefined here, and the date then prints as '-'. A single step already
  // counts as the last modification, unlike in incidentDetails.
  const last = thread.at(-1);
  return box('Date', [
    line('Created on: ', clockTime(CREATED_AT)),
    ...(viewer === 'ADMIN' ? [line('Last Modified By: ', last?.by)] : []),
    line('Last Modified on: ', last && clockTime(last.at)),
  ]);
}

/**
 * The Record type demands a phrase for every StepType, so a new type of step doesn't compile until
 * it has one here.
 */
const phrases: Record<StepType, string> = {
  RAISED: 'raised the incident',
  RESPONSE: 'added a comment',
  SHOW_CAUSE: 'sent show cause',
  TAKE_ACTION: 'Took action',
  ESCALATION: 'escalated to Zav',
  CLOSED: 'closed the incident',
  REJECTED: 'rejected the incident',
  RESPONDED_TO_SCN: 'Responded to SCN',
};

/** The parties don't see which administrator has acted. */
const actorOf = ({ by, role }: Step, viewer: Role): string =>
  role === 'ADMIN' && viewer !== 'ADMIN' ? 'Zav Admin' : `${by} (${role})`;

function response(incident: Incident, step: Step, viewer: Role): Markup {
  // Steps without addressees give an empty text, which the && below passes on, so the note is left
  // out.
  const addressees = addresseesOf(incident, step);
  return html`<div class="response">
<p><b>${actorOf(step, viewer)}</b> ${phrases[step.type]} <span class="note">${clockTime(step.at)}</span></p>
${addressees && html`<p class="note">address to ${addressees}</p>`}
<p>${shown(step.message)}</p>
</div>`;
}

/** Makes the page with an incident and its thread for printing, as far as this role may see them. */
export function incidentPrint(incident: Incident, viewer: Role): string {
  const { INCIDENT_ID, REASON, RAISED_AGAINST_ROLE, notice, recommendations, thread } = incident;
  const isOnOffer = incident.INCIDENT_FOR === 'CATALOG';
  // Serves as both the browser's title and the heading of the page.
  const title = `${INCIDENT_ID} - ${REASON}`;
  const accused = `${shown(partyName(incident, 'RAISED_AGAINST'))} ( ${RAISED_AGAINST_ROLE})`;
  const details = [
    ...subject(incident),
    entry('Status', INCIDENT_STATUSES[incident.INCIDENT_STATUS]),
    entry('Sub Category', incident.PRODUCT_CATEGORY_NAME),
    entry('Issue Raised By', incident.MAKER_NAME),
    entry('Raised Against', accused),
    entry('SCN Sent', notice ? 'Yes' : 'No'),
  ];
  // Makes one line per recommendation. Without any, the whole box is dropped below, so no bare
  // heading is printed.
  const recommended = recommendations.map(({ at }) => line('SCN Recommend On ', clockTime(at)));
  // An offer's box takes the place of the buyer's, while the seller and the dates are printed for
  // every incident.
  const boxes = [
    ...(isOnOffer ? faults(incident) : []),
    ...(recommended.length > 0 ? [box('Recommendations', recommended)] : []),
    isOnOffer ? offerBox(incident) : buyerBox(incident),
    sellerBox(incident),
    dateBox(incident, viewer),
  ];
  // The viewer must be handed on to each step, since actorOf needs it to hide the names of
  // administrators from the parties.
  const responses = thread.map((step) => response(incident, step, viewer));
  // The doctype has to open the text, because browsers switch to quirks mode if it is missing. The
  // empty data address for the icon keeps them from requesting a favicon.
  return html`<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<link rel="icon" href="data:,">
${printStyle}
</head>
<body>
<p class="date">${clockTime(incident.CREATED_AT)}</p>
<img src="images/zav-logo.svg" alt="Zav Logo">
<h1>${title}</h1>
<dl>${details}</dl>
<h2>Description:</h2>
<p>${shown(incident.INCIDENT_DESC)}</p>
<div class="boxes">${boxes}</div>
${isOnOffer ? specifications(incident) : ''}
${responses.length > 0 ? html`<h2>Incident Responses</h2>${responses}` : ''}
</body>
</html>
`.text;
}
