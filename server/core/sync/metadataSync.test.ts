/*
 * Calls `metadataSync` directly, without a server or a request, on a marketplace opened with one
 * made-up feature and one user. The feature has widgets for the different values of `sync`, and a
 * form with nested items and options. The helper `sync` opens a new marketplace at each call and
 * returns the records by type, so the tests share no state but the declarations.
 */
import { expect, test } from 'vitest';
import { form, formContainer, item, options } from '../../builders/forms';
import { container, widget } from '../../builders/widgets';
import { testUser } from '../../testUser';
import type { Feature } from '../feature';
import { openMarketplace } from '../marketplace';
import type { Account } from '../sessions/account';
import { metadataSync, syncEntry } from './metadataSync';

const address = form(
  'ADDRESS',
  [item('SET', 'FIELDSET', { children: [item('CITY', 'TEXT', { dsClass: 'towns' })] })],
  { dataDriven: { CITY: options({ PN: 'Pune' }) } },
);
const child = widget('CHILD', 'LIST');

/**
 * BOX holds CHILD, so CHILD is sent twice: as a widget, and with its base metadata inside BOX.
 * RECORDS_ONLY has no metadata and therefore gives no record, even in the first sync.
 */
const feature: Feature = {
  forms: [address],
  formContainers: [formContainer('ADDRESS_CONT', address)],
  widgets: [
    child,
    container('BOX', 'TAB', [child]),
    widget('BY_USER', 'LIST', { sync: 'always' }),
    widget('ON_DEMAND', 'LIST', { sync: 'never' }),
    { id: 'RECORDS_ONLY' },
  ],
  holders: () => ({ GLOBAL_CURRENCY: { KWD: '3' } }),
  syncEntries: ({ user }, isFirstSync) => (isFirstSync ? [syncEntry('OWN_TYPE', user.name)] : []),
};

/** Returns the records of a sync by their type. */
function sync(SYNC_TIME: string, own: Feature = {}) {
  const marketplace = openMarketplace({ feature }, [testUser('anna')], own);
  const context = { ...marketplace, ...(marketplace.accounts.get('anna') as Account) };
  const { METADATA } = metadataSync({ SYNC_TIME }, context).response.value;
  // If two entries had the same type, the later one would replace the earlier here.
  return Object.fromEntries(METADATA.map(({ type, data }) => [type, data]));
}

test('the first sync brings what the features declare', () => {
  // Arrays must match in length, so this also proves that ON_DEMAND is left out and that BOX is
  // not among the plain widgets.
  expect(sync('')).toMatchObject({
    FORM_CONTAINER: [{ id: 'ADDRESS_CONT', value: { ADDRESS_CONT: { FORM_ID: 'ADDRESS' } } }],
    WIDGET: [{ id: 'CHILD', value: JSON.stringify(child.metadata) }, { id: 'BY_USER' }],
    MULTI_WIDGET: [{ id: 'BOX', child_widget_md: { type: 'WIDGET_MD', data: [{ id: 'CHILD' }] } }],
    GLOBAL_CURRENCY: [{ value: { INR: '2', KWD: '3' } }],
    OWN_TYPE: [{ id: 'OWN_TYPE', value: 'anna' }],
  });
});

test('a form travels as text, with short keys at every depth', () => {
  const [record] = sync('').FORM ?? [];
  // `formId` becomes `f1`, while `dsClass` has no short key and keeps its name.
  expect(JSON.parse(record?.value as string)).toMatchObject([
    {
      f1: 'ADDRESS',
      children: [{ i2: 'SET', children: [{ i2: 'CITY', i3: 'TEXT', dsClass: 'towns' }] }],
    },
  ]);
});

test('the options of data-driven items travel apart from the definition', () => {
  const [record] = sync('').FORM ?? [];
  expect(JSON.parse(record?.value as string)[0].a3).toEqual({});
  expect(JSON.parse(record?.addData as string)).toEqual({
    a3: { CITY: [{ r7: 'PN', r8: 'Pune' }] },
  });
});

test('a later sync brings the currencies and what is marked for every sync', () => {
  // A filled SYNC_TIME is enough to make the sync a later one; its value is not compared with
  // anything. Types without records are missing altogether, not sent with an empty list.
  expect(sync('10/03/2026 12:00:00')).toEqual({
    WIDGET: [expect.objectContaining({ id: 'BY_USER' })],
    GLOBAL_CURRENCY: [expect.anything()],
  });
});

test("a test's own records are synced only when they say so", () => {
  // The new CHILD takes the place of the feature's. `dueItems` reads a missing `sync` as "first",
  // so CHILD stays out only if opening the marketplace has marked it otherwise.
  const widgets = [widget('CHILD', 'EMPTY'), widget('OWN', 'EMPTY', { sync: 'first' })];
  expect(sync('', { widgets }).WIDGET?.map(({ id }) => id)).toEqual(['BY_USER', 'OWN']);
});
