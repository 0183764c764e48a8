/*
 * Compares what htmlDecode returns with the expected plain text, including tags that must stay
 * text; it needs a document, because references are resolved in a textarea.
 */
import { expect, it } from 'vitest';
import { htmlDecode } from './texts';

it.each([
  ['&lt;b&gt; &amp;amp; &#8377;&#x20; &eacute;&nbsp;', '<b> &amp; ₹  é\u00a0'],
  ['Sales&notes &amp; more', 'Sales&notes & more'],
  ['\na < b &amp; c', '\na < b & c'],
  [
    '&amp;</textarea><img src="x" onerror="window.ran = true">\n',
    '&</textarea><img src="x" onerror="window.ran = true">\n',
  ],
  [undefined, ''],
])('htmlDecode(%o) is %o', (text, expected) => {
  expect(htmlDecode(text)).toBe(expected);
});
