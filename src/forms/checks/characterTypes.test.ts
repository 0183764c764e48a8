import { expect, test } from 'vitest';
import { VFVR } from '#core/registries/validationTypes';
import { characterFault } from './characterTypes';

test.each<[type: string, valid: string, invalid: string, message: string]>([
  ['alphaNumeric', 'A1', 'A 1', 'ERR_ONLY_ALPHANUMERIC'],
  ['numeric', '0123', '12 34', 'Please enter the valid number'],
  ['swift', "GATE-2/O'NEIL", 'A&B', "Only /-?:().,'+ are allowed"],
  ['swift-res-quote', 'GATE-2', "O'NEIL", 'Only /-?:().,+ are allowed'],
  ['decimal', '-1.50', '1.5.0', 'INVALID_TEXT'],
  ['email', 'asha@example.com', 'asha@example', 'This field should be an e-mail address'],
])('%s', (type, valid, invalid, message) => {
  expect(characterFault(valid, type)).toBeUndefined();
  expect(characterFault(invalid, type)).toContain(message);
});

test('spaces can be allowed, and other types have no characters of their own', () => {
  expect(characterFault('12 34', 'numeric', true)).toBeUndefined();
  expect(characterFault('12 3x', 'numeric', true)).toBe('Only numeric and spaces are allowed');
  for (const type of [undefined, '', 'none', 'alphaNumericToUpper', 'constructor']) {
    expect(characterFault('<&>', type)).toBeUndefined();
  }
});

test('a registered type of the same name comes first', () => {
  VFVR.addToRegistry('swift', /./, 'Not a code', /^\d$/);
  expect(characterFault('A&B', 'swift')).toBeUndefined();
});
