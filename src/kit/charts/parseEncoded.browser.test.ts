/*
 * Runs one set of labels through the parser in three encodings; a quote, an ampersand and a tab
 * must survive whichever decoding order it takes.
 */
import { expect, it } from 'vitest';
import { htmlEncode } from '#core/values/texts';
import { parseEncoded } from './parseEncoded';

const labels = { 'Tea & rice': ['5" pipe', 'Pune\tEast', 3] };

it.each([
  ['only in its values', '{"Tea &amp; rice":["5&quot; pipe","Pune&#9;East",3]}'],
  ['in the whole text', htmlEncode(JSON.stringify(labels))],
  ['nowhere', JSON.stringify(labels)],
])('a chart keeps all its labels, with character references %s', (_place, text) => {
  expect(parseEncoded(text)).toEqual(labels);
});
