/*
 * Checks in a real browser how the menu of a workspace and its layouts stay in step. Most tests
 * put chapters into the metadata, open a menu with plain panels that record their events, and then
 * compare three things: the events since the last look, the marked row and the visible rows of
 * each tree. One test lets the menu make real layout panels instead, to see their widgets come and
 * go.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import { holdStep } from '#kit/leaving/leavingFixture';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { LayoutDefinition } from '#metadata/holders/workspaces/definitions';
import { Panel } from '../../toolkit/panel/panel';
import type { Tabs } from '../../toolkit/tabs/tabs';
import '../../widgets/containers/widgetContainers';
import { panelIdOf } from '../layouts';
import { MenuLayouts } from './menuLayouts';

const widgets = [{ WIDGET_ID: 'NOTE' }];

/**
 * The id is also the name, so the rows of a tree read like the ids. The given fields come last and
 * replace the defaults.
 */
const chapter = (id: string, parent = '', fields: Partial<LayoutDefinition> = {}) => ({
  LAYOUT_ID: id,
  LAYOUT_DISPLAY_NM: id,
  PARENT_LAYOUT: parent,
  LD_CHANNEL_ID: 'A',
  CHILD_WIDGETS: widgets,
  ...fields,
});

const isParent = { IS_PARENT_IND: 'Y' } as const;
/**
 * Without widgets a click on the node only moves the mark and opens no layout.
 */
const group = { ...isParent, CHILD_WIDGETS: '' } as const;

let told: string[];
let layouts: MenuLayouts | undefined;

function open(chapters: LayoutDefinition[], containerLayout = 'L-MENU'): MenuLayouts {
  // The metadata must be there before the menu is made, since the tree reads the layouts in its
  // constructor.
  workspaceMetadata.setApplicationNodeStr({
    WORKSPACES: [{ WORKSPACE_ID: 'BOOK', WD_CHANNEL_ID: 'A', CHILD_LAYOUTS: chapters }],
  });
  workspaceMetadata.setCurrentWorkspaceId('BOOK');
  const menu = new MenuLayouts({ containerLayout });
  const tabs = menu.getLayoutPane().items[0] as Panel;
  for (const { LAYOUT_ID } of chapters) {
    const tell = (event: string) => () => told.push(`${event} ${LAYOUT_ID}`);
    const listeners = { activate: tell('open'), deactivate: tell('leave') };
    // The menu finds a panel by this id. The panels are added before the drawing, which opens the
    // first layout that has widgets.
    tabs.add(new Panel({ itemId: panelIdOf(LAYOUT_ID), html: `Text of ${LAYOUT_ID}`, listeners }));
  }
  menu.render(document.body);
  layouts = menu;
  return menu;
}

/** Returns the events since the last call. */
const news = () => told.splice(0).join();
/**
 * Joins all marked rows, so a mark left behind on an old node would show up as a second name.
 */
const marked = () =>
  [...document.querySelectorAll('[aria-current=page]')].map((row) => row.textContent).join();
const trees = () =>
  [...document.querySelectorAll('[role=tree]')].map((tree) =>
    [...tree.querySelectorAll('[role=treeitem]')]
      .filter((row) => row.checkVisibility())
      .map((row) => row.textContent)
      .join(),
  );
/**
 * The name must match exactly, or "A" would also find "A1" and "A2".
 */
const click = (name: string) => userEvent.click(page.getByRole('treeitem', { name, exact: true }));

beforeEach(async () => {
  await page.viewport(1200, 800);
  told = [];
  // Nodes at the top that are parents now start open. Those further down still start closed.
  VRB.addBundle(VRB.getFWBundleKey(), { PARENT_EXPANDED: 'Y' });
});

afterEach(() => {
  layouts?.destroy();
  document.documentElement.dir = '';
  // A destroyed menu must take all its elements with it, or they would disturb the next test.
  expect(document.body.childElementCount).toBe(0);
});

test('the menu leads from layout to layout, and back to the first', async () => {
  // The server may list a layout before its parent, or without it.
  const menu = open([
    chapter('Intro', '', group),
    chapter('A', '', isParent),
    chapter('A1', 'A', isParent),
    chapter('B'),
    chapter('A2', 'A'),
    chapter('Deep', 'A1'),
    chapter('Lost', 'GONE'),
  ]);
  // Intro comes first but has no widgets, so the menu opens A.
  expect([news(), marked()]).toEqual(['open A', 'A']);
  // Deep is hidden, because its parent A1 is itself a child and starts closed. Lost names a parent
  // that isn't in the list, so it gets a tree of its own.
  expect(trees()).toEqual(['Intro', 'A,A1,A2', 'B', 'Lost']);

  await click('A2');
  expect([news(), marked()]).toEqual(['leave A,open A2', 'A2']);
  expect(document.querySelector('.wux-menu-tree-leaf-selected')?.textContent).toBe('A2');
  await expect.element(page.getByText('Text of A2')).toBeVisible();
  await click('B');
  expect([news(), marked()]).toEqual(['leave A2,open B', 'B']);
  // A second click on the open layout shows it again, without leaving it first.
  await click('B');
  expect([news(), marked()]).toEqual(['open B', 'B']);
  // Only the mark moves to Intro. B stays open, which is why the next events begin with "leave B".
  await click('Intro');
  expect([news(), marked()]).toEqual(['', 'Intro']);
  // This click also opens the node of A1, so that Deep can be clicked.
  await click('A1');
  await click('Deep');
  expect([news(), marked()]).toEqual(['leave B,open A1,leave A1,open Deep', 'Deep']);

  menu.renderWidgets();
  expect([news(), marked()]).toEqual(['leave Deep,open A', 'A']);
  expect(trees()).toEqual(['Intro', 'A,A1,A2', 'B', 'Lost']);
  // A is already open now, so it is only activated again.
  menu.renderWidgets();
  expect([news(), marked()]).toEqual(['open A', 'A']);
});

