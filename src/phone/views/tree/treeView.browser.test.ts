/*
 * Runs TreeView in a browser with a small hierarchy and checks its labels, folding, events and
 * context menu. Each test loads its records through one helper, which waits until the view shows
 * some text. Events go to a mock in place of the widget's app, and a second helper reads and
 * empties its calls, so that a check sees only what happened since the last reading. Nodes are
 * looked up by id, because two of them share a label.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';
import type { HierarchyNode } from '#kit/views/hierarchy';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { answerRecords, requestsSent, usePrecompiledTemplates, viewSettings } from '../viewFixture';
import { TreeView } from './treeView';

/**
 * Only node 2 has a city, so its label becomes Sales_Pune, while the others show the name without
 * a separator.
 */
const node = (id: string, NAME: string, children: HierarchyNode[] = []): HierarchyNode => ({
  id,
  data: { NAME, CITY: id === '2' ? 'Pune' : '' },
  children,
});
/**
 * Builds new nodes on each call, so changes that one test makes to its tree cannot reach another.
 */
const root = () => node('1', 'Head', [node('2', 'Sales', [node('3', 'Sam')]), node('4', 'Sam')]);

/**
 * A lower-case y also makes a column visible. The labels therefore join NAME and CITY and leave
 * out ID.
 */
const viewMd: ViewMetadata = {
  VIEW_ID: 'V1',
  SYSTEM_VIEW_ID: 'V1',
  FLD_CONTEXT_ACTION_IND: 'Y',
  FLD_COLUMN_LIST: [
    { FLD_COLUMN_ID: 'NAME', FLD_VISIBLE_IND: 'y' as Flag },
    { FLD_COLUMN_ID: 'CITY', FLD_VISIBLE_IND: 'Y' },
    { FLD_COLUMN_ID: 'ID', FLD_VISIBLE_IND: 'N' },
  ],
};

let view: TreeView;
const raised = vi.fn((..._given: unknown[]) => []);
const events = () =>
  raised.mock.calls
    .splice(0)
    .map(([event, id, data]) => [event, id, (data as typeof view.treeData)?.text]);

/**
 * The extra values go into the raw metadata, where menus and rights are looked up. Waiting for any
 * text covers both a tree and a message shown in its place.
 */
async function show(records: object[], more: object = {}, isClosed = false): Promise<void> {
  await answerRecords(records);
  const settings = viewSettings(viewMd);
  Object.assign(settings.md, { initCloaed: isClosed });
  Object.assign(settings.md.md, more);
  view = new TreeView({ ...settings, viewConf: { raiseEvent: raised } });
  await vi.waitFor(() => expect(view.elem.textContent?.trim()).toBeTruthy());
}

const names = () => [...document.querySelectorAll<HTMLElement>('[data-item-id="vq-tree_name"]')];
const nameOf = (id: string) =>
  names().find((name) => name.getAttribute('menu-id') === id) as HTMLElement;

beforeEach(usePrecompiledTemplates);
afterEach(() => view.destroy());

it('shows the visible columns of all levels, which fold', async () => {
  await show([root()]);
  expect(names().map(({ textContent }) => textContent)).toEqual([
    'Head',
    'Sales_Pune',
    'Sam',
    'Sam',
  ]);
  const toggles = document.querySelectorAll<HTMLElement>('[data-item-id="vq-tree_toggle"]');
  // Only Head and Sales have children, so the second toggle belongs to Sales.
  expect(toggles).toHaveLength(2);
  // A double click must fold the level just once; if both clicks counted, Sam would be visible
  // again.
  await userEvent.dblClick(toggles[1] as HTMLElement);
  await expect.element(nameOf('3')).not.toBeVisible();
  expect(toggles[1]?.classList.contains('flaticon-expand')).toBe(true);
  toggles[1]?.click();
  await expect.element(nameOf('3')).toBeVisible();
  expect(raised).toHaveBeenCalledWith(VWEC.WIDGET_RENDERED, { elem: view.elem });
});

