/*
 * Renders the incident templates in a browser and checks the texts, data attributes and computed
 * styles that come out. Each call of `draw` replaces the whole body, so the helpers that read the
 * page see only the template drawn last. The signed-on user is shared state in `vq.zav`: it is a
 * seller before each test, and a test that needs another calls `signOn` before it draws. Detail
 * templates take plain records, while rows of lists take arrays of cells that are addressed by
 * column. The last cases send markup through the same paths and expect it back as text.
 */
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { loadCleaner } from '#kit/document/markup/cleaner';
import '#kit/templateHelpers/helpers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { templates } from '#workspace/templates/engine';
import '../../common/templateHelpers/helpers';
import './details/download_button.vqtpl';
import './details/incident_breadcrumbs.vqtpl';
import './details/incident_full_details.vqtpl';
import './details/policy_download.vqtpl';
import './details/product_incident_full_details.vqtpl';
import './details/service_incident_full_details.vqtpl';
import './incidentTemplates';
import './lists/incident-admin.vqtpl';
import './lists/incidentRule.vqtpl';
import './lists/incident_details.vqtpl';
import './lists/incident_form_details.vqtpl';
import './lists/new_incident.vqtpl';
import './lists/statusColor.vqtpl';
import './lists/take_action_matrix.vqtpl';
import './thread/responses.vqtpl';

/** Bundles return the key itself, so a test sees which text a template uses. */
vi.spyOn(VRB, 'getBundleValue').mockImplementation((_bundle, key) => key);

/**
 * If this is parsed as markup, the image fails to load and its handler sets `window.hit`. As text
 * it leaves no element with an `onerror` attribute.
 */
const bomb = '<img src=x onerror="window.hit=1">';

declare global {
  interface Window {
    hit?: number;
  }
}

/**
 * The user stays signed on until the next call. The group is empty unless given, so
 * `signOn('admin')` is an administrator without any group.
 */
const signOn = (userType: string, groupName = '') =>
  vq.zav.userDetails.setDetails({ userType, groupName, userId: `${userType}1` });

/**
 * An unknown name draws the words "no template" instead of throwing, so the assertion that follows
 * fails with a readable text.
 */
function draw(name: string, context: object): HTMLElement {
  document.body.innerHTML = templates[`zav/fulfilment/${name}`]?.(context) ?? 'no template';
  return document.body;
}

/**
 * Templates are full of line breaks and indents. Collapsing them lets a test compare a whole
 * phrase, and an element without a neighbour counts as an empty text.
 */
const plain = (text: string | null | undefined) => (text ?? '').replace(/\s+/g, ' ').trim();
const textsOf = (selector: string) =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => plain(textContent));

/** Returns the facts on the page by their labels. */
const facts = (): Record<string, string> =>
  Object.fromEntries(
    [...document.querySelectorAll('dt')].map((label) => [
      plain(label.textContent).replace(/:$/, ''),
      plain(label.nextElementSibling?.textContent),
    ]),
  );

/**
 * Copies the data attributes of the first match. Without a match the result is an empty object, so
 * a comparison fails instead of the lookup throwing.
 */
const control = (selector: string) => ({
  ...document.querySelector<HTMLElement>(selector)?.dataset,
});

beforeAll(loadCleaner);
beforeEach(() => signOn('seller'));

/**
 * The two recommendations differ in the case of their type alone, and `STATUS_FIND_COLOR` stands
 * beside `STATUS` because the templates for orders and for offers look at different ones of the
 * two.
 */
