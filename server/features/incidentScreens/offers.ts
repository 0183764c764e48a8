/*
 * Builds the list of offers and the workspace in which a user reports one of them. A row of the
 * list links to the report with the product id in the address, and there the offer is shown above
 * the form. The report nests two smaller forms, one for prices and one for specifications, so
 * these must be defined before it. Many of its parts start hidden, and the app reveals them as
 * needed.
 */
import { choice, group, item, mandatory, rows, subForm } from '../../builders/forms';
import { plainColumn, plainList } from '../../builders/plainList';
import { templateTile, withoutHeader } from '../../builders/screenTemplates';
import { formWidget, inlineTemplate } from '../../builders/widgets';
import { simpleWorkspace } from '../../builders/workspaces';
import { wayBackTo } from '../dashboard/wayBack';
import { reasonOptions } from '../incidents/choices';
import { offerRecord, offerRecords } from '../incidents/lists/subjects';
import { CATEGORIES, nameOfCategory } from '../incidents/records/officers';
import { concealed, explanation, submit, windowForm } from './incidentForm';

const withSelect = { includeSelectInd: 'Y' };
/**
 * The value is shown but can't be edited, as with the offered price that the user compares with
 * another source.
 */
const locked = { editableInd: 'N' };
const short = { maxLength: '100' };

/**
 * The switch itself can be operated, but it stays hidden until the app shows it.
 */
const toggle = (id: string) => concealed(item(id, 'TOGGLE', { readOnlyInd: 'N' }));

/** The app adds the sellers and their prices for the offer. */
const priceForm = windowForm('PRICE_SECTION_FORM', [
  item('SELLER_NAME', 'COMBO', withSelect),
  item('OFFERED_PRICE', 'TEXT', locked),
  item('PRICE_SOURCE', 'TEXT', { vType: 'DECIMAL', maxLength: '12' }),
  item('LINK_SOURCE', 'TEXT', { maxLength: '300' }),
]);

/** The app adds the specifications, with the values of the offer. */
const specificationRow = windowForm('INCIDENT_SPEC_FORM', [
  item('SPEC_TYPES', 'COMBO', withSelect),
  item('SPEC_NAME', 'COMBO', withSelect),
  item('SPEC_VALUE', 'TEXT', locked),
  item('SPEC_CORRECT_VALUE', 'TEXT', short),
  item('DELETE', 'BUTTON', { displayNmKey: 'DELETE_SPECIFICATION' }),
]);

/**
 * The names serve as both value and text of the options below, so the report sends a name and not
 * a category id.
 */
const categoryNames = Object.values(CATEGORIES).map(nameOfCategory);

/**
 * The key in dataDriven must equal the id of the item that gets the options, here REASON.
 * OTHER_REASON is required although it starts hidden.
 */
const reportForm = windowForm(
  'INCIDENT_PROD_FORM',
  [
    mandatory('REASON', 'COMBO', withSelect),
    concealed(mandatory('OTHER_REASON', 'TEXT', short)),
    toggle('ISSUE'),
    toggle('PRICE_SECT_TGL'),
    toggle('SPECIFICATION_TGL'),
    toggle('WRONG_CATG'),
    concealed(group('PRICE_SECTION', 'PANEL', [subForm(priceForm)])),
    concealed(group('SPECIFICATION', 'PANEL', [rows(specificationRow), item('ADD_BTN', 'BUTTON')])),
    concealed(
      choice(
        'EXPECTED_CATEGORY',
        'COMBO',
        Object.fromEntries(categoryNames.map((name) => [name, name])),
        withSelect,
      ),
    ),
    item('PRODUCT_NAME', 'TEXT', short),
    item('PRODUCT_VALUE', 'TEXT', short),
    item('PRODUCT_CORRECT_VALUE', 'TEXT', short),
    explanation('ISSUE_DESCRIPTION'),
    submit('SUBMIT'),
  ],
  { dataDriven: { REASON: reasonOptions('OFFER') } },
);

/**
 * The two nested forms are registered beside the report, not just inside it.
 */
export const offerForms = [reportForm, priceForm, specificationRow];

/**
 * The numbers follow the column ids of the list below, from PRODUCT_ID at 0 to SELLERS at 3. The
 * id goes through valpostfix on its way into the address.
 */
const offerRow = inlineTemplate(
  `<a class="vq-card" href="#WORKSPACE_ID=INCIDENT_PRODUCT_WS&amp;preProductId={{valpostfix record.0.VALUE}}">
{{record.1.VALUE}}<br><small>{{record.2.VALUE}}<br>{{record.3.VALUE}}</small>
</a>`,
);

/**
 * The builder gets no records, because the spread of offerRecords after it supplies them. That
 * spread has to stay last.
 */
const offerList = {
  ...plainList(
    'OFFERS_APP',
    ['PRODUCT_ID', 'PRODUCT_NAME', 'CATEGORY', 'SELLERS'].map((id) => plainColumn(id)),
    undefined,
    { TEMPLATE_ID: 'OFFER_ROW', TEMPLATE_CONFIG: offerRow },
  ),
  ...offerRecords,
};

/**
 * Unlike the list, this takes the record of a single offer.
 */
const offer = templateTile('INCIDENT_TEMPLATE_APP', 'Incident_Prod_template', {
  ...withoutHeader,
  ...offerRecord,
});

const report = formWidget('INCIDENT_PROD_APP', reportForm);

/** The side bar also leads to the report, and then no offer is chosen. */
const wayToOffers = wayBackTo('WAY_TO_OFFERS_APP', 'OFFERS_WS', 'LBL_ALL_OFFERS');

/**
 * The way back is a widget too and must be registered like the rest.
 */
export const offerWidgets = [wayToOffers, offerList, offer, report];

/**
 * The order in each array is the order on the screen, so the chosen offer comes before the form
 * about it.
 */
export const offerWorkspaces = [
  simpleWorkspace('OFFERS', [offerList]),
  simpleWorkspace('INCIDENT_PRODUCT', [wayToOffers, offer, report]),
];
