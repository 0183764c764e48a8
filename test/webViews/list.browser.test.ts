/*
 * Opens a paged list of parcels and checks that its rows, page bar, filters and selection agree
 * with the requests it sends and the records in its store. Each test gets a list with an id of its
 * own from open, along with helpers that read the page afresh at each call. Requests are counted
 * from the opening of the list, so the number given to untilRequested includes the first page.
 * What is selected is seen through the OK button, whose handler notes the numbers it is given.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { preferences } from '#metadata/preferences/preferences';
import { inlineTemplate, type View } from '#server/builders/widgets';
import type { ListView } from '#web/lists/list/listView';
import { openWidget } from './openWidget';
import { parcelPages } from './parcelPages';

const records = { INPUT_ACTION: 'INIT_DATA_ACTION' };

/**
 * How this user writes dates: 06/05/2026 is 5 June. Requests have the day first, so the same date
 * is sent as 05/06/2026.
 */
const monthFirst = {
  datePositionOne: 'MM',
  dateSeparatorOne: '/',
  datePositionTwo: 'dd',
  dateSeparatorTwo: '/',
  datePositionThree: 'yyyy',
};

type Handlers = Partial<Record<keyof typeof VWEC, (...given: never[]) => unknown>>;

/** The page keeps the metadata of earlier tests, so each list has its own id. */
let lists = 0;

/** Opens the list of parcels, and waits for its first page. */
async function open({ view, ...handlers }: Handlers & { view?: View } = {}) {
  // Raised before use, so that handlers and metadata kept under an id belong to one list only.
  lists += 1;
  const WIDGET_ID = `C${lists}`;
  for (const [event, handler] of Object.entries(handlers)) {
    const name = VWEC[event as keyof typeof VWEC];
    VWEH.registerHandler(WIDGET_ID, name, handler as never);
    onTestFinished(() => VWEH.unregisterHandler(WIDGET_ID, name));
  }
  // The format has to be in place before the list opens.
  vi.spyOn(preferences, 'getDateFormatJson').mockReturnValue(monthFirst);
  const { market, host, app } = await openWidget(parcelPages(WIDGET_ID, { view }));
  // Gives the parcel number of each record row in the order of the page; rows without a
  // record_curr are left out.
  const rows = () =>
    [...host.querySelectorAll('tbody > tr[record_curr]')].map(
      (row) => /N-\d\d/.exec(row.textContent ?? '')?.[0],
    );
  await expect.poll(rows).toHaveLength(10);
  const list = app?.renderer as unknown as ListView;
  const find = (selector: string) => host.querySelector(selector) as HTMLElement;
  const bar = () =>
    [...host.querySelectorAll('.wux-pagination li')].map(({ textContent }) => textContent);
  const turnTo = (text: string) =>
    userEvent.click(
      [...host.querySelectorAll('.page-link')].find(
        ({ textContent }) => textContent === text,
      ) as Element,
    );
  // Gives the fields of the newest request for records, or undefined if there is none.
  const lastRequest = async () => (await market.requests(records)).at(-1)?.fields;
  return { market, list, rows, find, bar, turnTo, lastRequest };
}

/**
 * Both ends are included: numbers(9, 11) gives N-09, N-10 and N-11.
 */
const numbers = (first: number, last: number) =>
  Array.from(
    { length: last - first + 1 },
    (_, index) => `N-${String(first + index).padStart(2, '0')}`,
  );

