/*
 * Pins which rule wins when a value breaks several, and what text the user then reads. The bundle
 * gives each rule its own short message, so an expected message identifies the rule that refused.
 * Whole values go through `judge` and the typed-text variants built on it, while single keys go
 * through `allowsTyping`. The bundle and the built-in types are set up once and shared by all the
 * tests.
 */
import { describe, expect, test, vi } from 'vitest';
import { VFVR } from '#core/registries/validationTypes';
import { VRB } from '#core/texts/resourceBundle';
import { registerBuiltInTypes } from './builtInTypes';
import { type CheckRules, judge, lengthLimitsOf } from './judge';
import { allowsTyping } from './keyFilter';
import {
  judgeLines,
  judgePassword,
  judgeText,
  judgeTextArea,
  shortTextAreaFault,
  type TextAreaRules,
} from './textChecks';

VRB.addBundle(VRB.getFWBundleKey(), {
  ERR_MANDATORY: '{0} is required',
  ERR_MIN_MAX: '{0}: length',
  ERR_MINLENGTH_EXCEED: '{0}: at least {1}',
  ERR_MAXLENGTH_EXCEED: '{0}: at most {1}',
  ERR_INVALID_NUMBER_OF_LINES: '{0} lines',
  ERR_INVALID_NUMBER_OF_CHARS_PERLINE: '{0} in a line',
  ERR_INVALID_PASSWORD: 'password',
  ERR_INVALID_EMAIL: 'mail',
  ERR_INVALID_AMOUNT: 'amount',
  ERR_INVALID_DECIMAL_NUMBER: 'decimal',
  ERR_INVALID_NUMBER: 'number',
  ERR_INVALID_DATE: 'date',
  ERR_INVALID_FIELD: 'field',
});
registerBuiltInTypes();

/** An empty message means that the value is valid. */
const verdict = (message: string) => ({ isValid: message === '', message });

describe('the built-in types', () => {
  test.each([
    [
      'EMAIL',
      'mail',
      ['a@b.in', 'a-b_c.d@1x..y.info', 'a@b-c.in', 'a@b.online'],
      ['a@b.i', 'a@-b.in', '_a@b.in', '.a@b.in', 'a@b.in x'],
    ],
    ['AMOUNT', 'amount', ['-5', '1.25', '-0.5'], ['5.', '.5', '-', '1,000', '1-2']],
    ['POSITIVE', 'amount', ['5', '1.25'], ['-5', '5.']],
    ['DECIMAL', 'decimal', ['5', '1.25'], ['-5', '1.2.3']],
    ['NUMBER', 'number', ['007'], ['1.5', '1\n2', '१']],
    ['NUMERIC', 'number', ['007'], ['-1']],
    ['ALPHANUMERIC', 'field', ['Ab1'], ['a_b', 'a b', 'é']],
    ['DATE', 'date', ['01/01/2024', '99/99/2024'], ['1/1/2024', '01/01/20245']],
    ['ALPHANUMERICSPL', 'field', ['a,b-c.d/e_1'], ['a b', 'a+b']],
    ['PORTALSUPPORTED', 'field', ['a-b #1\nc'], [...`<>;{}()!=&'"`].map((sign) => `a${sign}`)],
  ])('%s judges whole values', (dataType, message, good, bad) => {
    for (const value of good) expect(judge(value, { dataType }), value).toEqual(verdict(''));
    for (const value of bad) expect(judge(value, { dataType }), value).toEqual(verdict(message));
  });

  // A mask is looser than the pattern of its type. DECIMAL lets digits and points be typed in any
  // number, and 1.2.3 is refused only when the value is judged.
  test.each([
    ['EMAIL', 'aZ0._@-', ' +,'],
    ['AMOUNT', '0.-', 'a,'],
    ['POSITIVE', '0.', '-'],
    ['DECIMAL', '0.', '-'],
    ['NUMBER', '09', 'a.-'],
    ['ALPHANUMERIC', 'aZ0', '_ '],
    ['DATE', '0/', '-.'],
    ['ALPHANUMERICSPL', 'aZ0,-./_', ' +'],
    ['PORTALSUPPORTED', 'a #-é', `<>;{}()!=&'"`],
    ['UNKNOWN', 'a<', ''],
  ])('%s lets %j be typed, and none of %j', (dataType, good, bad) => {
    expect(allowsTyping(dataType, good)).toBe(true);
    // Each key is tried alone, so that one refused key cannot hide another that gets through.
    expect([...bad].filter((key) => allowsTyping(dataType, key))).toEqual([]);
  });

  test('a later type without a pattern only filters keys', () => {
    VFVR.setVtype('HEX', 'v', /[\da-f]/, 'hex');
    expect([allowsTyping('HEX', 'g'), judge('g', { dataType: 'HEX' }).isValid]).toEqual([
      false,
      true,
    ]);
  });
});

const mandatory = { allowBlank: false };
/**
 * One bound is a text and the other a number, since `boundOf` has to parse both kinds.
 */
const lengths = { minLength: '3', maxLength: 5 };
const ownFault = () => 'own';

