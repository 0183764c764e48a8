/*
 * Runs a one-line text field in a real browser and checks which texts it accepts, which message a
 * refused one gives, and how typing is filtered. A shared helper renders the field inside a form,
 * after which the tests either ask the field directly or type into the input found by its label.
 * The page is emptied after each test.
 */
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import { OlderFormPanel } from '../base/olderFormPanel';
import { OlderTextField, type OlderTextSettings } from './olderTextField';

// The key is LBL_ followed by the field's id, which gives the field the label "Town" that the
// tests search for.
VRB.addBundle('deal', { LBL_TOWN: 'Town' });

/** Draws a field. Code may make it before its form, whose bundle it uses later. */
function draw(settings: OlderTextSettings = {}): OlderTextField {
  const field = new OlderTextField({ id: 'TOWN', ...settings });
  new OlderFormPanel({ bundleKey: 'deal', items: [field], renderTo: document.body });
  return field;
}

afterEach(() => document.body.replaceChildren());

const only = 'Only numeric and spaces are allowed';

test.each<[settings: OlderTextSettings, good: string, bad: string, message: string]>([
  [{ validationType: 'alphaNumeric' }, 'Pune1', 'Pune 1', 'ERR_ONLY_ALPHANUMERIC'],
  [
    { validationType: 'alphaNumeric', allowSpaces: true },
    'Pune 1',
    'Pune-1',
    'ERR_ONLY_ALPHANUMERIC_SPACES',
  ],
  [{ validationType: 'numeric' }, '12', '12a', 'Please enter the valid number'],
  [{ validationType: 'numeric', allowSpaces: true }, '1 2', '1_2', only],
  [{ validationType: 'portalSupported', invalidText: 'No' }, 'a-b#', 'a b', 'No'],
  [
    { validationType: 'portalSupported', allowSpaces: true, invalidText: 'No' },
    'My view',
    'a<b',
    'No',
  ],
  [{ validationType: 'alphaNumericUnderscore', invalidText: 'No' }, 'a_1', 'a-1', 'No'],
  [{ validationType: 'swift', globalRe: /[a-z/]/ }, 'a/b', 'a_b', "Only /-?:().,'+ are allowed"],
  [{ vtype: 'specialCharactersCompMail' }, 'No. #(4)', 'a;b', 'Enter a valid value.'],
])('a field with %j takes "%s" and refuses "%s"', (settings, good, bad, message) => {
  const field = draw(settings);
  // The refused text comes last, because a refusal overwrites the field's invalidText. With the
  // pattern /[a-z/]/, "a/b" has matches for 3 of 3 characters, but "a_b" for only 2 of 3.
  expect([good, '', bad].map((text) => field.getErrors(text))).toEqual([[], [], [message]]);
});

test('an address is judged only when a screen says that it is complete', async () => {
  const field = draw({ validationType: 'email', globalRe: /^\w+@\w+$/ });
  await userEvent.fill(page.getByLabelText('Town'), 'a@');
  expect(field.validate()).toBe(true);
  // The pattern finds no match in "a@", so 0 of its 2 characters are covered. That counts only
  // once the second argument says that the text is complete.
  expect(field.validator?.('a@', true)).toBe(false);
  expect(field.customValidator(new KeyboardEvent('keyup'))).toBe(false);
  expect(field.getMessage()).toContain('e-mail address');
});

test('other characters can not be typed, and letters can become capitals', async () => {
  const digits = draw({ validationType: 'numeric' });
  await userEvent.type(page.getByLabelText('Town'), '1a2 3');
  expect(digits.getPrintData()).toEqual({ Town: '123' });
  // The next field has the same id and label, so this one has to go first, or the search by label
  // would find two.
  digits.destroy();
  const keyup = (field: OlderTextField, event: KeyboardEvent) => field.customValidator(event);
  const capitals = draw({ validationType: 'alphaNumericToUpper', listeners: { keyup } });
  // The text grows from PE, with the caret moved before the E, to PUE and then PUNE. If writing
  // the capitals sent the caret to the end, the result would be PUEN.
  await userEvent.type(page.getByLabelText('Town'), 'pe{ArrowLeft}un');
  expect(capitals.getValue()).toBe('PUNE');
});