const incident = {
  INCIDENT_ID: '7/1',
  STATUS: 'SCNSENT',
  STATUS_FIND_COLOR: 'SCNSENT',
  ORDER_NO: 'CN 1&2',
  VERSION: '3.0',
  SHIPMENT_NO: '007',
  BID_NO: 'BID-1',
  MAKER_ROLE: 'BUYER',
  RAISED_AGAINST_ROLE: 'SELLER',
  OFFICE_ZONE_NAME: 'PUNE office',
  SELLER_ORGANIZATIONNAME: 'sample TRADERS',
  PRODUCT_CATEGORY_ID: '7',
  PRODUCT_CATEGORY_NAME: 'CHAIRS',
  SCN: 'Yes',
  SCN_SUBJECT: 'Late',
  SCN_MESSAGE: '<b>Why?</b>',
  DCEO_NAME: 'Asha Rao',
  INCIDENT_DESC: 'Two\nlines',
  LAST_MODIFIED_BY: 'Ravi',
  LAST_MODIFIED_DATE: '11/03/2026',
  RECOMMENDED_DATA: [
    { RECOMMANDATION_TYPE: 'RECOMMENDED ACTION', RECOMMANDED_DATE: '1/3' },
    { RECOMMANDATION_TYPE: 'Recommended Action', RECOMMANDED_DATE: '2/3' },
  ],
};

describe('the details of an incident on an order', () => {
  // The changes replace whole top-level fields. A nested list or object is not merged with the one
  // in the fixture.
  const show = (changes: object = {}) => draw('incident_full_details', { ...incident, ...changes });

  it('tell a party about it, and nothing that is for administrators', () => {
    show();
    // Names get one capital and lower case after it, so "PUNE office" with the role BUYER reads
    // "Pune office (BUYER)". The notice's value and its two buttons share one `dd`, hence "Yes
    // View Reply".
    expect(facts()).toMatchObject({
      STATUS: 'SCNSENT',
      ORDER_NO: 'CN 1&2',
      SHIPMENT_NO: '007',
      BID_NO: 'BID-1',
      ISSUE_RAISED: 'Pune office (BUYER)',
      RAISED_AGAINST: 'Sample traders (SELLER)',
      SCN_SENT: 'Yes View Reply',
    });
    // The record does hold an officer, recommendations and a last editor, so their absence here is
    // due to the user and not to missing data.
    expect(facts()).not.toHaveProperty('DCEO');
    expect(textsOf('.recommend_inc, [data-item-id="Order-category"]')).toEqual([]);
    expect(textsOf('.inc_date p')).not.toContain('Last_Modified_By Ravi');
    expect(control('.incident_form [data-item-id="Sub-category"]')).toMatchObject({
      categoryid: '7',
      categoryname: 'CHAIRS',
    });
  });

  it('give administrators the order, the officer and the recommendations', () => {
    signOn('admin');
    show();
    expect(control('.incident_form [data-item-id="Order-category"]')).toMatchObject({
      productid: 'CN 1&2',
      version: '3.0',
    });
    expect(control('dd > a')).toEqual({ zavDo: 'incident-order', zavArg: 'CN 1&2' });
    expect(facts().DCEO).toBe('Asha Rao');
    // The type is compared with its case: "RECOMMENDED ACTION" gets the first label, and
    // "Recommended Action" gets the other one.
    expect(textsOf('.recommend_inc p')).toEqual(['RECOMMENDED_ACTION 1/3', 'SCN_RECOMMEND 2/3']);
    expect(textsOf('.inc_date p')).toContain('Last_Modified_By Ravi');
    show({ LAST_MODIFIED_BY: '', RECOMMENDED_DATA: [] });
    expect(textsOf('.recommend_inc')).toEqual([]);
    // The texts are joined so that the label is found as a part of any of them. A search in the
    // list itself would match only a complete text, such as the label with a name.
    expect(textsOf('.inc_date p').join()).not.toContain('Last_Modified_By');
  });

  it.each([
    ['SHIPMENT_NO', '-1'],
    ['BID_NO', '-1'],
    ['BID_NO', ''],
    ['ORDER_NO', ''],
  ])('show dashes for the %s "%s"', (field, value) => {
    show({ [field]: value });
    // A field's name serves as its label here because the mocked bundle returns the key.
    expect(facts()[field]).toBe('--');
  });

  // The signed-on user and `STATUS_FIND_COLOR` decide on the reply: the second seller gets none
  // although `STATUS` is still SCNSENT. The last case shows that `SCN` must be exactly "Yes",
  // since "yes" reads as "No".
  it.each([
    ['seller', {}, 'Yes View Reply'],
    ['buyer', {}, 'Yes View'],
    ['seller', { STATUS_FIND_COLOR: 'RESPONDED_TO_SCN' }, 'Yes View'],
    ['seller', { SCN: 'yes' }, 'No'],
  ])('let a %s with %j read and answer the notice', (user, changes, shown) => {
    signOn(user);
    show(changes);
    expect(facts().SCN_SENT).toBe(shown);
    if (shown.endsWith('Reply')) {
      expect(control('.reply_btn')).toEqual({ zavDo: 'respond', zavArg: '7/1' });
    }
  });

  it.each([
    ['seller', '', ['CREATE_NEW']],
    ['admin', 'HELPDESK ADMIN', []],
    ['admin', 'INCIDENT VIEWER', []],
  ])('offer a %s of the group "%s" a new one when there is none', (user, group, buttons) => {
    // The group must be set before drawing, because the template asks for the current user while
    // it renders.
    signOn(user, group);
    show({ noData: true });
    expect(textsOf('button')).toEqual(buttons);
    // `noData` wins over the record: all fields of the fixture are still passed in, yet no fact is
    // drawn.
    expect(facts()).toEqual({});
  });
});

