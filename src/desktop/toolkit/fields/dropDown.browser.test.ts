/*
 * Works a drop-down with real pointer and key input, and compares its value, its text, the entries
 * on the page and the events it fires. The first tests use rows held in memory; the later ones
 * fill a store by code or from stubbed server answers, which must be in place before the action
 * that sends the request. The lookups search the whole page, so two open lists would mix, and the
 * body is emptied after each test. Placing and requests finish later than the action, so those
 * tests poll.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { loadPlacing } from '#kit/responsive/placing';
import { Store } from '../data/store';
import { type PreparedOptions, requests } from '../requests/request';
import { hearAlone } from '../requests/requestFixture';
import { dragBy } from '../splitting/dragFixture';
import { DropDown, type DropDownSettings } from './dropDown';

const rows = [
  ['1', 'Baku'],
  ['2', 'Berlin'],
  ['3', 'Bern'],
  ['4', 'Cairo'],
];

/**
 * Settings come last and replace the defaults whole. A test that passes its own `listeners`
 * therefore gets a `heard` that stays empty.
 */
function draw(settings: DropDownSettings = {}, parent: HTMLElement = document.body) {
  const events = ['change', 'select', 'expand', 'collapse'];
  const heard: string[] = [];
  const listeners = Object.fromEntries(
    events.map((name) => [
      name,
      (_: unknown, value: unknown) => void heard.push(`${name} ${value}`),
    ]),
  );
  const field = new DropDown({ fieldLabel: 'City', store: rows, listeners, ...settings });
  field.render(parent);
  return { field, heard };
}

const text = () => page.getByRole('combobox');
/**
 * Reads what is on the page, not the store: a closed list gives an empty array, as does one
 * without a matching row.
 */
const entries = () =>
  page
    .getByRole('option')
    .elements()
    .map((entry) => entry.textContent);
const marked = () => page.getByRole('option', { selected: true }).elements()[0]?.textContent;

hearAlone();
beforeAll(loadPlacing);

afterEach(() => {
  document.body.replaceChildren();
});

test('a row is chosen with the pointer, and told at once and on leaving', async () => {
  const { field, heard } = draw({ value: 2 });
  // The number 2 finds the row whose key is the text "2", and the field then gives the key as the
  // row has it.
  expect([field.getValue(), field.getText()]).toEqual(['2', 'Berlin']);
  await userEvent.click(page.getByRole('button'));
  // The focus stays in the text field while the list is open.
  expect([entries().length, marked(), text().element()]).toEqual([
    4,
    'Berlin',
    document.activeElement,
  ]);
  await userEvent.click(page.getByText('Cairo'));
  expect([field.getValue(), field.getText(), entries()]).toEqual(['4', 'Cairo', []]);
  field.setValue('1');
  // Returning false refuses the choice, so the click on Bern below leaves the value at "1" and
  // adds no "select".
  field.on('beforeselect', () => false);
  await userEvent.click(page.getByRole('button'));
  await userEvent.click(page.getByText('Bern', { exact: true }));
  expect(field.getValue()).toBe('1');
  await userEvent.tab();
  // "change" comes once, on leaving, and compares with the value at the start: 2 became 1, and
  // Cairo in between goes untold.
  expect(heard.filter((line) => !/expand|collapse|select/.test(line))).toEqual(['change 1']);
  expect(heard.filter((line) => /select/.test(line))).toHaveLength(1);
});

test('typing narrows the list, and the keys choose from it', async () => {
  const { field } = draw();
  await userEvent.type(text(), 'be');
  // A free text marks no entry by itself, so Enter wouldn't replace what the user typed. ArrowUp
  // then starts from the end, at Bern.
  expect([entries(), marked()]).toEqual([['Berlin', 'Bern'], undefined]);
  await userEvent.keyboard('{ArrowUp}');
  const entry = page.getByText('Bern', { exact: true }).element();
  expect(text().element().getAttribute('aria-activedescendant')).toBe(entry.id);
  await userEvent.keyboard('{Enter}');
  expect([field.getValue(), field.isExpanded()]).toEqual(['3', false]);
  // The first ArrowDown opens the list at Bern, the second moves on to Cairo, and Tab chooses the
  // marked entry.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{Tab}');
  expect([field.getValue(), field.isExpanded()]).toEqual(['4', false]);
  // Another field may list the same rows.
  await userEvent.fill(text(), 'xy');
  await userEvent.keyboard('z');
  // Nothing matches "xyz", yet the store has all 4 rows: the narrowing must not outlast the list.
  expect([entries(), field.store.getCount()]).toEqual([[], 4]);
  field.disable();
  // A disabled field ignores the query, though "be" would match two rows.
  field.doQuery('be');
  expect([entries(), field.store.getCount()]).toEqual([[], 4]);
});

