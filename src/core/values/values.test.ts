/*
 * Checks the helpers for plain values, mostly with tables that pair an input with its result. The
 * cases lean on edge values: inputs that look empty, texts that only resemble a number or a file
 * name, and keys that objects inherit. Two tests touch globals: one leaves its namespace behind,
 * the other replaces the navigator and puts it back.
 */
import { expect, it, vi } from 'vitest';
import './prototypes';
import { isChrome, isFireFox, isIE, isNativeIOS, isOpera } from './browser';
import { apply, applyIf, clone } from './copy';
import { encode, queryParameter, urlEncode } from './encoding';
import { stringToBoolean } from './flags';
import { format } from './format';
import { isDefined, isEmpty, isNumber, isObject } from './kinds';
import { arrayToObject, groupBy } from './lists';
import { ns } from './namespace';
import { num } from './numbers';
import { isFilePath } from './templateFiles';
import { htmlEncode } from './texts';

// Zero, false and a single space count as content. A member whose value is undefined still makes a
// record non-empty, and an instance of a class is not empty even though its only method is
// inherited.
it.each([
  [undefined, true],
  [null, true],
  ['', true],
  [[], true],
  [{}, true],
  [Object.create(null), true],
  [' ', false],
  [0, false],
  [false, false],
  [new Date(0), false],
  [() => {}, false],
  [{ a: undefined }, false],
  [
    new (class Handler {
      run() {}
    })(),
    false,
  ],
])('isEmpty(%o) is %s', (value, expected) => {
  expect(isEmpty(value)).toBe(expected);
});

it('tells kinds of values apart', () => {
  expect([isObject([]), isObject(null), isObject(new Date()), isObject({})]).toEqual([
    false,
    false,
    false,
    true,
  ]);
  // NaN has the type number in JavaScript, yet it must not pass for one here.
  expect([isNumber(Number.NaN), isNumber('1'), isNumber(0)]).toEqual([false, false, true]);
  expect([isDefined(null), isDefined(undefined)]).toEqual([true, false]);
});

it('copies members onto the target, with or without replacing', () => {
  const target = { a: 1 };
  expect(apply(target, { a: 2, b: 2 })).toBe(target);
  // The target was already changed by the call before, so its a is 2 and the 3 is ignored; only c
  // is new.
  expect(applyIf(target, { a: 3, c: 3 })).toEqual({ a: 2, b: 2, c: 3 });
});

it('clones records deeply and shares what is no record', () => {
  const run = () => {};
  const date = new Date(5);
  // The member "own" has a clone function, so the copy must hold what that function returns
  // instead of a copied record.
  const source = [{ nested: { n: 1 }, run, date, own: { clone: () => 'its own' } }];
  const [copy] = clone(source);
  expect(copy).toEqual({ nested: { n: 1 }, run, date, own: 'its own' });
  if (copy) copy.nested.n = 2;
  // Had the nested record been shared, the 2 written to the copy would show up here.
  expect(source[0]?.nested.n).toBe(1);
});

it('writes forms as the server reads them', () => {
  const record = { a: 'x y&ü', none: null, zero: 0, list: [1, 'b'], record: { c: 1 } };
  // A space becomes %20 and not a plus sign, null becomes an empty value, a list repeats its name
  // for each entry, and a nested record is written as JSON.
  expect(urlEncode(record)).toBe(
    'a=x%20y%26%C3%BC&none=&zero=0&list=1&list=b&record=%7B%22c%22%3A1%7D',
  );
  expect([encode(null), encode(undefined)]).toEqual(['null', 'null']);
  expect([queryParameter('?a=1%202&b', 'a'), queryParameter('?a=1', 'c')]).toEqual(['1 2', '']);
});

it('fills placeholders', () => {
  // In a replacement text, "$&" would stand for the matched part, so it must be inserted
  // literally. The 0 counts as a value, while {2} has none and leaves nothing.
  expect(format('{0} of { 1 }, {0}{2}', 0, '$&')).toBe('0 of $&, 0');
  expect(String.format('{0}!', 'Hi')).toBe('Hi!');
});

it.each([
  ['12.5', 12.5],
  [0, 0],
  ['', 'none'],
  ['12a', 'none'],
  [null, 'none'],
  [true, 'none'],
])('num(%o) is %o', (value, expected) => {
  // JavaScript's Number would turn the empty text and null into 0 and true into 1; all three must
  // give the fallback.
  expect(num(value, 'none')).toBe(expected);
});

