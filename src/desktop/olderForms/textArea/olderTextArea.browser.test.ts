/*
 * Sends the same keys to text areas of different character types and checks which characters
 * arrive.
 */
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { drawOlderForm } from '../base/drawOlderForm';
import type { OlderTextArea } from './olderTextArea';
import './olderTextArea';

afterEach(() => document.body.replaceChildren());

test.each([
  ['portalSupported', false, 'aB1-'],
  ['portalSupported', true, 'a B1-'],
  ['numeric', false, '1'],
  ['alphaNumericUnderscore', false, 'a B<1>-;'],
])('of the type %s with spaces %s, the keyboard enters %s', async (...given) => {
  const [validationType, allowSpaces, text] = given;
  const type = { xtype: 'quorvel-textarea', validationType, allowSpaces };
  const { member } = drawOlderForm({ ...type, id: 'MEMO', required: true });
  const memo = member<OlderTextArea>('MEMO');
  // The star shows that the area is required, yet its own validation passes while it is blank;
  // validateFields is what refuses a blank one.
  expect([memo.labelElement?.textContent, memo.validate()]).toEqual(['Memo*', true]);
  memo.focus();
  await userEvent.keyboard('a B<1>-;');
  // The last row expects every key, so that type filters nothing while typing here.
  expect(memo.getValue()).toBe(text);
});