/**
 * Flags are the text "true", as the templates expect. The first specification lacks both names,
 * which tests the fallbacks to its type and code, and the second lacks its values, which must
 * leave empty cells.
 */
const offerIncident = {
  ...incident,
  INCIDENT_FOR: 'CATALOG',
  USER_TYPE: 'ADMIN',
  MAKER_ROLE: 'SELLER',
  PRE_REP_SELLER_ORGANIZATIONNAME: 'other SHOP',
  PRE_REP_SELLER_EMAILID: 'a@b.c',
  BUYER_EMAILID: 'b@b.c',
  BUYER_QEV_USER_ID: '',
  PRODUCT_ID: 'P1',
  PRODUCT_DETAILS: { productName: 'OFFICE chair', productPrice: '2500' },
  INCIDENT_DETAILS: {
    imageIssue: 'true',
    priceIssue: 'true',
    categoryIssue: 'true',
    specificationIssue: 'true',
    PRICE_ISSUE_DETAILS: { offeredPrice: '1', pricefromOtherSource: '2', linkSource: 'https://x' },
    expectedCategory: 'STOOLS',
    SERVICE_OFFER_DETAILS: [{ display: 'Area', value: 'ALL rooms' }],
    SPECIFICATION_ISSUE_DETAILS: [
      {
        specificationType: 'SIZE',
        specificationPrimaryName: '',
        specificationCode: 'C1',
        specificationName: '',
        specificationValue: '60',
        specificationCorrectValue: '61',
      },
      { specificationPrimaryName: 'FRAME', specificationCode: 'C2', specificationName: 'STEEL' },
    ],
  },
};