// Each case starts at Baku and gives the settings, the keys, and the value and text expected after
// leaving. Focusing selects the old text, so typing replaces it; the space and Backspace in the
// last case leave it empty.
test.each<[string, DropDownSettings, string, string, string]>([
  ['names a row', {}, 'cairo', '4', 'Cairo'],
  ['is free', {}, 'Rome', 'Rome', 'Rome'],
  ['is refused', { listedOnly: true }, 'Rome', '1', 'Baku'],
  ['is nothing', { listedOnly: true }, ' {Backspace}', '', ''],
])('a typed text %s', async (_, settings, typed, value, shown) => {
  const { field } = draw({ value: '1', ...settings });
  field.focus();
  // Escape closes the list first, so that Tab can't choose a marked entry and the typed text alone
  // decides.
  await userEvent.keyboard(`${typed}{Escape}{Tab}`);
  expect([field.getValue(), field.getText()]).toEqual([value, shown]);
});

test('in a modal window the list lies above it, and Escape closes the list alone', async () => {
  const dialog = document.createElement('dialog');
  // So low a dialog would cut off a list that lay inside its box.
  dialog.style.cssText = 'height: 60px; overflow: hidden';
  document.body.append(dialog);
  dialog.showModal();
  const { field } = draw({ editable: false, width: 300 }, dialog);
  await userEvent.click(text());
  const list = page.getByRole('listbox').element().parentElement;
  expect(list?.getBoundingClientRect().width).toBe(300);
  await userEvent.keyboard('{End}{Escape}');
  // Escape would by itself close a modal dialog, so the field has to keep the key from it. The
  // mark that End moved is not a choice, and the value stays empty.
  expect([field.isExpanded(), dialog.open, field.getValue()]).toEqual([false, true, '']);
  await userEvent.click(text());
  await userEvent.click(page.getByText('Cairo'));
  expect(field.getValue()).toBe('4');
  await userEvent.click(text());
  field.destroy();
  // A destroyed field must not open a list again, as nothing would be left to close it.
  field.expand();
  expect(document.querySelector('[role=listbox]')).toBeNull();
});

test('an open list goes along with its field, until that is scrolled out of sight', async () => {
  document.body.innerHTML = '<div style="height: 100px; overflow: auto"></div>';
  const body = document.body.firstElementChild as HTMLElement;
  const { field } = draw({}, body);
  // The tall paragraph gives the 100px box something to scroll.
  body.append(Object.assign(document.createElement('p'), { style: 'height: 300px' }));
  field.doQuery('');
  const list = page.getByRole('listbox').element().parentElement as HTMLElement;
  const gap = () => list.getBoundingClientRect().top - field.element.getBoundingClientRect().bottom;
  await expect.poll(gap).toBe(2);
  const { top } = list.getBoundingClientRect();
  body.scrollTop = 10;
  // The list moves up by the 10px that were scrolled, so the gap of 2px to the field stays.
  await expect.poll(() => list.getBoundingClientRect().top).toBe(top - 10);
  expect([gap(), field.isExpanded()]).toEqual([2, true]);
  body.scrollTop = 100;
  await expect.poll(() => field.isExpanded()).toBe(false);
});

test('an open list stays in the window when it gets wider rows', async () => {
  const edge = document.createElement('div');
  // Puts the field at the right edge of the window, where a list that grows to the right would
  // leave it.
  edge.style.cssText = 'width: 100px; margin-inline-start: auto';
  document.body.append(edge);
  draw({ store: [...rows, ['5', 'Llanfairpwllgwyngyll']] }, edge);
  await userEvent.fill(text(), 'be');
  // Narrowed to "be", the list has short names only. Clearing the text brings back the long one
  // while the list is open.
  await userEvent.clear(text());
  const list = document.querySelector('.vq-floating-list') as HTMLElement;
  expect(entries()).toHaveLength(5);
  await expect.poll(() => list.getBoundingClientRect().right).toBeLessThanOrEqual(innerWidth);
  edge.remove();
});

test('rows that come later give the value its text, and listeners can refuse or change a query', async () => {
  const store = new Store({ fields: ['ID', 'NAME'] });
  // Rewrites each query to "b", so whatever is asked for below, only Baku is listed.
  const beforequery = vi.fn((request) => {
    request.query = 'b';
  });
  const { field } = draw({
    store,
    valueField: 'ID',
    displayField: 'NAME',
    value: 7,
    listeners: { beforequery },
  });
  // Without a row for it, the value stands as its own text.
  expect(field.getText()).toBe('7');
  store.loadData([
    [7, 'Same'],
    [8, 'Same'],
    [9, 'Baku'],
  ]);
  expect([field.getText(), field.hasValue(9), field.hasValue(1)]).toEqual(['Same', true, false]);
  field.setValue('8');
  await userEvent.fill(text(), 'same');
  await userEvent.tab();
  // Two rows are named "Same". The typed text keeps row 8, which was chosen before, instead of
  // taking the first match, 7.
  expect([field.getValue(), field.getText()]).toEqual([8, 'Same']);
  field.doQuery('x');
  expect(entries()).toEqual(['Baku']);
  field.collapse();
  expect(store.getCount()).toBe(3);
  field.doQuery('x');
  // Replaces the rewriting listener by one that refuses, so the open list stays as it was.
  beforequery.mockReturnValue(false as never);
  field.doQuery('', true);
  expect(entries()).toEqual(['Baku']);
});

