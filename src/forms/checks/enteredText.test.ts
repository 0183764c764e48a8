import { expect, test } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import './builtInTypes';
import { enteredTextFault, type TypedItem, typingMask } from './enteredText';

VRB.addBundle(VRB.getFWBundleKey(), {
  ERR_MINLENGTH_EXCEED: '{0}: at least {1}',
  ERR_MAX_LIMIT_REACHED: '{0}: at most {1}',
});

const wrongAddress = 'This field should be an e-mail address in the format "user@example.com"';

test.each<[text: string, item: TypedItem & { minLength?: string; maxLength?: string }, string?]>([
  ['Asha', { minLength: '5' }, 'Name: at least 5'],
  ['Asha', { maxLength: '3<i>' }, 'Name: at most 3&lt;i&gt;'],
  ['Asha', { minLength: '4', maxLength: '4' }],
  ['a1', { vType: ' alphanumeric ' }],
  ['a 1', { vType: 'ALPHANUMERIC' }, 'ERR_ONLY_ALPHANUMERIC'],
  ['a 1', { vType: 'ALPHANUMERIC', allowSpaces: true }],
  ['a-1', { vType: 'ALPHANUMERIC', allowSpaces: true }, 'ERR_ONLY_ALPHANUMERIC_SPACES'],
  ['12a', { vType: 'NUMERIC' }, 'ERR_NUMERIC'],
  ['a-b_c.d,e', { vType: 'ALPHANUMERICSPECIAL' }],
  ['a/b', { vType: 'ALPHANUMERICSPECIAL' }, 'ERR_ALPHA_NUM_SPECIAL'],
  ['asha.rao@mail.example.com', { vType: 'EMAIL' }],
  ['asha@[10.0.0.1]', { vType: 'EMAIL' }],
  ['asha.@example.com', { vType: 'EMAIL' }, wrongAddress],
  ['abc', { vType: 'EMAIL' }, wrongAddress],
  ['<>', { vType: 'PORTALSUPPORTED' }],
  ['12a', { vType: 'NUMBER' }, VRB.getFWBundleValue('ERR_INVALID_NUMBER')],
  ['12a', { vType: 'PLATE', globalRe: '^[A-Z]', invalidText: 'No plate.' }, 'No plate.'],
  ['12a', { vType: 'PLATE' }],
])('%s in a field of %j', (text, item, fault) => {
  expect(enteredTextFault(text, { label: 'Name', ...item })).toBe(fault);
});

test.each<[item: TypedItem, allowed: string, refused: string]>([
  [{ vType: 'NUMERIC' }, '7', ' '],
  [{ vType: 'NUMERIC', allowSpaces: true }, ' ', 'a'],
  [{ vType: 'NUMBER' }, '7', 'a'],
])('a field of %j takes the character "%s", and not "%s"', (item, allowed, refused) => {
  const mask = typingMask(item);
  expect([mask?.test(allowed), mask?.test(refused)]).toEqual([true, false]);
});
