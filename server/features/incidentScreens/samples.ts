/*
 * Fills a few templates with fixed data, so that they can be looked at in a workspace of their
 * own. Everything is computed once at load, from the sample's services and parties.
 */
import { templateTile } from '../../builders/screenTemplates';
import { simpleWorkspace } from '../../builders/workspaces';
import { marks } from '../../core/transport/marks';
import { SERVICES } from '../orders/records/offers';
import { MEHTA, SELLER } from '../orders/records/parties';

/**
 * Each text becomes a record with the single field rule, the name the template gets.
 */
const rules = templateTile('INCIDENT_RULES_APP', 'incidentRule', {
  records: [
    'An incident names one order, one bid or one offer.',
    'The parties have three days to settle it themselves.',
    'A show-cause notice must be answered within ten days.',
  ].map((rule) => ({ rule })),
});

/**
 * Should the list be empty, the card below loses its title and details, but loading doesn't fail.
 */
const [service] = SERVICES;

const serviceCard = templateTile('INCIDENT_SERVICE_APP', 'Incident_Service_template', {
  records: [
    {
      img_url: `${marks.url}/market/pictures/service.svg`,
      service_name: service?.title,
      seller_name: SELLER.name,
      SERVICE_OFFER_DETAILS: service?.offer_params.map(({ display, values }) => ({
        display,
        value: values.join(', '),
      })),
    },
  ],
});

const { name, phone_number, address, city } = MEHTA;

/**
 * Name and phone are at the top, the address is nested under buyer. State and postcode are fixed
 * here and don't come from the party's record.
 */
const buyerCard = templateTile('INCIDENT_BUYER_APP', 'buyer_card', {
  records: [{ name, phone_number, buyer: { address, city, state: 'Maharashtra', zip: '411001' } }],
});

export const sampleWidgets = [rules, serviceCard, buyerCard];

/** Shows the parts of incident screens that users can't reach in the sample. */
export const samplesWorkspace = simpleWorkspace('INCIDENT_SAMPLES', sampleWidgets);