it('business code adds a branch of its own', async () => {
  await show([root()]);
  const { treeData: head = expect.fail('No tree') } = view;
  // With the head as its parent, the branch is at depth 1 and its leaf at depth 2, even before it
  // is added to the tree.
  const branch = view.iterateNodes(node('5', 'Own', [node('6', 'Lata')]), head);
  expect(branch.children?.map((leaf) => [leaf.text, view.getDepth(leaf)])).toEqual([['Lata', 2]]);
  head.children?.push(branch);
  // Adding the branch changed only the data; this call draws it. The labels are made again from
  // NAME alone.
  view.renderTree({ ALL_RECORDS: [view.getTreeLabel(head, ['NAME'])] });
  await vi.waitFor(() => expect(nameOf('6')?.textContent).toBe('Lata'));
});

it('shows what is below a node that has no values itself', async () => {
  await show([{ id: '0', data: null, children: [root()] }]);
  // The node without values keeps its place with an empty label. Five characters are enough to
  // tell the names apart and cut Sales_Pune to Sales.
  expect(names().map(({ textContent }) => textContent.slice(0, 5))).toEqual([
    '',
    'Head',
    'Sales',
    'Sam',
    'Sam',
  ]);
});

it('starts closed where the metadata says so', async () => {
  await show([root()], {}, true);
  // The closed levels are in the document but hidden, so all four names are found and only the
  // root is visible.
  await vi.waitFor(() =>
    expect(names().map((name) => name.checkVisibility())).toEqual([true, false, false, false]),
  );
});

it('taps tell the node itself, whatever its label', async () => {
  await show([root()]);
  // Drops the events raised while the tree was drawn.
  events();
  await userEvent.click(nameOf('4'));
  await vi.waitFor(() => expect(raised).toHaveBeenCalled());
  expect(events()).toEqual([[VWEC.ROW_CLICK, '4', 'Sam']]);
  await userEvent.dblClick(nameOf('2'));
  await vi.waitFor(() => expect(raised).toHaveBeenCalled());
  // The double click is reported alone, without a row click before it.
  expect(events()).toEqual([[VWEC.GROUP_DBLCLICK, '2', 'Sales_Pune']]);
  // A search by label stops at the first match, which is the Sam below Sales. The tap above had to
  // name node 4 by its id instead.
  expect(view.getNode('Sam')?.id).toBe('3');
});

it('offers what the condition allows, and runs it for the node', async () => {
  const entry = (menu_id: string) => ({ menu_id, display_key_nm: menu_id, child_nodes: [] });
  const handler = vi.fn();
  // The condition returns the ids of the entries to offer, so MOVE is left out of the menu.
  const condition = vi.fn(() => ['CALL']);
  VMHR.registerHandler('CALL', handler);
  VMHR.registerCondition('V1', condition);
  await show([root()], { CONTEXT_MENU_LIST: [{ child_nodes: [entry('CALL'), entry('MOVE')] }] });
  events();
  await userEvent.click(nameOf('4'), { button: 'right' });
  expect(condition).toHaveBeenCalledWith({ data: 'Sam' });
  expect(events()).toEqual([[VWEC.CONTEXT_CLICK, '4', 'Sam']]);
  await expect.element(page.getByText('MOVE')).not.toBeInTheDocument();
  await userEvent.click(page.getByText('CALL'));
  const { record, scope } = handler.mock.lastCall?.[0] ?? {};
  expect([record.data.id, scope.widgetID]).toEqual(['4', 'W8']);
  await expect.element(page.getByText('CALL')).not.toBeVisible();

  await userEvent.click(nameOf('4'), { button: 'right' });
  await expect.element(page.getByText('CALL')).toBeVisible();
  // A click elsewhere on the page closes the menu without running an entry.
  document.body.click();
  await expect.element(page.getByText('CALL')).not.toBeVisible();
});

// The second case does have records, so its message can come only from the missing right.
it.each([
  ['without records', [], {}, 'No people'],
  [
    'without the right',
    [root()],
    { VIEWS_LIST: [{ VIEW_ID: 'V1', IS_ENTITLED: 'N' }] },
    'Not for you',
  ],
])('says so %s', async (_, records, more, text) => {
  VRB.addBundle('framework', { NO_DATA_MSG: 'No people', NOT_ENTITLED_WIDGET: 'Not for you' });
  await show(records, more);
  expect(view.elem.textContent).toBe(text);
  view.refresh();
  // The refresh sends a request of its own in both cases, and the message must be there again
  // afterwards.
  await vi.waitFor(async () => expect(await requestsSent()).toHaveLength(2));
  await vi.waitFor(() => expect(view.elem.textContent).toBe(text));
});