describe('the details of an incident on an offer', () => {
  const show = (name: string, changes: object = {}) =>
    draw(`${name}_incident_full_details`, { ...offerIncident, ...changes });

  it('list the faults of a product', () => {
    show('product');
    expect(facts()).toMatchObject({
      ISSUE_RAISED: 'Other shop (SELLER)',
      SELLER_EMAIL_ID: 'A@b.c',
      IMG_ISSUE: 'Yes',
      OFFERED_PRICE: '1',
      PRICE_OTHER_SOURCE: 'INR 2',
      LINK_SOURCE: 'https://x',
      EXPECTED_CATEGORY: 'Stools',
      PRODUCT_NAME: 'Office chair',
      PRODUCT_PRICE: 'INR 2500',
    });
    expect(facts()).not.toHaveProperty('BUYER_EMAILID');
    expect(document.querySelector<HTMLInputElement>('#prodIdTextbox')?.value).toBe('P1');
    expect(textsOf('th').slice(0, 2)).toEqual(['PRIMARY_SPACIFICATION', 'SPECIFICATION_PARAM']);
    // Eight cells make two rows of four. In the first, "Size" comes from the type and "C1" from
    // the code, as both names are empty. The second has names, but no value and no correct value.
    expect(textsOf('td')).toEqual(['Size', 'C1', '60', '61', 'Frame', 'Steel', '', '']);
  });

  it('list the faults of a service, and what it offers', () => {
    show('service');
    // The name keeps its capitals here, unlike a product's. "Area" is no key of a bundle: each
    // offered detail brings its own label.
    expect(facts()).toMatchObject({
      SERVICE_ID: 'P1',
      SERVICE_NAME: 'OFFICE chair',
      Area: 'All rooms',
    });
    expect(textsOf('th').slice(0, 2)).toEqual(['INC_SPEC_PARAM_CODE', 'LBL_PROD_NAME']);
    // Code and name have a column each, so an empty name stays empty instead of giving way to the
    // code.
    expect(textsOf('td')).toEqual(['C1', '', '60', '61', 'C2', 'Steel', '', '']);
  });

  it('hide from a party who has reported it, and who has acted', () => {
    // The record's own `USER_TYPE` decides here. The signed-on user is a seller in this test as in
    // the first one of the group, where the address of the reporter is shown.
    show('product', { USER_TYPE: 'SELLER' });
    expect(facts()).not.toHaveProperty('SELLER_EMAIL_ID');
    expect(textsOf('.recommend_inc')).toEqual([]);
    expect(textsOf('.inc_date p').join()).not.toContain('Last_Modified_By');
  });

  it('show no empty brackets for an unknown role', () => {
    show('product', { MAKER_ROLE: null });
    expect(facts().ISSUE_RAISED).toBe('Other shop');
  });

  it('know a fault by the text "true" only', () => {
    // A boolean `true` doesn't count, and neither does the text "false", although both are truthy.
    // With no fault left, there is no heading and no table.
    const INCIDENT_DETAILS = { imageIssue: true, priceIssue: true, categoryIssue: 'false' };
    show('product', { INCIDENT_DETAILS });
    expect(facts()).not.toHaveProperty('IMG_ISSUE');
    expect(textsOf('.incident_form h3, table')).toEqual([]);
  });

  // Offers go by `STATUS`, and still take an answer after the first one, whereas orders don't. The
  // lower-case "closed" ends this too.
  it.each([
    ['RESPONDED_TO_SCN', 'Yes View Reply'],
    ['closed', 'Yes View'],
    ['Rejected', 'Yes View'],
  ])('offer an answer to the notice in the status %s', (STATUS, shown) => {
    show('product', { STATUS });
    expect(facts().SCN_SENT).toBe(shown);
  });

  it('name the officer to the help desk', () => {
    signOn('admin');
    show('product');
    expect(facts()).not.toHaveProperty('DCEO');
    // The groups are one text with commas, and the help desk may stand anywhere in it. For an
    // order, an administrator without a group sees the officer as well.
    signOn('admin', 'OTHERS,HELPDESK ADMIN');
    show('product');
    expect(facts().DCEO).toBe('Asha Rao');
  });
});

it('a notice shows its form beside its button, and runs nothing', () => {
  // The message mixes three kinds of content: a tag that should survive, an escaped tag that
  // should be read as text, and an image with a handler that must be dropped.
  draw('incident_full_details', { ...incident, SCN_MESSAGE: `<b>Why?</b> &lt;i&gt;${bomb}"` });
  document.querySelector<HTMLElement>('.view_msg_btn')?.click();
  expect(textsOf('.popover-title')).toEqual(['Late']);
  expect(document.querySelector('.popover b')?.textContent).toBe('Why?');
  expect(textsOf('.popover')[0]).toContain('Why? <i>');
  const letter = document.querySelector('.popover-content') as HTMLElement;
  // With `pre-line` the line breaks of the letter stay visible, while other runs of spaces
  // collapse.
  expect(getComputedStyle(letter).whiteSpace).toBe('pre-line');
  expect(textsOf('.popover')[0]).toMatch(/Regards,Team Zav$/);
  expect(document.querySelector('[onerror]')).toBeNull();
});