test('a page that does not come leaves the rows and the bar as they were', async () => {
  const { market, list, rows, find, bar, turnTo, lastRequest } = await open();
  expect(await lastRequest()).toMatchObject({
    PRODUCT_NAME: 'VARNEL',
    INPUT_FUNCTION_CODE: 'VSBLTY',
    start: '0',
    limit: '10',
  });
  expect(bar()).toEqual(['<', '1', '2', '3', '>']);
  await turnTo('3');
  await expect.poll(rows).toEqual(numbers(21, 25));
  list.reloadData();
  // The opening, the turn to page 3 and the reload make three requests. The reload has to ask for
  // page 3 again, which starts at record 20.
  await market.untilRequested(records, 3);
  await market.untilAnswered();
  expect(await lastRequest()).toMatchObject({ start: '20' });

  // From here on requests for records fail, until endFault is called.
  const endFault = await market.answer(records, { status: 500 });
  await turnTo('2');
  await userEvent.click(page.getByRole('dialog').getByRole('button', { name: 'OK' }));
  expect(rows()).toEqual(numbers(21, 25));
  // The bar and currentPage must stay on 3, as page 2 was asked for but never came.
  expect([find('[aria-current="page"]').textContent, list.currentPage]).toEqual(['3', 3]);
  await expect.poll(() => document.querySelector('.page-mask')).toBeNull();

  await endFault();
  await userEvent.fill(find('#DUE_FILTER'), '06/05/2026');
  await userEvent.keyboard('{Enter}');
  // The failed request counts too, so the filter makes the fifth. It starts at 0 again, since page
  // 3 of the old result means nothing in the new one.
  await market.untilRequested(records, 5);
  await market.untilAnswered();
  expect(await lastRequest()).toMatchObject({
    FILTER1_CONSTRAINT: 'dtEquals',
    FILTER1_VALUE_DATE: '05/06/2026',
    start: '0',
  });
});

test('a date that the user types is sent as requests have it, and what cannot be read stops him', async () => {
  const { market, list, find, bar, lastRequest } = await open({
    EXTRA_PARAMS_HDLR: () => ({
      FILTER1_FIELD: 'CITY',
      FILTER1_CONSTRAINT: 'contains',
      FILTER1_VALUE_TXT: 'Pune',
      COLUMN_COUNT: 1,
      IS_FILTER_FORM: 'true',
    }),
  });
  // The filter on Pune leaves two pages of the three.
  expect(bar()).toEqual(['<', '1', '2', '>']);
  // A text that is no date marks the field and sends nothing, so the date below makes the second
  // request.
  await userEvent.type(find('#DUE_FILTER'), 'soon{Enter}');
  expect(find('#DUE_FILTER').ariaInvalid).toBe('true');
  await userEvent.fill(find('#DUE_FILTER'), '06/05/2026');
  // The date counts as soon as the user has left its field.
  await userEvent.click(find('#AMT_FILTER'));
  await market.untilRequested(records, 2);
  // The amount cannot be read, so no request follows, and the newest one is still that of the
  // date.
  await userEvent.type(find('#AMT_FILTER'), '1.2.3{Enter}');
  expect(find('#AMT_FILTER').ariaInvalid).toBe('true');
  const ofBusinessCode = { FILTER1_FIELD: 'CITY', FILTER1_VALUE_TXT: 'Pune' };
  // Business code holds the first place among the filters, so that of the user gets the second,
  // and the count goes from 1 to 2.
  const typed = {
    FILTER2_FIELD: 'DUE',
    FILTER2_CONSTRAINT: 'dtEquals',
    FILTER2_VALUE_DATE: '05/06/2026',
    FILTER2_VALUE_TIME: ' Select',
    COLUMN_COUNT: '2',
    start: '0',
  };
  expect(await lastRequest()).toMatchObject({ ...ofBusinessCode, ...typed });
  await market.untilAnswered();

  await userEvent.fill(find('#AMT_FILTER'), '');
  await userEvent.fill(find('#DUE_FILTER'), '');
  expect(find('#AMT_FILTER').ariaInvalid).toBeNull();
  // The letter and the minus do not get into the field, so 50 is sent. The amount now takes the
  // second place, and no date may be left over in it.
  await userEvent.type(find('#AMT_FILTER'), 'a-50{Enter}');
  await market.untilRequested(records, 4);
  expect(await lastRequest()).toMatchObject({
    ...ofBusinessCode,
    FILTER2_FIELD: 'AMT',
    FILTER2_CONSTRAINT: '=',
    FILTER2_VALUE_TXT: '50',
    FILTER2_VALUE_DATE: '',
  });
  await market.untilAnswered();
  // Without filters of the user, those of business code remain, and the count is back at 1.
  list.addFilter([]);
  expect(list.store?.params).toMatchObject({ ...ofBusinessCode, COLUMN_COUNT: 1 });
  expect(list.store?.params).not.toHaveProperty('FILTER2_FIELD');
});

