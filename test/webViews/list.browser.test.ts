import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '#modules/jqui_VQ_VIEW_BASE';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { $ } from '#kit/document/jquery';
import type { ListView } from '#web/lists/list/listView';
import { startApp } from '#web/widgets/startApp';
import { openMarket } from '../market/market';
import { parcelPages } from './parcelPages';

const records = { INPUT_ACTION: 'INIT_DATA_ACTION' };

type Handlers = Partial<Record<keyof typeof VWEC, (...given: never[]) => unknown>>;

/** Opens the list of parcels, and waits for its first page. */
async function open({ view, ...handlers }: Handlers & { view?: object } = {}) {
  await page.viewport(1200, 800);
  const market = await openMarket({ widgets: [parcelPages('C', { view })] }, 'web1');
  for (const [event, handler] of Object.entries(handlers)) {
    const name = VWEC[event as keyof typeof VWEC];
    VWEH.registerHandler('C', name, handler as never);
    onTestFinished(() => VWEH.unregisterHandler('C', name));
  }
  const place = document.createElement('div');
  document.body.append(place);
  onTestFinished(() => void $(place).remove());
  const app = startApp({ elem: place, WIDGET_ID: 'C' } as never);
  const rows = () =>
    [...place.querySelectorAll('tbody > tr[record_curr]')].map(
      (row) => /N-\d\d/.exec(row.textContent ?? '')?.[0],
    );
  await expect.poll(rows).toHaveLength(10);
  const list = app?.renderer as unknown as ListView;
  const find = (selector: string) => place.querySelector(selector) as HTMLElement;
  const bar = () =>
    [...place.querySelectorAll('.wux-pagination li')].map(({ textContent }) => textContent);
  const turnTo = (text: string) =>
    userEvent.click(
      [...place.querySelectorAll('.page-link')].find(
        ({ textContent }) => textContent === text,
      ) as Element,
    );
  const lastRequest = async () => (await market.requests(records)).at(-1)?.fields;
  return { market, list, rows, find, bar, turnTo, lastRequest };
}

const numbers = (first: number, last: number) =>
  Array.from(
    { length: last - first + 1 },
    (_, place) => `N-${String(first + place).padStart(2, '0')}`,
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
  await market.untilRequested(records, 3);
  await market.untilAnswered();
  expect(await lastRequest()).toMatchObject({ start: '20' });

  await market.answer(records, { status: 500 });
  await turnTo('2');
  await vi.waitFor(() =>
    expect(document.querySelector('[role="alertdialog"], [role="dialog"]')).not.toBeNull(),
  );
  expect(rows()).toEqual(numbers(21, 25));
  expect([find('[aria-current="page"]').textContent, list.currentPage]).toEqual(['3', 3]);
  expect(document.querySelector('.page-mask')).toBeNull();
});