// The strip in policyStrip.ts finds its buttons by these ids and attaches the clicks to them, so a
// renamed id would leave a button without effect.
it.each([
  ['ADMIN', ['download-buyer-user-manual', 'download-seller-user-manual', 'download-im-policy']],
  ['BUYER', ['download-user-manual', 'download-im-policy']],
])('the head offers a user of the type %s the right documents', (userType, ids) => {
  draw('policy_download', { userType });
  const buttons = [...document.querySelectorAll('button')].map(({ id }) => id);
  expect(buttons).toEqual([...ids, 'previousAction', 'nextAction']);
});

// The status is compared with its case, as in `isSettled`: "closed" leaves the button enabled.
it.each([
  ['Pending', false],
  ['closed', false],
  ['Closed', true],
  ['Rejected', true],
])('a document of an incident in the status %s', (STATUS, isDisabled) => {
  const record = { INCIDENT_ID: '7', DOCUMENT_REF_NAME: 'a/"b', INCIDENT_DATA: [{ STATUS }] };
  const button = draw('download_button', { record }).querySelector('button');
  expect(button?.disabled).toBe(isDisabled);
  // The argument is the incident's id, a slash and the document's name: "7" and `a/"b` give
  // `7/a/"b`. The name may itself contain a slash, so only the first one separates the two.
  expect(button?.dataset.zavArg).toBe(isDisabled ? undefined : '7/a/"b');
});

/** Makes the cells of a row. All others are empty. */
const row = (values: Record<number, unknown>) =>
  Array.from({ length: 27 }, (_, index) => ({
    VALUE: values[index],
    COL_ID: `C${index}`,
    rowIndex: 3,
  }));

describe('a row of the incidents', () => {
  it('has the severity, the status and a note', () => {
    // Column 0 has the id, 5 the title, 6 the status, 24 the severity and 26 the date. Without a
    // date the bar after the status goes too.
    const cells = { 0: '7', 5: 'Late', 6: 'Pending', 24: 'severe' };
    draw('incident_details', { record: row({ ...cells, 26: '10/03' }) });
    expect(textsOf('[incident_row_id="7"] p')).toEqual(['7 - Late', 'Pending | 10/03']);
    expect(document.querySelector('.legend')?.className).toContain('severe');
    draw('incident_details', { record: row(cells) });
    expect(textsOf('.status')).toEqual(['Pending']);
  });

  it('says in the place of an empty list that there is none', () => {
    expect(draw('incident_details', { record: row({}) }).textContent?.trim()).toBe(
      'NO_INCIDENT_QUE',
    );
  });

  // Only the text "0" means an empty queue. The number 0 and an object don't, and the row is drawn
  // from its cells.
  it.each([
    ['0', 'NO_INCIDENT_QUE'],
    [0, '7 - Late Pending'],
    [{}, '7 - Late Pending'],
  ])('of a queue with %j in all', (totalRecords, shown) => {
    // This template reads the title and the status from columns 1 and 2, not from 5 and 6 as the
    // full list does.
    const record = row({ 0: '7', 1: 'Late', 2: 'Pending' });
    expect(plain(draw('new_incident', { record, totalRecords }).textContent)).toBe(shown);
  });
});

it.each([
  ['MILD', 'Mild'],
  ['SERIOUS', 'Serious'],
  ['SEVERE', 'Severe'],
  ['severe', ''],
  [undefined, ''],
])('a cell shows the severity %s', (tplData, shown) => {
  expect(draw('statusColor', { tplData }).textContent?.trim()).toBe(shown);
});