test('buttons get what is ticked on all pages, and nothing of it after another order', async () => {
  const sent: string[][] = [];
  const { list, rows, find, turnTo } = await open({
    BBAR_BUTTON_CLICK: ({ selectedData }: { selectedData: { NO: string }[] }) =>
      sent.push(selectedData.map(({ NO }) => NO)),
  });
  // Positions begin at 0 on each page, so box(1) is N-02 on the first page and box(0) is N-11 on
  // the second.
  const box = (position: number) => find(`tbody [data-chk-single][record_curr="${position}"]`);
  const ok = () => userEvent.click(find('[data-button-id="OK"]'));
  await userEvent.click(find('thead [data-chk-all]'));
  await ok();
  await userEvent.click(box(1));
  // One record without a tick is enough to clear the box for all.
  expect((find('thead [data-chk-all]') as HTMLInputElement).checked).toBe(false);
  await turnTo('2');
  await expect.poll(rows).toEqual(numbers(11, 20));
  await userEvent.click(box(0));
  await turnTo('1');
  await expect.poll(rows).toEqual(numbers(1, 10));
  expect((box(0) as HTMLInputElement).checked).toBe(true);
  expect((box(1) as HTMLInputElement).checked).toBe(false);
  await ok();
  // Another order drops the selection on all pages, so the third click on OK gets nothing.
  await userEvent.click(page.getByRole('button', { name: 'City' }));
  await expect.poll(() => rows()[0]).toBe('N-02');
  await ok();
  // Nine records of the first page and N-11 of the second, in the order of their numbers.
  const withoutSecond = numbers(1, 11).filter((number) => number !== 'N-02');
  expect(sent).toEqual([numbers(1, 10), withoutSecond, []]);
  expect(list.store?.getSelectedData()).toEqual([]);
});

test('rows that business code adds and takes away agree with their records', async () => {
  const sent: string[][] = [];
  const { list, rows, find } = await open({
    view: { TEMPLATE_CONFIG: inlineTemplate('<tr><td column_id="NO">{{NO}}</td></tr>') },
    BBAR_BUTTON_CLICK: ({ selectedData }: { selectedData: { NO: string }[] }) =>
      sent.push(selectedData.map(({ NO }) => NO)),
  });
  const ok = () => userEvent.click(find('[data-button-id="OK"]'));
  const tick = (position: number) =>
    userEvent.click(find(`tbody [data-chk-single][record_curr="${position}"]`));
  // Pairs the position of each row with whether the record at that position in the store has the
  // number that the row shows.
  const numbered = () =>
    list.recordRows.map((row) => [
      row.getAttribute('record_curr'),
      list.store?.getAt(row.getAttribute('record_curr') ?? '')?.NO === row.cells[0]?.textContent,
    ]);
  const allBox = find('thead [data-chk-all]');
  await userEvent.click(allBox);
  await ok();
  await userEvent.click(allBox);
  await ok();
  // Taking the entries out with splice leaves the list empty for the steps that follow.
  expect(sent.splice(0)).toEqual([numbers(1, 10), []]);
  // The new row is a copy of the first record under another number, and gets position 10 after the
  // ten of the page.
  list.appendRow({ ...list.store?.getAt(0), NO: 'N-99' });
  expect(rows().at(-1)).toBe('N-99');
  await tick(10);
  await ok();
  await tick(3);
  // N-99 is still ticked from before, so it goes together with N-04, and nine rows are left.
  list.deleteRow();
  expect(rows()).toEqual(numbers(1, 10).filter((number) => number !== 'N-04'));
  await tick(0);
  // The positions have closed up after the deletion, so 5 is now N-07. With N-01 it goes next,
  // which leaves seven of nine rows.
  await tick(5);
  list.deleteAppendedRow();
  expect(rows()).toHaveLength(7);
  expect(numbered().every(([, isOwn]) => isOwn)).toBe(true);
  // The deleted rows must be gone from the selection too, so OK gets an empty list.
  await ok();
  expect(sent).toEqual([['N-99'], []]);
  const record = list.store?.getAt(0);
  // A 0 is a value like any other: it has to reach both the record and the cell, and not count as
  // nothing.
  list.setColumnData(record, [
    { columnId: 'NO', val: 0 },
    { columnId: '', val: 1 },
  ]);
  expect([record?.NO, list.recordRows[0]?.cells[0]?.textContent]).toEqual([0, '0']);
});