// The order is standing fault, blank, pattern, own fault, length. So 'a' gives 'number', and '1'
// gives 'own' although it is also too short. The number 0 counts as blank, but the text '0' does
// not. An empty bound parses to NaN, and no length is above or below that. With `minValue` 0 and
// `maxValue` 3 the limits become 3 and 3, so 'abcd' is too long.
test.each<[unknown, CheckRules, string]>([
  ['', { ...lengths, dataType: 'NUMBER', ownFault }, ''],
  ['  ', { ...mandatory, ...lengths }, 'City is required'],
  [0, mandatory, 'City is required'],
  ['0', mandatory, ''],
  [['', ' '], mandatory, 'City is required'],
  [['', 'MO'], mandatory, ''],
  ['a', { ...lengths, dataType: 'NUMBER', ownFault }, 'number'],
  ['1', { ...lengths, dataType: 'NUMBER', ownFault }, 'own'],
  ['ab ', lengths, 'City: length'],
  ['abc', lengths, ''],
  [12345, lengths, ''],
  ['abcdef', lengths, 'City: length'],
  ['abcdef', { minLength: 3, maxLength: '' }, ''],
  ['abcd', lengthLimitsOf({ ...lengths, minValue: 0, maxValue: 3 }), 'City: length'],
  ['ab', lengthLimitsOf({ ...lengths, minValue: 0 }), 'City: length'],
  ['1', { ...lengths, itemType: 'AMOUNT' }, ''],
  ['x', { ...lengths, itemType: 'AMOUNT', dataType: 'AMOUNT' }, 'amount'],
  ['abc', { standingFault: 'not stored' }, 'not stored'],
])('%j under %j gives %j', (value, rules, message) => {
  expect(judge(value, { elemLabel: 'City', ...rules })).toEqual(verdict(message));
});

test('business code sees only values that have passed, and refuses with false alone', () => {
  const handleValidateEvent = vi.fn((text: string) => (text === 'Test' ? false : 0));
  const verdicts = ['ab', 0, ' Pune ', 'Test'].map((value) =>
    judge(value, { ...lengths, handleValidateEvent }),
  );
  // 'ab' is too short and never reaches the handler. The number 0 arrives as an empty text, which
  // no length limit refuses, and ' Pune ' arrives trimmed. The handler's 0 for these is falsy but
  // not false, so they stay valid.
  expect(handleValidateEvent.mock.calls).toEqual([[''], ['Pune'], ['Test']]);
  expect(verdicts.slice(1)).toEqual([verdict(''), verdict(''), { isValid: false, message: '' }]);
});

// Typed text has its limits checked before its type, so 'ab ' is too short rather than not a
// number. A final line break counts as a line: 'a\nb\n' has three. Where several limits are
// broken, `judgeTextArea` reports the number of lines first, but `judgeLines` reports a long line
// before it. 'a\nb\nc' measures 3, or 5 with `countsLineBreaks`.
test.each<[typeof judgeTextArea, string, TextAreaRules, string]>([
  [judgeText, 'ab ', { ...lengths, dataType: 'NUMBER' }, 'City: at least 3'],
  [judgeText, 'abcdef', lengths, 'City: at most 5'],
  [judgeText, '', { ...lengths, ...mandatory }, 'City is required'],
  [judgeTextArea, 'a\nb\n', { maxNumLines: 2, maxLength: 1 }, '2 lines'],
  [judgeTextArea, 'a\r\nb', { maxNumLines: '2', maxCharsPerLine: 1 }, ''],
  [judgeTextArea, 'abc\n\ndef', { maxLength: 5, maxCharsPerLine: 2 }, 'City: at most 5'],
  [judgeTextArea, 'a\nbcd', { maxNumLines: 0, maxCharsPerLine: 2 }, '2 in a line'],
  [judgeLines, 'a\nb\nc', { maxLength: 3 }, ''],
  [judgeLines, 'a\nb\nc', { maxLength: 3, countsLineBreaks: true }, 'City: at most 3'],
  [judgeLines, 'ab\nabc\nabcd', { maxNumLines: 2, maxCharsPerLine: 3 }, '3 in a line'],
  [judgeLines, 'a\nb\nc', { maxNumLines: 2, maxCharsPerLine: 3 }, '2 lines'],
  [judgeLines, '1\n2', { dataType: 'NUMBER' }, ''],
  [judgePassword, 'ab', lengths, 'password'],
  [judgePassword, 'abc', lengths, ''],
])('typed text %#', (judgeTyped, text, rules, message) => {
  expect(judgeTyped(text, { elemLabel: 'City', ...rules })).toEqual(verdict(message));
});

test('a text area refuses to store too few characters, but may be emptied', () => {
  const rules = { ...lengths, elemLabel: 'Note' };
  // 'a\nb' has three characters but measures 2, as the line break is left out.
  expect(['a\nb', 'a\nbc', ''].map((text) => shortTextAreaFault(text, rules))).toEqual([
    'Note: at least 3',
    undefined,
    undefined,
  ]);
});
