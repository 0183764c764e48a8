/*
 * Checks the request fields that listFields builds from the kind of user, their choice, a link's
 * values and the address. Each row of the table becomes one test, and a second test follows
 * isSingle, which decides whether the address still counts.
 */
import { expect, it } from 'vitest';
import { isSingle, type ListQuestion, listFields } from './listFields';

/**
 * The overrides are spread last, so a case names only what matters to it. A given handedOver
 * replaces the empty one as a whole.
 */
const ask = (userType: string, more: Partial<ListQuestion> = {}): ListQuestion => ({
  userType,
  choice: {},
  handedOver: {},
  addressedId: '',
  ...more,
});

/**
 * The form in which applyDynamicFilter returns the single STATUS filter. ALL is sent as a value
 * too, not left out.
 */
const statusFilter = (value: string) => ({
  IS_FILTER_FORM: true,
  COLUMN_COUNT: 1,
  FILTER1_FIELD: 'STATUS',
  FILTER1_CONSTRAINT: 'strEquals',
  FILTER1_VALUE_TXT: value,
});

const link = {
  qevPostId: 'P1',
  contractNo: 'C1',
  buyerIncId: '7',
  buyerFilterType: 'RAISED_BY_ME',
};

// Mixed case in BUYER and Admin checks that listFields lowers it. For the notice, INCIDENT_ID is
// first 7 from the link, then 5 from the address, which is spread later and stays.
it.each<[string, ListQuestion, object]>([
  ['a seller sees all', ask('seller'), {}],
  [
    'a seller chooses a side',
    ask('seller', { choice: { watch: 'ALL' }, addressedId: '5' }),
    statusFilter('ALL'),
  ],
  ['a buyer sees all', ask('BUYER'), { post_id: '', ...statusFilter('ALL') }],
  [
    'a link has led a buyer here',
    ask('buyer', { handedOver: link }),
    {
      post_id: 'P1',
      contract_number: 'C1',
      INCIDENT_ID: '7',
      ...statusFilter('RAISED_BY_ME'),
    },
  ],
  [
    'a notice in the app wins over that link',
    ask('buyer', { handedOver: { buyerIncId: '7' }, addressedId: '5' }),
    { post_id: '', INCIDENT_ID: '5', ...statusFilter('ALL') },
  ],
  ['an administrator begins with all', ask('Admin'), {}],
  [
    'an administrator goes back to a page',
    ask('admin', { choice: { statusButtonId: 'ADM_SEND_SCN_BTN' }, page: 3 }),
    { INCIDENT_STATUS: 'SCNSENT', currentPage: 3 },
  ],
  [
    'the button for all sends an empty status',
    ask('admin', { choice: { statusButtonId: 'ADM_INC_ALL_BTN' }, addressedId: '5' }),
    { INCIDENT_STATUS: '' },
  ],
  [
    'the way on from a single incident is open to a seller too',
    ask('seller', { choice: { statusButtonId: 'ADM_CLOSE_BTN' }, addressedId: '5' }),
    {},
  ],
])('%s', (_, question, expected) => {
  // An extra field with a value fails here, so the seller's {} also proves that no status is sent.
  expect(listFields(question)).toEqual({ ACTION: 'SEARCH_RECORD', ...expected });
});

it('the address counts until the user chooses what to see', () => {
  const single = ask('admin', { addressedId: '5' });
  expect(listFields(single).INCIDENT_ID).toBe('5');
  const choices = [{}, { watch: 'ALL' }, { statusButtonId: 'ADM_CLOSE_BTN' }];
  expect(choices.map((choice) => isSingle({ ...single, choice }))).toEqual([true, false, false]);
  expect(isSingle(ask('admin'))).toBe(false);
});