test('the user makes the list larger by its corner', async () => {
  const { field } = draw({ resizable: true, width: 200 });
  await userEvent.click(page.getByRole('button'));
  const list = page.getByRole('listbox').element().parentElement as HTMLElement;
  const { width, height } = list.getBoundingClientRect();
  dragBy(page.getByRole('separator').element(), 40, 50);
  const resized = list.getBoundingClientRect();
  expect([resized.width - width, resized.height - height]).toEqual([40, 50]);
  // Dragging the corner neither closes the list nor takes the focus from the input.
  expect([field.isExpanded(), document.activeElement]).toEqual([true, field.input]);
});

test('the server sends the rows of a typed text, a page at a time', async () => {
  // The total stays 3 while a page holds up to 2 rows. The key is the first letter, so choosing
  // Lübeck gives "L".
  const cities = (...names: string[]) => ({
    body: JSON.stringify({ total: 3, list: names.map((name) => ({ key: name[0], value: name })) }),
  });
  await commands.answerRequests('/cities', cities('Baku', 'Bern'));
  const store = new Store({
    url: '/cities',
    baseParams: { COUNTRY: 'ALL' },
    reader: { root: 'list', totalProperty: 'total' },
  });
  const sent: object[] = [];
  const note = (_request: unknown, { params }: PreparedOptions) => void sent.push(params);
  // `requests` is shared with other tests, so the listener is taken off again at the end.
  requests.on('beforerequest', note);
  const { field } = draw({ store, mode: 'remote', pageSize: 2, minQueryLength: 1, queryDelay: 5 });
  await userEvent.type(text(), 'b');
  await expect.poll(entries).toEqual(['Baku', 'Bern']);
  const bar = page.getByText('1 to 2 of 3');
  await expect.element(bar).toBeVisible();
  await commands.answerRequests('/cities', cities('Lübeck'));
  await userEvent.keyboard('{PageDown}');
  await expect.poll(entries).toEqual(['Lübeck']);
  // The second page starts at 2 and holds one row, hence "3 to 3".
  expect(page.getByText('3 to 3 of 3').elements()).toHaveLength(1);
  await userEvent.click(page.getByText('Lübeck'));
  const query = { COUNTRY: 'ALL', query: 'b', limit: 2 };
  // Just two requests: choosing an entry sends none. The typed text goes along with the second
  // page too.
  expect(sent).toEqual([
    { ...query, start: 0 },
    { ...query, start: 2 },
  ]);
  // The value keeps its text, whatever rows come afterwards.
  await commands.answerRequests('/cities', cities('Cairo'));
  await userEvent.click(page.getByRole('button', { name: 'Open' }));
  await expect.poll(entries).toEqual(['Cairo']);
  expect([field.getValue(), field.getText()]).toEqual(['L', 'Lübeck']);

  await commands.answerRequests('/cities', { status: 500 });
  const failed = vi.fn();
  store.load({ callback: failed });
  await vi.waitFor(() => expect(failed).toHaveBeenCalledWith([], expect.anything(), false));
  // A failed load keeps the row that was there, Cairo.
  expect(store.getCount()).toBe(1);
  requests.off('beforerequest', note);
});

test('Enter right after a letter chooses no row that the server has sent for the text before', async () => {
  const body = JSON.stringify([{ key: 'B', value: 'Baku' }]);
  await commands.answerRequests('/cities', { body });
  const { field } = draw({
    store: new Store({ url: '/cities' }),
    mode: 'remote',
    listedOnly: true,
  });
  await userEvent.type(text(), 'b');
  await expect.poll(marked).toBe('Baku');
  // Baku is still marked when Enter follows the "e", but it answers "b" and not "be", so it must
  // not be chosen.
  await userEvent.keyboard('e{Enter}');
  expect(field.getValue()).toBe('');
});

test('a list has the widths and the class that code sets', () => {
  // `listWidth` holds even below the field's 200px, whereas `minListWidth` only widens: 300 gives
  // 300, and 100 leaves 200.
  const widths = [{ listWidth: 120 }, { minListWidth: 300 }, { minListWidth: 100 }].map((one) => {
    const { field } = draw({ width: 200, listClass: 'towns', ...one });
    field.expand();
    const list = document.querySelector<HTMLElement>('.vq-floating-list.towns');
    const width = list?.offsetWidth;
    // Removes this list before the next round, whose selector would otherwise find it first. The
    // width has to be read before that.
    field.destroy();
    return width;
  });
  expect(widths).toEqual([120, 300, 200]);
});

test('the entries give the list its height, in Safari too', async () => {
  draw();
  await userEvent.click(page.getByRole('button'));
  // Safari would take a share of the popover's height, as in `flex: 1`, for none.
  const list = page.getByRole('listbox').element();
  // Checks the style itself, since a browser that lays out both forms alike would show no
  // difference in height.
  expect(String(list.computedStyleMap().get('flex-basis'))).toBe('auto');
});
