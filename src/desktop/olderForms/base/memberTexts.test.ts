/*
 * Checks how the kind of a field and its demand settings decide the marker on its label, whether
 * it refuses a blank, and which message asks for the value.
 */
import { expect, test } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { blankMessage, type MemberKind, markerOf, refusesBlank, textOfKey } from './memberTexts';

VRB.addBundle('deal', { LBL_NONE: '' });
// Kinds without a message of their own, such as the spinner, fall back to `ERR_MANDATORY`.
VRB.addBundle(VRB.getFWBundleKey(), {
  ERR_MANDATORY: '{0} is required',
  ERR_MANDATORY_TEXTFIELD: 'Enter {0}',
  ERR_MANDATORY_TEXTAREA: 'Write {0}',
  ERR_MANDATORY_COMBOBOX: 'Choose {0}',
});

const required = { required: true };
const conditional = { conditional: true };

// Marker and refusal are independent: a required text with `lookup` is marked but accepts a blank.
// The message can depend on the demand too, as a conditional text area gets the general one.
test.each<[MemberKind, object, marker: string, refuses: boolean, message: string]>([
  ['text', required, 'required', true, 'Enter Town'],
  ['text', conditional, 'conditional', false, 'Enter Town'],
  ['text', { ...required, lookup: true }, 'required', false, 'Enter Town'],
  ['text', {}, 'none', false, 'Enter Town'],
  ['spinner', required, 'required', true, 'Town is required'],
  ['textArea', required, 'required', false, 'Write Town'],
  ['textArea', conditional, 'conditional', false, 'Town is required'],
  ['dateCombo', conditional, 'none', false, 'Choose Town'],
  ['staticText', required, 'none', false, 'Town is required'],
  ['display', required, 'none', false, 'Town is required'],
])(
  'a %s with %j is marked as %s, refuses a blank: %s, and asks "%s"',
  (kind, demand, ...expected) => {
    expect([
      markerOf(kind, 'Town', demand),
      refusesBlank(kind, demand),
      blankMessage(kind, 'Town', demand),
    ]).toEqual(expected);
  },
);

test('a label without a text has no marker, and a missing one shows its key', () => {
  expect(textOfKey('deal', 'LBL_NONE')).toBe('');
  expect(markerOf('text', '', required)).toBe('none');
  // A key in question marks stands for a missing text, whether the bundle lacks the key or no such
  // bundle was added.
  expect([textOfKey('deal', 'LBL_X'), textOfKey('other', 'LBL_X')]).toEqual(['?LBL_X?', '?LBL_X?']);
});
