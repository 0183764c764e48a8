/*
 * Draws a template cell into the page and polls for its text, since withCompiler may fill the
 * placeholder only after setText has returned.
 */
import { expect, test } from 'vitest';
import { setText } from '../../toolkit/base/setContent';
import { Row } from '../../toolkit/data/row';
import { createColumn } from '../../toolkit/grid/column';
import './templateColumn';

test('a cell that is drawn before the compiler has loaded fills itself', async () => {
  const column = createColumn({ xtype: 'varneltemplatecolumn', tpl: 'No {{NO}}' });
  setText(document.body, column?.draw('', { css: '' }, new Row({ NO: 7 }), 0, 0));
  await expect.poll(() => document.body.textContent).toBe('No 7');
});