it('a severity has the same colour wherever it stands', () => {
  // The colour is on the `::before` box, so it is not in the markup and depends on the imported
  // style sheets. It is read at once, before the next drawing removes the element.
  const colourOf = (name: string, context: object, selector: string) => {
    const mark = draw(name, context).querySelector(selector) as Element;
    return getComputedStyle(mark, '::before').backgroundColor;
  };
  const DEVIATIONS = [{ severity: 'SEVERE', reason: 'Late', count: 2 }];
  const colours = [
    colourOf('incident_details', { record: row({ 0: '7', 24: 'severe' }) }, '.legend'),
    colourOf('statusColor', { tplData: 'SEVERE' }, '.code'),
    colourOf('take_action_matrix', { DEVIATION_COUNT: { DEVIATIONS } }, '.deviation'),
  ];
  expect(textsOf('.deviation')).toEqual(['Late: 2']);
  // A set of equal colours has one member. The comparison with MILD below makes sure that they
  // aren't equal merely because no style applies.
  expect(new Set(colours).size).toBe(1);
  expect(colours[0]).not.toBe(colourOf('statusColor', { tplData: 'MILD' }, '.code'));
});

describe('an activity', () => {
  const cells = { 0: '7&8', 2: 'Asha', 3: '10/03', 4: 'Done', 6: 'ADMIN', 10: 'Late' };

  it('leads to its incident, and from there back', () => {
    vi.spyOn(workspaceMetadata, 'getCurrentWorkspaceId').mockReturnValue('MY WS');
    draw('incident-admin', { record: row({ ...cells, 5: 'TAKE_ACTION' }) });
    expect(textsOf('p')).toEqual(['10/03 Asha (ADMIN) TAKE_ACTION Late (7&8)', 'Done']);
    // Ids are encoded, since a bare "&" would end the pair: "7&8" becomes "7%268". The current
    // workspace goes along as `previousWorkspaceId`, which the link back reads.
    expect(document.querySelector('a')?.hash).toBe(
      '#WORKSPACE_ID=INCIDENT_WS&incdId=7%268&tabId=2&previousWorkspaceId=MY%20WS',
    );
    expect(control('.text-left')).toEqual({
      rowIndex: '3',
      singleClick: 'true',
      columnId: 'C0',
      contextClick: 'true',
    });
  });

  it('of another type has no link', () => {
    draw('incident-admin', { record: row({ ...cells, 5: 'RAISED' }) });
    expect(textsOf('p')).toEqual(['10/03 Asha (ADMIN)', 'Done']);
    draw('incident-admin', { record: row({ 5: true }) });
    expect(textsOf('.activity-log-no-data')).toEqual(['NO_RESP_TEMP']);
  });
});

describe('a row of the thread', () => {
  // Column 6 is the author's role, 7 the kind of entry, 8 and 9 the addressee's role and name, 10
  // the incident's data and 11 the action. The name arrives escaped and must be decoded once.
  const response = {
    0: '7',
    1: 'Please explain',
    3: 'Asha',
    4: '10/03',
    6: 'ADMIN',
    7: 'SHOW_CAUSE',
    8: 'SELLER',
    9: 'Sample &amp; co',
    10: [{ STATUS: 'SCNSENT' }],
    11: {},
  };
  const show = (changes: object = {}) => {
    draw('responses', { record: row({ ...response, ...changes }) });
    return textsOf('p')[0];
  };

  it('hides from the parties which administrator has acted', () => {
    expect(show()).toBe('Zav Admin SHOW_CAUSE - 10/03 ADDRESS_TO Sample & co Reply');
    expect(control('.reply_btn')).toEqual({ zavDo: 'respond', zavArg: '7' });
    signOn('admin');
    expect(show()).toBe('Asha (ADMIN) SHOW_CAUSE - 10/03 ADDRESS_TO Sample & co');
  });

  // The name "--" drops the addressee with its label, while an empty name leaves the label alone.
  // A buyer who has acted is named even to a seller, and the kind of action follows in brackets.
  it.each([
    [{ 7: 'RESPONSE' }, 'Zav Admin RESPONSE - 10/03 ADDRESS_TO Sample & co'],
    [{ 8: 'BUYER', 9: '--' }, 'Zav Admin SHOW_CAUSE - 10/03'],
    [{ 9: '--', 10: [{ STATUS: 'RESPONDED_TO_SCN' }] }, 'Zav Admin SHOW_CAUSE - 10/03'],
    [{ 9: '', 10: [{ STATUS: 'Closed' }] }, 'Zav Admin SHOW_CAUSE - 10/03 ADDRESS_TO'],
    [
      { 6: 'BUYER', 7: 'TAKE_ACTION', 9: '--', 11: { ACTION_TYPE: 'SUSPEND' } },
      'Asha (BUYER) TAKE_ACTION (SUSPEND) - 10/03',
    ],
  ])('with %j reads %s', (changes, shown) => {
    expect(show(changes)).toBe(shown);
  });

  it('says in the place of an empty thread that there is none', () => {
    draw('responses', { record: row({ 5: true }) });
    expect(plain(document.body.textContent)).toBe('NO_RESP_TEMP');
  });
});

