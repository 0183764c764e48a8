/*
 * Checks which single characters an item lets through, and how a registered type passes its
 * members on to the item.
 */
import { expect, onTestFinished, test } from 'vitest';
import { fitsMask, VFVR } from '#core/registries/validationTypes';
import { limitsText, textTypeFault } from '#forms/checks/enteredText';
import { characterMask, type TypedCharacters, takeRegisteredType } from './typedCharacters';

/**
 * Six characters, one of each kind. The filter keeps their order, so the mask `[-a]` gives "a-",
 * and a field without a mask gives the whole string.
 */
const typed = [...'aZ7 -é'];

test.each([
  [{ vType: ' alphanumeric ' }, 'aZ7'],
  [{ vType: 'ALPHANUMERIC', allowSpaces: true }, 'aZ7 '],
  [{ vType: 'NUMERIC' }, '7'],
  [{ vType: 'NUMERIC', allowSpaces: true }, '7 '],
  [{ vType: 'PORTALSUPPORTED' }, 'aZ7 -é'],
  [{ vType: 'EMAIL' }, 'aZ7 -é'],
  [{}, 'aZ7 -é'],
  [{ maskRe: '[-a]' }, 'a-'],
  [{ maskRe: '[' }, 'aZ7 -é'],
])('a field with %j takes "%s"', (item, taken) => {
  const mask = characterMask(item);
  expect(typed.filter((one) => !mask || fitsMask(one, mask)).join('')).toBe(taken);
});

test('a registered type filters the keys, and judges the whole text', () => {
  VFVR.addToRegistry('Pan', /[A-Z\d]/, 'No PAN', /^[A-Z]{5}\d{4}[A-Z]$/);
  // The registry is shared, so the type has to go even when an expectation fails.
  onTestFinished(() => void delete VFVR.getVtypes().Pan);
  const item: TypedCharacters = { validationType: 'Pan' };
  takeRegisteredType(item);
  expect(characterMask(item)).toEqual(/[A-Z\d]/);
  expect(limitsText(item)).toBe(true);
  // "ABC" passes the mask for single keys, but not the pattern for the whole text.
  expect([textTypeFault('ABCDE1234F', item), textTypeFault('ABC', item)]).toEqual([
    undefined,
    'No PAN',
  ]);
});
