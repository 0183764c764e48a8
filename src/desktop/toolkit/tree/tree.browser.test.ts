/*
 * Grows small trees of nodes from nested arrays, draws them in a real browser and works them by
 * mouse, keys and code. The results are compared as the joined texts of the visible rows, together
 * with the focused row and the tab stop. Since node ids equal their texts, one word finds both a
 * node and its row.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Tree, type TreeSettings } from './tree';
import { TreeNode } from './treeNode';

type Branch = [text: string, ...children: Branch[]];

/** Makes nodes whose ids are their texts. */
function grow([text, ...children]: Branch, settings = {}): TreeNode {
  const node = new TreeNode({ id: text, text, ...settings });
  // The same settings go to every descendant, so "expanded" or "opensOnClick" holds for the whole
  // tree.
  node.appendChild(children.map((child) => grow(child, settings)));
  return node;
}

const handbook: Branch = [
  'Handbook',
  ['Selling', ['Listing'], ['Orders', ['Guarantees']]],
  ['Payment', ['Invoices']],
];

function draw(settings: Partial<TreeSettings> = {}, nodes = {}) {
  const click = vi.fn();
  const root = grow(handbook, nodes);
  const tree = new Tree({ root, listeners: { click }, ...settings, renderTo: document.body });
  const node = (id: string) => tree.nodeById(id) as TreeNode;
  // Rows of closed branches may still be in the document, so hidden ones are left out. The join
  // puts commas between the texts.
  const shown = () =>
    [...document.querySelectorAll('[role=treeitem]')]
      .filter((row) => row.checkVisibility())
      .map((row) => row.textContent)
      .join();
  return { tree, node, shown, click };
}

const focussed = () => document.activeElement?.textContent;
/**
 * Looks through the whole document, so a single name in the result also proves that there is just
 * one tab stop.
 */
const tabStops = () =>
  [...document.querySelectorAll('[tabindex="0"]')].map((row) => row.textContent).join();

beforeEach(() => page.viewport(1200, 800));

afterEach(() => {
  document.body.replaceChildren();
  document.body.dir = '';
});

test('branches are drawn when they open, and only one of a level stays open if so wished', async () => {
  const { tree, node, shown } = draw({ oneOpenBranch: true }, { opensOnClick: true });
  expect(document.querySelectorAll('[role=treeitem]')).toHaveLength(1);
  await userEvent.click(page.getByText('Handbook'));
  await userEvent.click(page.getByText('Selling'));
  expect(shown()).toBe('Handbook,Selling,Listing,Orders,Payment');
  // An entry without a branch of its own opens nothing, so it closes no other branch.
  node('Orders').expand();
  await userEvent.click(page.getByText('Listing'));
  expect(shown()).toBe('Handbook,Selling,Listing,Orders,Guarantees,Payment');
  await userEvent.click(page.getByText('Payment'));
  expect(shown()).toBe('Handbook,Selling,Payment,Invoices');
  node('Payment').appendChild(grow(['Refunds']));
  expect(shown()).toBe('Handbook,Selling,Payment,Invoices,Refunds');
  // Inner branches close as well, so opening Handbook again shows Selling and Payment without
  // their children.
  tree.collapseAll();
  node('Handbook').expand();
  expect(shown()).toBe('Handbook,Selling,Payment');
});

test('a click is told before the node is selected, and the sign beside a node only opens it', async () => {
  const { tree, node, shown, click } = draw({}, { expanded: true });
  tree.select(node('Payment'));
  // The check runs inside the listener, because Payment is the selected node only until the click
  // listeners have run. The listener returns nothing, not false, so the tree then selects Orders.
  const onClick = vi.fn(() => expect(tree.selectedNode).toBe(node('Payment')));
  node('Orders').on('click', onClick);
  await userEvent.dblClick(page.getByText('Orders'));
  expect(click).toHaveBeenCalledExactlyOnceWith(node('Orders'), expect.any(MouseEvent));
  expect(onClick).toHaveBeenCalledOnce();
  expect(tree.selectedNode).toBe(node('Orders'));
  expect(document.querySelectorAll('[aria-selected=true]')).toHaveLength(1);
  // The first child of the row is its sign. A double click there closes Selling once, since a
  // second toggle would have opened it again.
  await userEvent.dblClick(node('Selling').element.firstElementChild as Element);
  expect(shown()).toBe('Handbook,Selling,Payment,Invoices');

  const onMenu = vi.fn();
  tree.on('contextmenu', onMenu);
  await userEvent.click(page.getByText('Invoices'), { button: 'right' });
  expect(onMenu).toHaveBeenCalledExactlyOnceWith(node('Invoices'), expect.any(MouseEvent));
  expect(click).toHaveBeenCalledOnce();
});

it.each([
  ['ltr', 'ArrowRight', 'ArrowLeft'],
  ['rtl', 'ArrowLeft', 'ArrowRight'],
])('the keys lead through the open branches (%s)', async (dir, forward, back) => {
  document.body.dir = dir;
  const { shown, click, node } = draw();
  // Tab reaches Handbook, the first forward key opens it and the second enters it, which leads to
  // Selling.
  await userEvent.keyboard(`{Tab}{${forward}}{${forward}}`);
  expect([focussed(), shown()]).toEqual(['Selling', 'Handbook,Selling,Payment']);
  // Opens Selling, goes down past Listing to Orders, opens that and goes down to Guarantees.
  await userEvent.keyboard(`{${forward}}{ArrowDown}{ArrowDown}{${forward}}{ArrowDown}`);
  expect([focussed(), tabStops()]).toEqual(['Guarantees', 'Guarantees']);
  await userEvent.keyboard('{Enter}');
  expect(click).toHaveBeenCalledExactlyOnceWith(node('Guarantees'), expect.any(KeyboardEvent));
  // The first key back leaves Guarantees for its parent Orders, the second closes Orders, and End
  // goes to the last visible row.
  await userEvent.keyboard(`{${back}}{${back}}{End}`);
  expect(focussed()).toBe('Payment');
  // The focused node is hidden now, and Tab has to lead into the tree all the same.
  node('Handbook').collapse();
  expect([focussed(), tabStops()]).toEqual(['Handbook', 'Handbook']);
});

// The string "true" makes a node a leaf, whose child is not drawn even though it is expanded. The
// boolean true does not, so both rows appear.
it.each([
  ['true', false],
  [true, true],
])('a node whose leaf flag is %j opens: %j', (leaf, opens) => {
  const root = new TreeNode({ text: 'Root', leaf, expanded: true });
  root.appendChild(grow(['Child']));
  new Tree({ root, renderTo: document.body });
  expect(root.isLeaf()).toBe(!opens);
  expect(document.querySelectorAll('[role=treeitem]')).toHaveLength(opens ? 2 : 1);
});

test('texts and tips stay texts, and a node can be marked before its tree is drawn', () => {
  const text = '<img src=x>';
  const branch = grow(['Selling', [text]], { qtip: text, iconCls: 'x-child-icon', expanded: true });
  // Reading the element here comes before the tree exists, and the class has to survive the
  // drawing, since the row is looked up by it below.
  branch.childNodes[0]?.element.classList.add('marked');
  const root = new TreeNode({ text: 'Handbook', expanded: true });
  root.appendChild(branch);
  new Tree({ root, renderTo: document.body });
  const row = document.querySelector('.marked') as HTMLElement;
  // The text content equals the markup character for character, so no image was made of it.
  expect([row.textContent, row.dataset.originalTitle]).toEqual([text, text]);
  expect(getComputedStyle(row).paddingInlineStart).toBe('32px');
});
