/*
 * Follows the to-do list on a seller's desk: its order, its refresh, its copy on the clipboard and
 * its place among the other frames. The tests change orders directly on the server while the page
 * is open, so a new amount can reach the page only when it asks again. That is how they tell a
 * fresh list from an older one. Each test opens its own desk, and the hook closes it.
 */
import { afterEach, expect, it } from 'vitest';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
afterEach(() => desk.close());

it('a seller at a desk sorts what is to do, refreshes it and takes it along', async () => {
  desk = await openDesk();
  const { page, context, server, frame, atRest, errors } = desk;
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  const todo = frame('DESK_TODO_APP');
  const lines = () => todo.locator('dd').allInnerTexts();
  // Drops everything but digits and points, so '₹ 1,234.50' becomes '1234.50' and then 1234.5.
  const amounts = async () => (await lines()).map((line) => Number(line.replace(/[^\d.]/g, '')));
  // Ends when the page is at rest, so the lines read after it are those of the new order or the
  // new answer.
  const choose = async (tool: string, entry: string) => {
    await todo.locator(`[data-tool="${tool}"]`).click();
    await page.getByRole('menuitem', { name: entry, exact: true }).click();
    await atRest();
  };
  await todo.locator('dd').first().waitFor();
  await frame('DESK_FIGURES_APP').getByText(/^\d+$/).waitFor();
  // Kept until the end, where 'By date' has to bring this same order back.
  const byDate = await lines();
  await choose('TODO_SORT__CUSTOM', 'By amount');
  const sorted = await amounts();
  // toSorted makes a copy, so `sorted` keeps the order of the page and its first entry is the
  // largest amount.
  expect(sorted).toEqual(sorted.toSorted((one, other) => other - one));

  // An empty list fails the test here, so `largest` is a string in all that follows.
  const [largest = expect.fail('There is nothing to do.')] = await lines();
  // Finds the order behind the first line by its amount, compared as a number. Lowering it to 1.00
  // makes the largest amount the smallest.
  const order = server.orders.all.find(({ total }) => Number(total.value) === sorted[0]);
  if (order) order.total = { ...order.total, value: '1.00' };
  await choose('pin', 'Refresh');
  // The refresh keeps the chosen order: the changed amount has moved from the first line to the
  // last.
  expect((await lines()).at(-1)).toBe('₹ 1.00');
  expect(await lines()).not.toContain(largest);

  await todo.getByRole('button', { name: 'Copy list' }).click();
  await page.getByText('The list is copied.').waitFor();
  const copied = await page.evaluate(() => navigator.clipboard.readText());
  // The copy follows the order on the screen, so the changed line is last here too. Each line has
  // a name, a number such as CN-2026-0001 and the amount.
  expect(copied.split('\n').at(-1)).toMatch(/^[\w ]+ CN-\d{4}-\d{4}: ₹ 1\.00$/);
  await page.getByRole('button', { name: 'OK', exact: true }).click();

  await choose('TODO_SORT__CUSTOM', 'By date');
  // The date of the order did not change, so its line returns to its earlier place with the new
  // amount. Replacing by text works because one line alone had the largest amount.
  expect(await lines()).toEqual(byDate.map((line) => (line === largest ? '₹ 1.00' : line)));
  expect(errors).toEqual([]);
});

it('the list in a window is copied as it shows there, also if the one below it is older', async () => {
  desk = await openDesk();
  const { page, context, server, frame, atRest, errors } = desk;
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await frame('DESK_TODO_APP').locator('dd').first().waitFor();
  const number = 'CN-2026-0001';
  const order = server.orders.all.find(({ contract_number }) => contract_number === number);
  // Changed after the frame on the desk has drawn its list, so that frame keeps the old amount
  // while the window opened next gets the new one.
  if (order) order.total = { ...order.total, value: '7.00' };

  await page.getByPlaceholder('Find a widget or a form').fill('To do');
  await page.getByRole('option', { name: 'To do', exact: true }).click();
  await atRest();
  const window = page.getByRole('dialog');
  await window.getByText('₹ 7.00').waitFor();
  await window.getByRole('button', { name: 'Copy list' }).click();
  await page.getByText('The list is copied.').waitFor();
  const copied = await page.evaluate(() => navigator.clipboard.readText());
  // The new amount shows that the copy came from the window and not from the frame below it.
  expect(copied).toContain(`${number}: ₹ 7.00`);
  expect(errors).toEqual([]);
});

it('the frame below another one follows its lower edge', async () => {
  desk = await openDesk();
  const { page, frame, drag, draggedBelow, widgets, errors } = desk;
  const title = page.getByText('Contacts', { exact: true });
  await frame('DESK_TODO_APP').locator('dd').first().waitFor();
  await drag(title, -600, 250, draggedBelow('DESK_TODO_APP'));
  expect(await widgets()).toEqual(['DESK_TODO_APP', 'DESK_CONTACTS_APP', 'DESK_FIGURES_APP']);
  const boxOf = async (widgetId: string) =>
    (await frame(widgetId).boundingBox()) ?? expect.fail('It is out of sight.');
  const [todo, contacts] = [await boxOf('DESK_TODO_APP'), await boxOf('DESK_CONTACTS_APP')];
  // The space between the lower edge of one frame and the top of the next. With tops at 100 and
  // 410 and a height of 300, it is 10.
  const gap = contacts.y - todo.y - todo.height;
  expect(gap).toBeGreaterThan(0);

  const toggle = frame('DESK_TODO_APP').locator('[data-tool=toggle]');
  await toggle.click();
  await expect.poll(async () => (await boxOf('DESK_CONTACTS_APP')).y).toBeLessThan(todo.y + 60);
  await toggle.click();
  await expect.poll(() => boxOf('DESK_CONTACTS_APP')).toEqual(contacts);

  // Pulls the lower edge down by 50 pixels. The frame must grow by that much and the one below
  // move by as much, each to within half a pixel.
  await drag(frame('DESK_TODO_APP').locator('.vq-resizer'), 0, 50);
  expect((await boxOf('DESK_TODO_APP')).height).toBeCloseTo(todo.height + 50, 0);
  expect((await boxOf('DESK_CONTACTS_APP')).y).toBeCloseTo(contacts.y + 50, 0);
  expect(errors).toEqual([]);
});
