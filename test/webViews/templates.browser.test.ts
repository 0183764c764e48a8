/*
 * Opens widgets of three view types in a browser, all drawn through one inline template, and
 * checks the rows, the handler calls and the requests that follow. Each test starts with `open`,
 * which waits for the first rows and returns functions that read the current state anew at each
 * call. Handlers from `hear` are registered before `open`, under the id that `open` forms from the
 * view type, so they also catch events of the first drawing.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { inlineTemplate, type View, widget } from '#server/builders/widgets';
import type { RecordView } from '#web/views/shared/recordView';
import { openWidget } from './openWidget';
import { records } from './parcelPages';

const mark = (column: string) => `COLUMN_ID="${column}" RECORD_CURR="{{RECORD_CURR}}"`;

const TEMPLATE_CONFIG = inlineTemplate(`<div><p>
  <b data-action="true" ${mark('NO')}>{{NO}}</b> <input data-input="true" ${mark('NOTE')}>
</p></div>`);

/** Shows the records through the template, in a view of the given type. */
async function open(viewType: string, shown: object[], view: View = {}) {
  const id = `${viewType}_APP`;
  const { host, app, market } = await openWidget(
    widget(id, viewType, { records: shown, view: { TEMPLATE_CONFIG, ...view } }),
  );
  const numbers = () => [...host.querySelectorAll('b')].map(({ textContent }) => textContent);
  // An empty `shown` would fail here, since this waits for at least one `<b>`.
  await expect.poll(numbers).not.toEqual([]);
  return { host, market, numbers, shownView: () => app?.renderer as unknown as RecordView };
}

function hear(widgetId: string, event: string) {
  const handler = vi.fn();
  VWEH.registerHandler(widgetId, event, handler);
  // Without this, the handler would stay in the registry for later tests.
  onTestFinished(() => VWEH.unregisterHandler(widgetId, event));
  return handler;
}

test('a template shows the records, and business code learns what the user does to them', async () => {
  const click = hear('TEMPLATE_APP', VWEC.CELL_CLICK);
  const drawn = hear('TEMPLATE_APP', VWEC.AFTER_TEMPLATE_LOAD);
  const orders = [
    { NO: '<i>1</i>', NOTE: '' },
    { NO: '2', NOTE: 'soon' },
  ];
  const { host, numbers, shownView } = await open('TEMPLATE', orders);
  // Had the template inserted the value as markup, the text would read `1`.
  expect(numbers()).toEqual(['<i>1</i>', '2']);
  await userEvent.click(page.getByText('2', { exact: true }));
  const [first, second] = shownView().getRecords();
  expect(click.mock.lastCall).toMatchObject([{ record: second, columnId: 'NO' }]);
  await userEvent.type(host.querySelector('input') as HTMLElement, 'hello');
  // Leaving the field makes the browser fire its change event, which typing alone does not.
  await userEvent.tab();
  expect(first?.NOTE).toBe('hello');
  await expect.poll(() => drawn.mock.lastCall?.[0].elem.isConnected).toBe(true);

  // The old paragraph leaves the document once the rows are replaced. Without that wait, the old
  // rows could satisfy the last check.
  const before = host.querySelector('p');
  shownView().reloadData();
  await expect.poll(() => before?.isConnected).toBe(false);
  expect(numbers()).toEqual(['<i>1</i>', '2']);
});

test('the pages of the tiles together show each record once', async () => {
  const { market, numbers } = await open('TILE', records, { FLD_RECORDS_PER_PAGE: '12' });
  const seen = numbers();
  // With 12 a page, 25 records fill pages of 12, 12 and 1, which start at the 1st, 13th and 25th.
  for (const [name, first] of [
    ['2', 'N-13'],
    ['3', 'N-25'],
  ] as const) {
    await userEvent.click(page.getByRole('link', { name: `Page ${name}`, exact: true }));
    // Reading before the new page is drawn would collect the previous numbers twice.
    await expect.poll(() => numbers()[0]).toBe(first);
    seen.push(...numbers());
  }
  expect(seen).toEqual(records.map(({ NO }) => NO));
  const requests = await market.requests({ INPUT_ACTION: 'INIT_DATA_ACTION' });
  expect(requests.map(({ fields }) => fields.limit)).toEqual(['12', '12', '12']);
});

test('a short list shows a record that is alone', async () => {
  const { numbers } = await open('SINGLE_ROW_LIST', records.slice(0, 1));
  expect(numbers()).toEqual(['N-01']);
});
