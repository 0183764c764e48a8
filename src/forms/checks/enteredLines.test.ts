import { expect, test } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { enteredLinesFault } from './enteredLines';

VRB.addBundle(VRB.getFWBundleKey(), {
  ERR_INVALID_NUMBER_OF_LINES: 'at most {0} lines',
  ERR_MAXLENGTH_EXCEED: '{0}: at most {1}',
  ERR_MAXLENGTH_EXCEED_TEXTAREA: '{0}: at most {1} in a line',
});

const limits = { maxNumLines: '3', maxLength: '9', maxCharsPerLine: '4' };

test.each([
  ['a\nb\nc\nd', limits, 'at most 3 lines'],
  ['a\nb\nc', limits, undefined],
  // The line breaks count, too.
  ['abcd\nabcd\n', limits, 'Note: at most 9'],
  ['abcd\nabcd', limits, undefined],
  ['a\nabcde', limits, 'Note: at most 4 in a line'],
  ['a\nabcde', { maxNumLines: '', maxLength: 0 }, undefined],
])('%j within %j', (text, rules, fault) => {
  expect(enteredLinesFault(text, { label: 'Note', ...rules })).toBe(fault);
});