it('groups records in order of appearance; the copies carry the group', () => {
  const records = [
    { k: 'A', part: { n: 1 } },
    { k: 'B', part: null },
    { k: 'A', part: { n: 3 } },
  ];
  // Nested records get the group's name and index too, so both are spread into the record and its
  // part. A part that is null stays null.
  const inA = { groupName: 'A', groupIndex: 0 };
  expect(groupBy(records, 'k')).toEqual([
    {
      key: 'A',
      values: [
        { ...inA, k: 'A', part: { ...inA, n: 1 } },
        { ...inA, k: 'A', part: { ...inA, n: 3 } },
      ],
    },
    { key: 'B', values: [{ groupName: 'B', groupIndex: 1, k: 'B', part: null }] },
  ]);
});

it('maps records by a column; the last of equal ones stays', () => {
  // The number 1 and the text "1" are the same key, so c takes the place of a. The map must not
  // inherit members: "constructor" is a normal key, and toString is undefined.
  const [a, b, c] = [{ id: 1 }, { id: 'constructor' }, { id: '1' }];
  const map = arrayToObject([a, b, c], 'id');
  expect([map[1], map.constructor, map.toString]).toEqual([c, b, undefined]);
});

it('gives lists operations that loops do not see', () => {
  const list = ['a', 'b', 'c', 'd'];
  expect([list.contains('b'), list.contains('x'), list.getIndexOf('x')]).toEqual([true, false, -1]);
  // The calls run from left to right on one list: the first takes "b", the second takes two
  // entries from what is left, and the last element shows the remaining "a".
  expect([list.removeAt(1), list.removeAt(1, 2), list]).toEqual([['b'], ['c', 'd'], ['a']]);
  const seen = [];
  // This kind of loop also visits inherited enumerable members, so added list methods would appear
  // beside the index "0" if they were enumerable.
  for (const name in list) seen.push(name);
  expect(seen).toEqual(['0']);
});

it.each([
  [true, true],
  ['Yes', true],
  ['y', true],
  [1, true],
  ['TRUE', true],
  ['N', false],
  ['', false],
  [undefined, false],
  ['true story', false],
])('stringToBoolean(%o) is %s', (flag, expected) => {
  expect(stringToBoolean(flag)).toBe(expected);
});

it.each([
  ['orders/list.vqtpl', true],
  [['a.html', 'b.txt'], true],
  [['a.html', '<p>b.txt'], false],
  ['<b>see a.html', false],
  ['Hello', false],
  [undefined, false],
])('isFilePath(%o) is %s', (value, expected) => {
  // One entry with a "<" spoils the whole list, and a text with markup is no file name even if it
  // ends like one.
  expect(isFilePath(value)).toBe(expected);
});

it('creates namespaces and keeps what is there', () => {
  const names = globalThis as unknown as { zavTest: { kept: number; data: object } };
  ns('zavTest');
  names.zavTest.kept = 1;
  // The second call passes through the existing zavTest, which must keep its member.
  ns('zavTest.data.deep');
  expect(names.zavTest).toEqual({ kept: 1, data: { deep: {} } });
});

it('writes reserved characters as references', () => {
  expect(htmlEncode(`<a href="x">'&'</a>`)).toBe(
    '&lt;a href=&quot;x&quot;&gt;&#39;&amp;&#39;&lt;/a&gt;',
  );
});

it('knows the web view by its user agent', () => {
  const chrome =
    'Mozilla/5.0 (Linux; Android 14; wv) Version/4.0 Chrome/120.0 Mobile Safari/537.36';
  const iphone = 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0) AppleWebKit/605.1.15 Mobile/15E148';
  const known = [chrome, `${chrome} OPR/79`, 'Firefox/120.0', iphone, `${iphone} Safari/604.1`].map(
    (userAgent) => {
      vi.stubGlobal('navigator', { userAgent });
      // The index tells which check is the first to answer true. The Opera agent also names
      // Chrome, so a 1 proves that isChrome rejected it; -1 means that no check accepts the agent.
      return [isChrome(), isOpera(), isFireFox(), isNativeIOS(), isIE()].indexOf(true);
    },
  );
  vi.unstubAllGlobals();
  expect(known).toEqual([0, 1, 2, 3, -1]);
});