it('the boxes of the parties have their addresses', () => {
  draw('incident_form_details', {
    ministry_name: 'STATE government',
    buyer_emailId: 'b@b.c',
    seller_organizationName: 'sample TRADERS',
    seller_mobileNumber: '900',
  });
  // Empty elements are skipped for the buyer but kept for the seller, where the missing address
  // shows up as an empty text between the name and the number.
  expect(textsOf('.inc_buyer > :not(:empty)')).toEqual(['BUYER', 'State government', 'b@b.c']);
  expect(textsOf('.inc_seller > *')).toEqual(['SELLER', 'Sample traders', '', '900']);
});

it('rules stand in their order', () => {
  draw('incidentRule', { records: [{ rule: 'One' }, { rule: 'Two' }] });
  expect(textsOf('.incident_rule')).toEqual(['One', 'Two']);
});

/**
 * Swaps each leaf, whatever its type, for a text that first closes a quoted attribute and a tag.
 * Keys and the lengths of lists stay, so `{ severity: 1 }` keeps its shape and a template still
 * finds its fields.
 */
const hostile = (value: unknown): unknown => {
  if (Array.isArray(value)) return value.map(hostile);
  if (typeof value !== 'object' || value === null) return `"'>${bomb}`;
  return Object.fromEntries(Object.entries(value).map(([key, one]) => [key, hostile(one)]));
};

// The product keeps its original `INCIDENT_DETAILS`, because the swap would also replace the
// "true" flags and then no fault would be drawn.
it.each([
  ['incident_full_details', hostile(incident)],
  [
    'product_incident_full_details',
    { ...(hostile(offerIncident) as object), INCIDENT_DETAILS: offerIncident.INCIDENT_DETAILS },
  ],
  ['service_incident_full_details', hostile(offerIncident)],
  ['incident_details', { record: row({ 0: bomb, 5: bomb, 6: bomb, 24: `">${bomb}`, 26: bomb }) }],
  ['new_incident', { record: row({ 0: bomb, 1: bomb, 2: bomb }) }],
  [
    'incident-admin',
    { record: row({ 0: bomb, 2: bomb, 3: bomb, 4: bomb, 5: 'CLOSED', 10: bomb }) },
  ],
  ['responses', { record: row({ 0: bomb, 1: bomb, 3: bomb, 4: bomb, 6: bomb, 9: bomb }) }],
  [
    'take_action_matrix',
    { DEVIATION_COUNT: { DEVIATIONS: [hostile({ severity: 1, reason: 1 })] } },
  ],
  ['incident_form_details', hostile({ ministry_name: 1, seller_organizationName: 1 })],
  ['download_button', { record: hostile({ INCIDENT_ID: 1, DOCUMENT_REF_NAME: 1 }) }],
])('%s shows markup from outside as text', (name, context) => {
  // Administrators see parts that a seller doesn't, such as the recommendations.
  signOn('admin');
  draw(name, context as object);
  // This answers at once, whereas the handler would run only after the image has failed to load.
  expect(document.querySelector('[onerror]')).toBeNull();
  expect(window.hit).toBeUndefined();
});
