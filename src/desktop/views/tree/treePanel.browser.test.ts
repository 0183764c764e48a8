/*
 * Checks the tree of records in a browser, both inside a widget and in a plain panel of a script.
 * The tests set the server's answers, wait for the labels of the visible rows, and then click,
 * reload or destroy. What the widget hears is read from mocks on its events.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Panel } from '../../toolkit/panel/panel';
import { answerOf, dataRequest, openViews, untilUncovered } from '../records/viewFixture';
import { RecordTree } from './recordTree';
import { TreePanel } from './treePanel';

/**
 * Both spellings of the indicator make a column visible, as the label "x_y" proves below.
 */
const VIEW = {
  FLD_COLUMN_LIST: [
    { FLD_COLUMN_ID: 'A', FLD_VISIBLE_IND: 'Y' as const },
    { FLD_COLUMN_ID: 'B', FLD_VISIBLE_IND: 'y' as never },
  ],
};

/**
 * The text "null" means that there are no children. In the label the character reference is
 * decoded, while the tag stays as text.
 */
const south = { id: '3', data: { A: '<b>South</b> &amp; sea' }, children: 'null' };
/**
 * A field such as destroy could clash with a member of the node. The loader copies only id, text
 * and expanded from the record, and keeps the record itself as the attributes.
 */
const east = { id: '2', data: { A: 'x', B: 'y' }, STRUCTURE_GROUP_ID: 'G1', destroy: 'D' };
const north = { id: '1', data: { A: 'North', B: '' }, children: [east] };

/**
 * Rows that are in the document but not displayed are left out.
 */
const labels = () =>
  [...document.querySelectorAll('[role=treeitem]')]
    .filter((row) => row.checkVisibility())
    .map(({ textContent }) => textContent);

test('a widget shows its records as a tree, and hears which one the user means', async () => {
  const { market, show } = await openViews(north, south);
  const { view, mvConf } = show(TreePanel, VIEW, { rootText: '' });
  await expect.poll(labels).toEqual(['North', 'x_y', '<b>South</b> & sea']);
  const [request] = await market.requests(dataRequest);
  expect(request?.fields).toMatchObject({
    PAGE_CODE_TYPE: 'VDF_CODE',
    PRODUCT_NAME: 'VARNEL',
    WIDGET_ID: 'W1',
    VIEW_ID: 'V1',
    FROM_CODE: 'Y',
    FILTER1_FIELD: 'CITY',
    node: 'root',
    forceCallbacks: 'true',
  });
  const [onClick, onMenu] = [vi.fn(), vi.fn()];
  mvConf.on('nodeClick', onClick);
  mvConf.on('nodecontextclick', onMenu);
  await userEvent.click(page.getByText('x_y'));
  // The attributes are the record itself, so they hold the server's fields and also what the
  // preparation has added, such as text and leaf.
  const attributes = expect.objectContaining({ ...east, text: 'x_y', leaf: true });
  expect(onClick.mock.calls).toEqual([['2', 'G1', attributes]]);
  await userEvent.click(page.getByText('North'), { button: 'right' });
  const node = expect.objectContaining({ id: '1' });
  // The third value is the panel's isDataAvailable(), which is true since the root has nodes below
  // it.
  expect(onMenu.mock.calls).toEqual([['1', node, true, expect.any(MouseEvent)]]);

  // The keys also reach the new nodes.
  await market.answer(dataRequest, answerOf(south));
  view.reload();
  await expect.poll(labels).toEqual(['<b>South</b> & sea']);
  expect(document.querySelector<HTMLElement>('[tabindex="0"]')?.textContent).toBe(
    '<b>South</b> & sea',
  );
  // One request comes from the first display and one from the reload. The child "x_y" needed none,
  // as nested records come with their parents.
  expect(await market.requests(dataRequest)).toHaveLength(2);
});

test.each([
  ['an empty list', answerOf()],
  ['an answer without a list', { json: { response: { value: {} } } }],
  ['a record without values', answerOf({ id: '1' })],
])('after %s the tree says that there is nothing', async (_, reply) => {
  const { market, show } = await openViews();
  await market.answer(dataRequest, reply);
  // With a text the root is on show. "Regions" therefore stays among the labels although
  // isDataAvailable() is false, because that looks only below the root.
  const { view, mvConf } = show(TreePanel, VIEW, { rootText: 'Regions' });
  const text = () => mvConf.element.querySelector('.vq-view-text:not([hidden])')?.textContent;
  await expect.poll(text).toBeTruthy();
  await untilUncovered();
  expect([labels(), view.isDataAvailable()]).toEqual([['Regions'], false]);
  await market.answer(dataRequest, answerOf(north));
  view.reload();
  await expect.poll(labels).toEqual(['Regions', 'North', 'x_y']);
  expect(text()).toBeUndefined();
});

test('a script can show records of its own in any panel, which names the columns or not', async () => {
  const { market } = await openViews(north);
  const show = (members: object) => {
    // These fields go to the server without a TreePanel, which would set the fields anew before a
    // load.
    const params = { ...dataRequest, PAGE_CODE_TYPE: 'REGIONS' };
    const tree = new RecordTree({ root: { text: 'Regions' }, params });
    const panel = new Panel({ renderTo: document.body, items: [tree], ...members });
    onTestFinished(() => panel.destroy());
  };
  show({ viewConf: { VIEW_MD: VIEW } });
  await expect.poll(labels).toEqual(['Regions', 'North', 'x_y']);
  const [request] = await market.requests(dataRequest);
  expect(request?.fields).toMatchObject({ PAGE_CODE_TYPE: 'REGIONS', node: 'root' });
  // This panel has no viewConf, so no column gives a label and both records get an empty one. The
  // first three labels belong to the panel above, which is still on the page.
  show({});
  await expect.poll(labels).toEqual(['Regions', 'North', 'x_y', 'Regions', '', '']);
});

test('only the newest answer counts, and none after the end', async () => {
  const { market, show } = await openViews(north);
  const { view, mvConf } = show(TreePanel, VIEW);
  await expect.poll(labels).toHaveLength(2);
  // The answer to the second request is held back until the third has been drawn. If it counted,
  // "North" would return.
  const release = await market.hold(dataRequest, answerOf(north, south));
  view.reload();
  await market.untilRequested(dataRequest, 2);
  await market.answer(dataRequest, answerOf(south));
  view.reload();
  await expect.poll(labels).toEqual(['<b>South</b> & sea']);
  await release();
  await market.untilAnswered();
  expect(labels()).toEqual(['<b>South</b> & sea']);
  // The reload masks the tree, which is destroyed before the answer arrives. The mask has to go
  // with it.
  view.reload();
  mvConf.destroy();
  await market.untilAnswered();
  expect(document.querySelector('.vq-mask')).toBeNull();
});
