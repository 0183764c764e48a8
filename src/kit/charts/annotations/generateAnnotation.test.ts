/*
 * Checks the way from a server answer to the annotation block of a chart. The helpers wrap records
 * as JSON text, as an answer does, and take the items out of the first group. Overrides in the
 * store outlast a test, so the tests use different ids.
 */
import { expect, it } from 'vitest';
import { annotationStore } from './annotationStore';
import { generateAnnotation } from './generateAnnotation';

const blockOf = (JSON_STRING: string, CONFIG_TYPE = 'ANNOTATION') =>
  generateAnnotation({}, { ADDITIONAL_DATA: { JSON_DATA: { CONFIG_TYPE, JSON_STRING } } });

const itemsOf = (...records: unknown[]) => blockOf(JSON.stringify(records))?.groups[0]?.items;

const line = {
  type: 'line',
  hposition: 'left',
  vposition: 'top',
  h1position: 'middle',
  alpha: '60',
};

// Five records give three items: `star` has no class and null is no object. The text's vposition
// `center` is not in the table, so that item has no `y`.
it('makes an item of each record of a known type, in their order', () => {
  const items = itemsOf(
    { ...line, id: 'A1', v1position: 'down' },
    { type: 'star' },
    null,
    { type: 'Rectangle', h1position: 'left_up', v1position: 'up' },
    { type: 'text', text: 'Peak', textcolor: 'f00', hposition: 'center', vposition: 'center' },
  );
  const wrapWidth = '350';
  const start = { x: '$chartStartX+90', y: '$chartEndY-270' };
  expect(items).toEqual([
    { id: 'A1', type: 'line', ...start, tox: '640', toy: '200', alpha: '60', wrapWidth },
    { type: 'Rectangle', tox: '135', toy: '68', wrapWidth },
    { type: 'text', text: 'Peak', color: 'f00', x: '$chartStartX+300', wrapWidth },
  ]);
});

// The second call for A2 has to keep the field of the first. A3 shows that overrides reach only
// their own id.
it('lets the fields of the store win', () => {
  annotationStore.setData('A2', 'hposition', 'right');
  annotationStore.setData('A2', 'alpha', '10');
  expect(itemsOf({ ...line, id: 'A2' }, { ...line, id: 'A3' })).toMatchObject([
    { x: '$chartEndX-85', alpha: '10' },
    { x: '$chartStartX+90', alpha: '60' },
  ]);
  expect(['A2', 'A3'].map((id) => annotationStore.getDatabyType(id, 'alpha'))).toEqual([
    '10',
    undefined,
  ]);
});

// Each input stops at another check: no JSON_DATA, an empty text, a different CONFIG_TYPE, and
// JSON that is not an array.
it('returns no block for an answer without annotations', () => {
  const blocks = [generateAnnotation({}, {}), blockOf(''), blockOf('[]', 'OTHER'), blockOf('{}')];
  expect(blocks).toEqual([undefined, undefined, undefined, undefined]);
});
