/*
 * Draws small templates with the helpers that are registered by importing templateFunctions. The
 * compiler must have loaded before the first template is compiled.
 */
import { beforeAll, expect, it } from 'vitest';
import { compile, loadCompiler } from './engine';
import './templateFunctions';

beforeAll(loadCompiler);

it('everyNth tells each record its position in rows', () => {
  const text =
    '{{#everyNth list 3}}{{#if isModZeroNotFirst}}|{{/if}}{{#if isModZero}}>{{/if}}{{n}}{{#if isLast}}.{{/if}}{{/everyNth}}';
  // Indexes 0, 3 and 6 begin rows, but index 0 gets no "|" before it.
  const list = [1, 2, 3, 4, 5, 6, 7].map((n) => ({ n }));
  expect(compile(text)({ list })).toBe('>123|>456|>7.');
  expect(compile(text)({ other: 1 })).toBe('');
});

// Empty texts fall back to 3 and 9, while a share of 0 stays, since it is made a text before the
// check.
it.each([
  [undefined, '3 9'],
  [{}, '3 9'],
  [{ COL_1: [2, 10] }, '3 9'],
  [{ COL_2: [0, 12] }, '0 12'],
  [{ COL_2: ['', ''] }, '3 9'],
])('a field of two columns with the shares %j takes %s', (labelFieldPropostion, shares) => {
  const text = '{{getFieldLabelPropostion this "label"}} {{getFieldLabelPropostion this "field"}}';
  const field = { metadata: { totalColumns: 2 }, formManager: { labelFieldPropostion } };
  expect(compile(text)(field)).toBe(shares);
});

it('templates read what the class of their data has, but not what leads to code', () => {
  class Widget {
    label = 'Orders';
    get title() {
      return `<${this.label}>`;
    }
    count() {
      return 3;
    }
  }
  // The getter and the method come from the prototype, yet the constructor is drawn as nothing.
  expect(compile('{{title}} {{count}} {{constructor}}')(new Widget())).toBe('&lt;Orders&gt; 3 ');
});
