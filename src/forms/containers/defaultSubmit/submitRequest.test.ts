import { expect, test } from 'vitest';
import type { PreProcessors } from '../../contract/container';
import type { ModelData } from '../../model/modelData';
import { firstRequest, lastRequest, planOf } from './submitRequest';

const actionWith = (eventPreProcessors?: PreProcessors, requestType?: string) => ({
  txnStatus: 'SU',
  eventPreProcessors,
  requestType,
});

function fieldsOf(values: ModelData, steps?: PreProcessors, requestType?: string) {
  const action = actionWith(steps, requestType);
  return firstRequest(action, planOf(action, values), values);
}

test.each<[PreProcessors | undefined, string, string, string, string, boolean, boolean]>([
  // The columns are the action's steps and own type, the first status, type and flag, whether it is
  // sent twice, and whether it asks for a code.
  [undefined, '', 'SU', '', 'false', false, false],
  [{ PRE_CONFIRM_IND: 'N' }, '', 'SU', '', 'true', false, false],
  [{ PRE_CONFIRM_IND: 'Y' }, '', 'PR', '', 'true', true, false],
  [{ REAUTH_TYPE: 'NA' }, '', 'SU', '', 'false', false, false],
  [{ REAUTH_TYPE: 'OTP' }, '', 'PR', 'INITIATE', 'true', true, true],
  [{ PRE_CONFIRM_IND: 'N', REAUTH_TYPE: 'OTP' }, '', 'PR', 'INITIATE', 'true', true, true],
  [{ PRE_CONFIRM_IND: 'N', REAUTH_TYPE: 'OTP' }, 'AUTTXN', 'SU', 'AUTTXN', 'true', false, false],
  [{ PRE_CONFIRM_IND: 'Y', REAUTH_TYPE: 'OTP' }, 'INITIATE', 'PR', 'INITIATE', 'true', true, true],
])('%o with the type "%s" starts as %s "%s"', (steps, own, status, type, flag, twice, asks) => {
  expect(fieldsOf({}, steps, own)).toMatchObject({
    INPUT_TXN_STATUS: status,
    REQUEST_TYPE: type,
    IS_CONFORM_PAGE_REQD: flag,
  });
  const { isSentTwice, reauthType } = planOf(actionWith(steps, own), {});
  expect([isSentTwice, Boolean(reauthType)]).toEqual([twice, asks]);
});

test('a form with a code of its own is validated, and no second code is asked for', () => {
  const plan = planOf(actionWith({ REAUTH_TYPE: 'OTP' }), { KEY_OTP: '1' });
  expect(plan).toMatchObject({ requestType: 'VALIDATE', reauthType: undefined });
});

test('the signing response is the value of the field that the action names', () => {
  const values = { PARAM1: '4711', PARAM2: 'x', ANSWER: '1174' };
  expect(fieldsOf(values, { ITEM_ID: 'ANSWER' })).toMatchObject({ PARAM1: '4711', PARAM2: '1174' });
  expect(fieldsOf(values).PARAM2).toBe('');
  expect(fieldsOf({ ANSWER: '1174' }, { ITEM_ID: 'ANSWER' })).not.toHaveProperty('PARAM2');
});

test('selected records go in place of the values, and a code goes with them', () => {
  const action = actionWith({ REAUTH_TYPE: 'OTP' });
  const values = { SELECTED_RECORDS: [{ NO: 1 }], NOTE: 'x' };
  const fields = lastRequest(action, planOf(action, values), values, { KEY_OTP: '12' });
  expect(fields).toMatchObject({ SELECTED_RECORDS: '[{"NO":1}]', KEY_OTP: '12' });
  for (const name of ['JSON_DATA', 'INPUT_MODE', 'JSON_TO_HASH_MAP_SUPPORT_FLAG']) {
    expect(fields).not.toHaveProperty(name);
  }
});