test('a script gives the layouts, and those with widgets show them once they are open', async () => {
  const chapters = [chapter('Intro', '', group), chapter('A'), chapter('B')];
  // This menu is only made to fill the metadata, from which the next one builds its tree.
  open(chapters).destroy();
  layouts = new MenuLayouts({ containerLayout: 'R-MENU', childLayouts: chapters });
  layouts.render(document.body);
  // The widget container has the id of its layout, which tells whose widgets are on show.
  const shown = () => layouts?.getWidgetContainer()?.itemId;
  expect([shown(), marked()]).toEqual(['A', 'A']);
  expect(layouts.getHeight()).toBeGreaterThan(300);
  await click('B');
  expect([shown(), marked()]).toEqual(['B', 'B']);
  // The widgets of A are removed half a second after the switch, and only then may the user leave
  // the workspace again.
  expect(workspaceMetadata.getWorkspaceChangeAcceptable()).toBe(false);
  await expect.poll(() => workspaceMetadata.getWorkspaceChangeAcceptable()).toBe(true);
  expect(layouts.createItems().map(({ itemId }) => itemId)).toEqual(['A', 'B'].map(panelIdOf));
});

test('the mark only moves when the user agrees to leave the layout on show', async () => {
  open([chapter('A'), chapter('B'), chapter('C')]);
  const agree = holdStep();
  // Both clicks wait for the user's consent. Once it is given, only the later one takes effect,
  // and B never opens.
  await click('B');
  await click('C');
  expect([news(), marked()]).toEqual(['open A', 'A']);
  agree();
  expect([news(), marked()]).toEqual(['leave A,open C', 'C']);
  await click('A');
  expect(marked()).toBe('A');
});

test('the menu follows a layout that opens by itself', async () => {
  const menu = open([
    chapter('A', '', isParent),
    chapter('A1', 'A'),
    chapter('B', '', isParent),
    chapter('B1', 'B', isParent),
    chapter('Deep', 'B1'),
  ]);
  const [tabs] = menu.getLayoutPane().items as Tabs[];
  // No node is clicked here. The change of tab makes the tree open B1, mark Deep and select it.
  tabs?.setActiveTab(panelIdOf('Deep'));
  expect([news(), marked()]).toEqual(['open A,leave A,open Deep', 'Deep']);
  expect(trees()).toEqual(['A,A1', 'B,B1,Deep']);
  // The old mark is in the other tree, so it has to be looked for in all trees before it can be
  // removed.
  await click('A1');
  expect([news(), marked()]).toEqual(['leave Deep,open A1', 'A1']);
});

it.each([
  ['L-MENU', 'ltr', true],
  ['L-MENU', 'rtl', false],
  ['R-MENU', 'ltr', false],
  ['R-MENU', 'rtl', true],
  ['TAB', 'ltr', false],
])('the menu of %s, written %s, stands at the left: %j', (kind, dir, isLeft) => {
  // The side depends on the direction of the text: "L-MENU" puts the menu where lines begin, which
  // is the right side in "rtl". Kinds other than "L-MENU", such as "TAB", put it at the other end.
  document.documentElement.dir = dir;
  const menu = open([chapter('A')], kind);
  const lefts = [menu.getMenuPane(), menu.getLayoutPane()].map(
    ({ element }) => element.getBoundingClientRect().left,
  ) as [number, number];
  expect(lefts[0] < lefts[1]).toBe(isLeft);
  expect(menu.getMenuPane().getWidth()).toBe(200);
});

test('names are texts, and what the menu cuts off stands in a tip', () => {
  // The name arrives with its brackets encoded. The row must show them as characters and not make
  // a bold element of them.
  const markup = '<b>Claims</b>';
  const long = 'Guarantees, deposits and penalties';
  VRB.addBundle('book', { LBL_LONG: long });
  open([
    chapter('SHORT', '', { LAYOUT_DISPLAY_NM: '&lt;b&gt;Claims&lt;/b&gt;' }),
    chapter('LONG', '', { LAYOUT_DISPLAY_NM: 'LBL_LONG', LD_BUNDLE_KEY: 'book' }),
    chapter('FITS'),
  ]);
  expect(trees()).toEqual([markup, long, 'FITS']);
  const rows = [...document.querySelectorAll<HTMLElement>('[role=treeitem]')];
  // A name fits if (depth + 1) * 16, its own width and another 16 add up to at most 200 - 10 = 190
  // pixels. The first row is left out.
  expect(rows.slice(1).map((row) => row.dataset.originalTitle)).toEqual([long, undefined]);
});

// Without a text the title falls back to "MENU PANE", and "none" in any case of letters means no
// title at all.
it.each([
  [{}, 'MENU PANE'],
  [{ LBL_MENU_PANE: 'Chapters' }, 'Chapters'],
  [{ LBL_MENU_PANE: 'none' }, undefined],
])('with the texts %j the menu has the title %s', (texts, title) => {
  VRB.addBundle(VRB.getFWBundleKey(), texts);
  const log = vi.spyOn(console, 'error');
  const menu = open([chapter('A')]);
  expect(menu.getMenuPane().title).toBe(title);
  expect(log).not.toHaveBeenCalled();
});
