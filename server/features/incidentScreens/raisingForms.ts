/*
 * Builds the forms that raise an incident about an order or a bid, and the lookups that find its
 * subject. An administrator starts with the choice between the two; the forms then take the number
 * from a lookup, so the lookups must be defined first. The reasons on offer depend on the party
 * the incident is against.
 */
import { choice, group, item, mandatory } from '../../builders/forms';
import { column, type Widget, widget } from '../../builders/widgets';
import { reasonOptions } from '../incidents/choices';
import { bidRecords, orderRecords } from '../incidents/lists/subjects';
import { concealed, explanation, kept, submit, windowForm } from './incidentForm';

const withSelect = { includeSelectInd: 'Y' };

/** A lookup returns the value of the first column. On a phone there is room for two columns. */
const lookup = (id: string, columnIds: string[], records: Pick<Widget, 'records'>) =>
  widget(id, 'LIST', {
    ...records,
    sync: 'never',
    view: {
      VIEW_DISPLAY_NM: `LBL_${id}`,
      TEMPLATE_ID: 'NONE',
      FLD_TOOLS_LIST: '',
      FLD_RECORDS_PER_PAGE: '10',
      FLD_FILTER_IND: 'Y',
      FLD_COLUMN_LIST: columnIds.map((columnId, index) =>
        column(columnId, 'string', { FLD_PRIORITY: index < 2 ? '1' : '2' }),
      ),
    },
  });

/**
 * ORDER_NO must stay first, as it is the value the lookup returns. It and BUYER_NAME get priority
 * 1 and remain on a phone; the other two get 2.
 */
const orders = lookup(
  'INC_FETCH_ORDERS_APP',
  ['ORDER_NO', 'BUYER_NAME', 'SELLER_NAME', 'ORDER_STAGE'],
  orderRecords,
);
/**
 * With three columns, SELLER_NAME is the one that a phone leaves out.
 */
const bids = lookup('INC_FETCH_BIDS_APP', ['BID_NO', 'BUYER_NAME', 'SELLER_NAME'], bidRecords);

export const lookupWidgets = [orders, bids];

/**
 * Links a form item to a lookup by the widget's id. The key column has to be the first column of
 * that lookup, and a number may have at most 30 characters.
 */
const chosenFrom = ({ id }: Widget, dsKeyColumnId: string) => ({
  widgetId: id,
  dsKeyColumnId,
  maxLength: '30',
});

/** Administrators first choose the subject of the incident. */
const subjectForm = windowForm('INCIDENT_OPTION_FORM', [
  choice(
    'INCIDENT_OPTION_RADIO',
    'RADIO_GROUP',
    { CONTRACT: 'An order', BID: 'A bid' },
    { requiredInd: 'Y' },
  ),
  submit('INCIDENT_OPTION_SUBMIT'),
]);

/** The app fills these from the order. */
const partyFields = kept(
  'BUYER_NAME',
  'SELLER_NAME',
  'BUYER_MAIL_ID',
  'SELLER_MAIL_ID',
  'BUYER_PHONE',
  'SELLER_PHONE',
  'MINISTRY',
  'SELLER_ORG',
  'BUYER_ORG',
  'BUYER_DEPT',
  'OFFICE_ZONE',
  'DIVISION_NAME',
  'contract_number',
  'buyer_parent_id',
  'buyer_qev_user_id',
  'buyer_post_id',
  'seller_qev_user_id',
  'seller_organization_id',
);

/**
 * The two lists of reasons are separate items and both start hidden, since which of them fits is
 * not known before the user picks seller or buyer. Each gets its own options through dataDriven.
 * The hidden fields about the parties are sent along.
 */
const orderForm = windowForm(
  'NEW_INCIDENT_FORM',
  [
    mandatory('ORDER_NO', 'LOOKUP', chosenFrom(orders, 'ORDER_NO')),
    group('SELLER_PNL', 'PANEL', [], { hideLabel: 'Y' }),
    item('SHIPMENT_NO', 'COMBO', withSelect),
    choice(
      'RAISED_AGNST',
      'COMBO',
      { SELLER: 'Seller', BUYER: 'Buyer' },
      { requiredInd: 'Y', ...withSelect },
    ),
    concealed(mandatory('REASON_SELLER', 'COMBO', withSelect)),
    concealed(mandatory('REASON_BUYER', 'COMBO', withSelect)),
    explanation('INCIDENT_DESC'),
    submit('INCIDENT_SUBMIT_BTN'),
    ...partyFields,
  ],
  {
    dataDriven: { REASON_SELLER: reasonOptions('SELLER'), REASON_BUYER: reasonOptions('BUYER') },
  },
);

/**
 * There is no choice of party here: the user picks one of the bid's sellers, so the sellers'
 * reasons are visible at once. The panel starts without items.
 */
const bidForm = windowForm(
  'INICDENT_BID_FORM',
  [
    mandatory('BID_LOOKUP', 'LOOKUP', chosenFrom(bids, 'BID_NO')),
    group('BID_PANEL', 'PANEL', [], { hideLabel: 'Y' }),
    mandatory('BID_SELLERS_DROPDOWN', 'COMBO', withSelect),
    mandatory('REASON_SELLER', 'COMBO', withSelect),
    explanation('INCIDENT_DESC'),
    submit('BID_SUBMIT_BTN'),
  ],
  { dataDriven: { REASON_SELLER: reasonOptions('SELLER') } },
);

export const raisingForms = [subjectForm, orderForm, bidForm];
