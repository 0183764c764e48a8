/*
 * Pins two checks on server answers with tables of cases: which message an answer yields for the
 * user, and which answers end the session. The first table sets the preference for logged ids
 * before each call, and the hook removes it again.
 */
import { afterEach, expect, test } from 'vitest';
import { defaultSystemPreferences } from '../needs';
import { vq } from '../root';
import { VRB } from '../texts/resourceBundle';
import { isSessionExpired, serverError } from './answerChecks';

// The label is part of the expected messages wherever an id is shown.
VRB.addBundle('framework', { LBL_REFERENCE: 'Reference' });

afterEach(() => {
  vq.systempreferences = undefined;
});

const fatal = { JSON_MAP: { response: { FATAL_ERROR: 'Down', REQUEST_ID: '7' } } };
const refused = { TRANSACTION_ERROR: 'Refused', REQUEST_ID: '8' };

// A fatal error shows its id if the preference is true, but a transaction error needs the text
// 'true': refused with true gives just 'Refused'.
test.each([
  [fatal, false, 'Down'],
  [fatal, true, 'Down<br/><br/>Reference:7'],
  [refused, true, 'Refused'],
  [refused, 'true', 'Refused<br/><br/>Reference:8'],
  [{ ...fatal, ...refused }, false, 'Down'],
  [{ TRANSACTION_ERROR: 'Refused' }, 'true', 'Refused'],
  [{ JSON_MAP: { response: {} }, TRANSACTION_ERROR: '' }, 'true', undefined],
  ['text', 'true', undefined],
  [null, 'true', undefined],
])('%j reports, with logged ids %j: %j', (answer, isIdLogged, message) => {
  vq.systempreferences = { ...defaultSystemPreferences, isRequestIdLogged: () => isIdLogged };
  expect(serverError(answer)).toBe(message);
});

test.each([
  ['<html>', true],
  ['\n<!DOCTYPE html>\n<HTML\nlang="en">', true],
  ['<htmlish>', false],
  ['{"logout":"success"}', false],
  ['\n{"response":{"value":"<html> cut', false],
  ['[["<html>', false],
  [{ Status: 'Session invalid' }, true],
  [{ JSON_MAP: { SESSION_ERROR: 'SESSION_EXPIRY' } }, true],
  [{ response: { value: '<html>' } }, false],
  [null, false],
])('%j ends the session: %j', (answer, expired) => {
  expect(isSessionExpired(answer)).toBe(expired);
});
