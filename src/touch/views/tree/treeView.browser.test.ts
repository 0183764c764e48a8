/*
 * Drives the tree view in a real browser: prepared answers feed it, showView puts it on an empty
 * page, and the checks read the names on screen and the calls that reach registered handlers.
 * Answers are set up before the view is shown, because showing it already sends a request. Drawing
 * is asynchronous, so tests poll for the expected names before they act on the tree.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import type { TreeNode } from '#kit/views/hierarchy';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { usePrecompiledTemplates } from '../../templateFixture';
import { answerData, handle, requestsSent, showView } from '../viewFixture';
import { TreeView } from './treeView';

/**
 * Only the record with id 1 has a city, so its label becomes Head_Pune, while a null city leaves
 * the name alone, without a separator.
 */
const node = (id: string, NAME: string, children: object[] = []) => ({
  id,
  data: { NAME, CITY: id === '1' ? 'Pune' : null, NOTE: 'hidden' },
  children,
});

/**
 * Two nodes share the label Branch, so a lookup by label would find b1 where b2 was meant.
 */
const root = () =>
  node('1', 'Head', [node('b1', 'Branch', [node('c', 'Store')]), node('b2', 'Branch')]);

const view: ViewMetadata = {
  VIEW_ID: 'V1',
  FLD_VIEW_TYPE: 'TREE',
  FLD_COLUMN_LIST: ['NAME', 'CITY', 'NOTE'].map((FLD_COLUMN_ID) => ({
    FLD_COLUMN_ID,
    FLD_VISIBLE_IND: FLD_COLUMN_ID === 'NOTE' ? 'N' : 'Y',
  })),
};

const names = () => [...document.querySelectorAll('[data-item-id="vq-tree_name"]')];
/**
 * Folded names stay in the document, so visibility decides which of them count.
 */
const shown = () =>
  names()
    .filter((name) => name.checkVisibility())
    .map(({ textContent }) => textContent);
const all = ['Head_Pune', 'Branch', 'Store', 'Branch'];
const find = (selector: string) => document.querySelector(selector) as HTMLElement;

beforeEach(() => {
  usePrecompiledTemplates();
  VRB.addBundle(VRB.getFWBundleKey(), { NO_DATA_MSG: 'No people', NOT_ENTITLED_WIDGET: 'Not you' });
});

it('a tap or a press on a name tells of that very node, also beside a namesake', async () => {
  const clicked = handle(VWEC.NODE_CLICK);
  const pressed = handle(VWEC.NODE_CONTEXT_CLICK);
  handle(VWEC.EXTRA_PARAMS_HDLR, () => ({ FROM: 'SCRIPT' }));
  const getContextMenu = vi.fn();
  vq.contextMenuRenderer = { getContextMenu } as unknown as typeof vq.contextMenuRenderer;
  // One hierarchy is drawn, so the name of the second record must not appear among those expected
  // below.
  await answerData({ records: [root(), node('x', 'Second tree')] });
  showView(TreeView, view);
  await expect.poll(shown).toEqual(all);
  expect(await requestsSent()).toMatchObject([{ FROM: 'SCRIPT', VIEW_ID: 'V1', WIDGET_ID: 'W1' }]);

  await userEvent.click(find('[menu-id="b2"]'));
  const [text, , tapped] = clicked.mock.lastCall as [string, object, TreeNode];
  // The root has depth 0, so b2 just below it has 1.
  expect([text, tapped.id, tapped.getDepth, tapped.leaf]).toEqual(['Branch', 'b2', 1, true]);
  expect((tapped.parentNode as TreeNode).id).toBe('1');
  // The parent can be reached from the node, but must stay out of its JSON, which would otherwise
  // run in a circle through parent and children.
  expect(JSON.stringify(tapped)).not.toContain('Head');

  await userEvent.click(find('[menu-id="b2"]'), { button: 'right' });
  expect(pressed.mock.lastCall?.[2]).toBe(tapped);
  expect(getContextMenu.mock.lastCall?.slice(0, 2)).toEqual(['V1', tapped]);
});

it('the toggle of the root folds all below it', async () => {
  await answerData({ records: [root()] });
  showView(TreeView, view);
  await expect.poll(shown).toEqual(all);
  const toggle = find('[data-item-id="vq-tree_toggle"]');
  // A double click delivers two clicks, yet the tree has to end up folded instead of opening
  // again.
  await userEvent.dblClick(toggle);
  await expect.poll(shown).toEqual(['Head_Pune']);
  expect([toggle.ariaExpanded, toggle.matches('.flaticon-expand')]).toEqual(['false', true]);
  toggle.click();
  await expect.poll(shown).toEqual(all);
});

it.each([
  ['no records', { records: [] }, 'No people'],
  ['no right', { records: [root()], additionalData: { ENTL_ERROR: '' } }, 'Not you'],
])('with %s only a text takes the place of the tree', async (_, answer, text) => {
  // The first answer draws the tree, and the second goes to the refresh, so the text has to
  // replace names already on screen.
  await answerData({ records: [root()] }, answer);
  const { view: tree, host } = showView(TreeView, view);
  await expect.poll(shown).toEqual(all);
  tree.refresh();
  await expect.poll(() => host.textContent).toBe(text);
});

it('a late answer does not replace that to a newer request', async () => {
  await answerData({ records: [node('1', 'Old')], held: true }, { records: [node('2', 'New')] });
  const { view: tree } = showView(TreeView, view);
  await expect.poll(requestsSent).toHaveLength(1);
  tree.refresh();
  await expect.poll(shown).toEqual(['New']);
  const ended = vi.fn();
  // Listening starts before the release, so the end of the held request can't be missed. Without
  // this wait the last check could pass before the late answer has arrived.
  $(document).one('ajaxComplete', ended);
  await commands.releaseAnswers('/records');
  await expect.poll(() => ended.mock.calls.length).toBe(1);
  expect(shown()).toEqual(['New']);
});
