/*
 * Draws small templates with the engine and compares the text they give, or the elements once it
 * is in the page. Importing the helpers registers them with the engine, so that must happen before
 * a template is drawn. Helpers that return an empty text are checked by what they change or log.
 */
import { expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { compile } from '#workspace/templates/engine';
import './helpers';

// The comparison is strict, so 0 and "0" differ, but character references in texts are decoded
// first.
it.each([
  ['Y', 'Y', 'same'],
  [0, '0', 'other'],
  [undefined, undefined, 'same'],
  ['Sole &amp; Co', 'Sole & Co', 'same'],
])('condchk compares %j and %j without conversion', (one, other, result) => {
  const template = compile('{{#condchk one other}}same{{else}}other{{/condchk}}');
  expect(template({ one, other })).toBe(result);
});

it('one block draws a tree of any depth and passes a field down', () => {
  // The inner call has no block and reuses the outer one, whose "../side" stays that of the top
  // entry at every depth.
  const template = compile(
    `{{#each top}}{{#recursive nodes}}<{{#updateObjValue this "side" ../side}}{{/updateObjValue}}{{id}}{{side}}{{#if nodes}}{{{recursive nodes}}}{{/if}}>{{/recursive}}{{/each}}`,
  );
  const leaf = { id: 'c', side: 'CENTER' };
  const nodes = [{ id: 'a', nodes: [{ id: 'b', nodes: [leaf] }] }, { id: 'd' }];
  // Only the leaf had a side, so only it takes LEFT; the other nodes gain no field and print none.
  expect(template({ top: [{ side: 'LEFT', nodes }, {}] })).toBe('<a<b<cLEFT>>><d>');
  expect(leaf.side).toBe('LEFT');
});

it('a tree without branches may have the empty text in place of its list', () => {
  expect(compile('{{#recursive nodes}}{{id}}{{/recursive}}.')({ nodes: '' })).toBe('.');
});

it('a text of a bundle is clean markup, and plain in an attribute', () => {
  VRB.addBundle('menu', { PAY: '<b onclick="hit()">Pay &amp; go</b>' });
  const template = compile(
    `<a title="{{display-name "menu" key plain=true}}">{{#display-name "menu" key}}{{/display-name}}</a>`,
  );
  document.body.innerHTML = template({ key: 'PAY' });
  expect(document.querySelector('a')?.title).toBe('Pay & go');
  expect(document.querySelector('a b')?.outerHTML).toBe('<b>Pay &amp; go</b>');
  // The bundle has no such key, so the key itself is the fallback, encoded in both places.
  expect(template({ key: '<i>' })).toBe('<a title="&lt;i&gt;">&lt;i&gt;</a>');
});

// An empty list counts as nothing, but a list holding only 0 counts. A key with an empty value is
// present, while an inherited one such as toString is not.
it.each([
  ['if_Or', '"" list', { list: [] }, false],
  ['if_Or', '"" list', { list: [0] }, true],
  ['if_even', '3', {}, false],
  ['condObj', 'list', { list: [] }, true],
  ['condObj', '"a"', {}, false],
  ['hasKey', 'map "RJ"', { map: { RJ: '' } }, true],
  ['hasKey', 'map "toString"', { map: {} }, false],
  ['isNotFramework', '"jqm"', {}, true],
])('the block %s %s with %j', (name, given, context, isShown) => {
  const template = compile(`{{#${name} ${given}}}yes{{else}}no{{/${name}}}`);
  expect(template(context)).toBe(isShown ? 'yes' : 'no');
});

// The engine escapes the inline result and the helper escapes the block's, so neither is escaped
// twice. A missing list gives an empty text.
it('values are text, inline and as a block', () => {
  const template = compile(
    '{{getOf list 1}} {{#getOf list 1}}{{/getOf}} {{#valObj "A" row}}{{/valObj}}{{getValOf none 0 "A"}}',
  );
  expect(template({ list: ['', '<i>'], row: { A: '"' } })).toBe('&lt;i&gt; &lt;i&gt; &quot;');
});

// The attribute goes right after the tag's name, so neither the ">" inside the title nor the
// self-closing slash gets in its way.
it('marks the first element of a row and keeps the rest', () => {
  const template = compile(
    '{{#setSingleClick}}<td title="a > b">{{name}}<br></td>{{/setSingleClick}}{{#setLongTap}}<td/>{{/setLongTap}}',
  );
  expect(template({ name: 'Pune' })).toBe(
    '<td data-single-click="true" title="a > b">Pune<br></td><td data-context-click="true"/>',
  );
});

it('counts on from the rows on the page', () => {
  document.body.innerHTML =
    '<ul id="rows"><li data-row-index="8"></li><li data-row-index="9"></li></ul>';
  const template = compile(
    '{{#each list}}{{incrIndex id="rows"}} {{incrIndex id="none"}},{{/each}}',
  );
  // The last row has index 9, so the new ones get 9 + 0 + 1 and 9 + 1 + 1. Without the list
  // element, counting starts at 0.
  expect(template({ list: ['a', 'b'] })).toBe('10 0,11 1,');
});

// The value is written to the root context, so it outlasts the loop that sets it.
it('a template can keep a value for its later parts', () => {
  const template = compile('{{#each list}}{{setVariable "size" this}}{{/each}}{{size}}');
  expect(template({ list: ['large'] })).toBe('large');
});

it('logs which fields there are, not what they hold', () => {
  const log = vi.spyOn(LOGGER, 'log').mockReturnValue();
  expect(compile('{{#debug account}}x{{/debug}}{{debug}}')({ account: '4711' })).toBe('');
  expect(log.mock.calls.flat().join()).toContain('account');
  expect(log.mock.calls.flat().join()).not.toContain('4711');
  log.mockRestore();
});

it('keeps the leaves of the menus', () => {
  const leaf = { item_id: 'M1', container_id: 'C1' };
  expect(compile('{{#updateMenuData leaf}}{{/updateMenuData}}')({ leaf })).toBe('');
  // The entry is the same object, not a copy.
  expect(vq.lib.menudata.M1).toBe(leaf);
});

// Names are split at any white space, line breaks included. The third name has no cell and draws
// as nothing, while a 0 is still drawn.
it('names the cells of a record in the order of the columns, beside the other values', () => {
  const template = compile(
    '{{#namedCells record "order" "\n  number total\n  note"}}{{order.number}}: {{order.total.value}} {{unit}}{{order.note}}{{/namedCells}}',
  );
  const record = [{ VALUE: '<7>' }, { VALUE: { value: 0 } }];
  expect(template({ record, unit: 'INR' })).toBe('&lt;7&gt;: 0 INR');
});
