import { expect, it } from 'vitest';
import { vq } from '../../core/root';
import { VRB } from '../../core/texts/resourceBundle';
import { compile } from '../../workspace/templates/engine';
import './helpers';

it.each([
  ['Y', 'Y', 'same'],
  [0, '0', 'other'],
  [undefined, undefined, 'same'],
])('condchk compares %j and %j without conversion', (one, other, result) => {
  const template = compile('{{#condchk one other}}same{{else}}other{{/condchk}}');
  expect(template({ one, other })).toBe(result);
});

it('one block draws a tree of any depth and passes a field down', () => {
  const template = compile(
    `{{#each top}}{{#recursive nodes}}<{{#updateObjValue this "place" ../place}}{{/updateObjValue}}{{id}}{{place}}{{#if nodes}}{{{recursive nodes}}}{{/if}}>{{/recursive}}{{/each}}`,
  );
  const leaf = { id: 'c', place: 'CENTER' };
  const nodes = [{ id: 'a', nodes: [{ id: 'b', nodes: [leaf] }] }, { id: 'd' }];
  expect(template({ top: [{ place: 'LEFT', nodes }, {}] })).toBe('<a<b<cLEFT>>><d>');
  expect(leaf.place).toBe('LEFT');
});

it('a text of a bundle is clean markup, and plain in an attribute', () => {
  VRB.addBundle('menu', { PAY: '<b onclick="hit()">Pay &amp; go</b>' });
  const template = compile(
    `<a title="{{display-name "menu" key plain=true}}">{{#display-name "menu" key}}{{/display-name}}</a>`,
  );
  expect(template({ key: 'PAY' })).toBe('<a title="Pay &amp; go"><b>Pay &amp; go</b></a>');
  expect(template({ key: '<i>' })).toBe('<a title="&lt;i&gt;">&lt;i&gt;</a>');
});

it('keeps the leaves of the menus', () => {
  const leaf = { item_id: 'M1', container_id: 'C1' };
  expect(compile('{{#updateMenuData leaf}}{{/updateMenuData}}')({ leaf })).toBe('');
  expect(vq.lib.menudata.M1).toBe(leaf);
});
