/*
 * Shows a tree of two top records in a browser and checks what a user can do with it: sort, open
 * and close rows, and load a branch later. Each test starts with open, which serves the records,
 * shows the view and waits for four names. The tests then act by pointer or key and read the drawn
 * rows back with names. The signs and keys lead to TreeStore, which filters out the rows below a
 * closed one, so a closed branch shows as missing names.
 */
import '../../controls/columns/columns';
import { stateStore } from '../../toolkit/state/stateStore';
import '../../toolkit/toolkit';
import { beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { leaving } from '#core/leaving/leaving';
import { replace } from '#test/replace';
import { ListViewPanel } from '../list/panel/listViewPanel';
import { answerOf, dataRequest, openViews, untilUncovered } from '../records/viewFixture';
import type { TreeGrid } from './treeGrid';
import './treeGrid';

const lamps = { id: '3', NAME: 'Lamps', STOCK: 20, leaf: true };
/**
 * The tags must appear as plain text. If the cell parsed them as markup, textContent would be
 * "Chairs" and the expected names would not match.
 */
const chairs = { id: '4', NAME: '<b>Chairs</b>', STOCK: 5, leaf: true };
const office = { id: '1', NAME: 'Office', STOCK: 25, expanded: true, children: [lamps, chairs] };
/**
 * Without children or leaf this record counts as closed and not yet loaded, so opening it sends a
 * request.
 */
const garden = { id: '2', NAME: 'Garden', STOCK: 9 };

const VIEW = {
  FLD_VIEW_TYPE: 'TREEGRID' as const,
  FLD_COLUMN_LIST: [
    { FLD_COLUMN_ID: 'NAME' },
    { FLD_COLUMN_ID: 'STOCK', FLD_DATA_TYPE: 'int' as const, FLD_SORTABLE_IND: 'Y' as const },
  ],
};

const names = () =>
  [...document.querySelectorAll('td[data-column-id=NAME]')].map(({ textContent }) => textContent);

/**
 * Finds only the sign of a closed row, since an open one has aria-expanded "true" and a leaf has
 * none. Toggling draws the rows anew, so look the sign up again before each click.
 */
function signOf(name: string): HTMLElement {
  const row = [...document.querySelectorAll('tr')].find((line) => line.textContent.includes(name));
  return row?.querySelector('[aria-expanded=false]') as HTMLElement;
}

async function open() {
  const opened = await openViews(office, garden);
  const { view } = opened.show(ListViewPanel, VIEW, { itemId: 'W1' });
  await expect.poll(names).toEqual(['Office', 'Lamps', '<b>Chairs</b>', 'Garden']);
  await untilUncovered();
  const grid = view.grid as TreeGrid;
  return { ...opened, grid };
}

// Otherwise a list would open in the order of the test before.
beforeEach(() => stateStore.keys().forEach(stateStore.clear));

test('rows are sorted beside one another, and the keys open and close them', async () => {
  const { grid } = await open();
  document.querySelector<HTMLElement>('th[data-column-id=STOCK]')?.click();
  // Garden (9) comes before Office (25), and within Office the chairs (5) come before the lamps
  // (20). A flat sort would put the chairs first of all.
  expect(names()).toEqual(['Garden', 'Office', '<b>Chairs</b>', 'Lamps']);
  grid.view.focusRow(1);
  await userEvent.keyboard('{ArrowLeft}');
  expect(names()).toEqual(['Garden', 'Office']);
  // The first ArrowRight opens Office again. The last one is meant for the leaf below it, where
  // the store's toggle returns early, so four rows remain.
  await userEvent.keyboard('{ArrowRight}{ArrowDown}{ArrowRight}');
  expect(names()).toHaveLength(4);
});

test('a row closes by the pointer or a key only if the user agrees to lose what stands in the list', async () => {
  const { grid } = await open();
  const steps: (() => void)[] = [];
  // Keeps each step for this grid instead of running it. The push returns the new length, so the
  // stub answers true, as if the user still had to agree.
  replace(leaving, 'isHeldBack', (step, part) => part === grid.element && steps.push(step) > 0);
  await userEvent.click(page.getByRole('button', { name: 'Collapse' }));
  grid.view.focusRow(0);
  await userEvent.keyboard('{ArrowLeft}');
  expect([steps.length, names().length]).toEqual([2, 4]);
  // Only the first step runs. Toggling reads the state at that moment, so the second would open
  // Office again.
  steps[0]?.();
  expect(names()).toEqual(['Office', 'Garden']);
});

test('a branch that is missing is asked for once, when the user opens it', async () => {
  const { market, grid } = await open();
  const [first] = await market.requests(dataRequest);
  expect(first?.fields).toMatchObject({ WIDGET_ID: 'W1', FROM_CODE: 'Y', forceCallbacks: 'true' });
  expect(first?.fields).not.toHaveProperty('node');
  await market.answer(dataRequest, { json: { TRANSACTION_ERROR: 'Closed' }, times: 1 });
  // The refused load closes Garden again, which is why signOf can find its sign for the second
  // attempt.
  signOf('Garden').click();
  await page.getByRole('button', { name: 'OK' }).click();
  await untilUncovered();
  expect(names()).toHaveLength(4);
  // Hoses brings its child along but isn't marked as expanded, so Reels stays hidden until the row
  // is opened. The leaf flag also works as the text "true".
  const hoses = { id: '5', NAME: 'Hoses', children: [{ id: '6', NAME: 'Reels', leaf: 'true' }] };
  await market.answer(dataRequest, answerOf(hoses));
  signOf('Garden').click();
  await expect.poll(names).toEqual(['Office', 'Lamps', '<b>Chairs</b>', 'Garden', 'Hoses']);
  await untilUncovered();
  // The second click of the pair is ignored. Otherwise it would close Hoses and hide Reels.
  await userEvent.dblClick(signOf('Hoses'));
  expect(names().at(-1)).toBe('Reels');
  const nodes = (await market.requests(dataRequest)).map(({ fields }) => fields.node);
  // These are the first load, the refused one and the repeated one. Hoses adds none, as its
  // records were already there.
  expect(nodes).toEqual([undefined, '2', '2']);
  expect(grid.getSelectedData()).toEqual([]);
});
