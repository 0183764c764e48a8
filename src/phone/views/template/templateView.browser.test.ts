/*
 * Runs TemplateView in a browser against prepared answers and checks what it draws, requests and
 * reports. A test sets its answers, templates and handlers first and creates the view afterwards,
 * because a new view starts loading by itself. Handlers for widget W8 go through one helper that
 * adds each event name to a shared list, so that the order of events can be compared. Drawing is
 * asynchronous, so the tests wait for a visible result or a call before they check the rest.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { commands, page } from 'vitest/browser';
import type { Listener } from '#core/events/observable';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { untilRequested, watchRequests } from '#test/waiting';
import { compile, templates } from '#workspace/templates/engine';
import { PrecompiledTemplate } from '#workspace/templates/precompiledTemplate';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import {
  answerRecords,
  holdRecords,
  requestsSent,
  usePrecompiledTemplates,
  viewSettings,
} from '../viewFixture';
import { TemplateView } from './templateView';

/**
 * The two ids differ so that a test can tell which one the request carries: V8, not V8_MINE. The
 * path has an entity for its backslashes and a placeholder for a folder; the view turns it into
 * the folder templates/jqtbs/ and the file names.vqtpl.
 */
const viewMd: ViewMetadata = {
  VIEW_ID: 'V8_MINE',
  SYSTEM_VIEW_ID: 'V8',
  FLD_VIEW_TYPE: 'TEMPLATE',
  PRODUCT_CODE: 'P',
  SUB_PRODUCT_CODE: 'S',
  FUNCTION_CODE: 'F',
  TEMPLATE_CONFIG: 'templates&bsol;{FRAMEWORK}&bsol;names.vqtpl',
};

let events: string[];
let view: TemplateView | undefined;

/** A handler that also notes its event. */
function handle(event: string, handler: Listener = () => {}): void {
  VWEH.registerHandler('W8', event, (...given) => {
    events.push(event);
    return handler(...given);
  });
}

const shown = () => [...document.querySelectorAll('main p')].map(({ textContent }) => textContent);
/**
 * Creates the view only if the test has none yet. After that it just waits for the names, so
 * metadata passed to a later call has no effect.
 */
const show = async (names: string[], given: ViewMetadata = viewMd) => {
  view ??= new TemplateView(viewSettings(given));
  await vi.waitFor(() => expect(shown()).toEqual(names));
  return view;
};

beforeEach(() => {
  usePrecompiledTemplates();
  // Set again for each test, because the test of taps and ticks puts another template under the
  // same key.
  templates.names = compile(
    '{{#each records}}<p data-row-index="{{@index}}">{{NAME}}</p>{{/each}}',
  );
  events = [];
  view = undefined;
  // The registry outlives a view, so without this the handlers of one test would still run in the
  // next.
  for (const event of Object.values(VWEC)) VWEH.unregisterHandler('W8', event);
});
afterEach(() => view?.destroy());

it('asks for the records and draws them as text', async () => {
  // The first list answers the first load, the second one the refresh.
  await answerRecords([{ NAME: '<b>A</b>' }, { NAME: 'B' }], [{ NAME: 'C' }]);
  let orderNo: string | undefined = '7';
  handle(VWEC.EXTRA_PARAMS_HDLR, (request) => {
    if (orderNo) request.orderNo = orderNo;
  });
  for (const event of [
    VWEC.AFTER_DATA_LOAD,
    VWEC.BEFORE_TEMPLATE_LOAD,
    VWEC.AFTER_TEMPLATE_LOAD,
    VWEC.WIDGET_RENDERED,
  ]) {
    handle(event);
  }
  // The template escapes values, so the tags are part of the visible text. Inserted as markup, the
  // first name would read just A.
  await show(['<b>A</b>', 'B']);
  const drawing = ['afterDataLoad', 'beforeload', 'aftertemplateload'];
  expect(events).toEqual(['extraParamsHandler', ...drawing, 'widgetrendered']);

  orderNo = undefined;
  events = [];
  view?.refresh();
  await show(['C']);
  // A refresh repeats the first four events, but the widget is reported as rendered only once.
  expect(events).toEqual(['extraParamsHandler', ...drawing]);
  const [first, second, ...more] = await requestsSent();
  expect(more).toEqual([]);
  expect(first).toMatchObject({
    __LISTVIEW_REQUEST: 'Y',
    INPUT_ACTION: 'INIT_DATA_ACTION',
    PAGE_CODE_TYPE: 'VDF_CODE',
    PRODUCT_NAME: 'P',
    INPUT_PRODUCT: 'P',
    INPUT_SUB_PRODUCT: 'S',
    INPUT_FUNCTION_CODE: 'F',
    WIDGET_ID: 'W8',
    VIEW_ID: 'V8',
    orderNo: '7',
    start: '0',
  });
  expect(second).toMatchObject({ WIDGET_ID: 'W8', start: '0' });
  // Each load asks the handler for its parameters again, so the number from the first request must
  // not linger in the second.
  expect(second).not.toHaveProperty('orderNo');
});

it('takes the template, its folder and the records as the handler leaves them', async () => {
  await answerRecords([{ NAME: 'A' }, { NAME: 'B' }]);
  templates['other/names'] = compile('{{#each records}}<p>other {{NAME}}</p>{{/each}}');
  const given: unknown[] = [];
  // The handler changes the configuration in place, after noting the original values. With the
  // records A and B, slice(1) leaves only B, which the other template then draws.
  handle(VWEC.BEFORE_TEMPLATE_LOAD, ({ config }) => {
    given.push(config.basePath, config.file);
    config.file = 'other/names.vqtpl';
    config.resp.records = config.resp.ALL_RECORDS.slice(1);
  });
  await show(['other B']);
  expect(given).toEqual(['templates/jqtbs/', 'names.vqtpl']);
});

it('shows what business code has at hand, without a request', async () => {
  await answerRecords([]);
  const value = { ALL_RECORDS: [{ NAME: 'C' }] };
  // The answer carries its own records and cancels the load. The prepared empty list would show up
  // here if a request were sent after all.
  handle(VWEC.BEFORE_DATA_LOAD, (_id, _request, _state, answer) =>
    answer({ response: { value, cancelLoad: true } }),
  );
  await show(['C']);
  expect(await requestsSent()).toEqual([]);
});

it('draws an empty list, and keeps the screen when a load fails', async () => {
  await answerRecords([]);
  const [after, failed] = [vi.fn(), vi.fn()];
  handle(VWEC.AFTER_TEMPLATE_LOAD, after);
  // The setting can hold escaped markup instead of a path. It is then the template itself, and no
  // records give "0 orders".
  const markup = '&lt;p&gt;{{records.length}} orders&lt;&bsol;p&gt;';
  await show(['0 orders'], { ...viewMd, TEMPLATE_CONFIG: markup });
  expect(after).toHaveBeenCalledWith({
    elem: document.querySelector('main'),
    isLastRecord: true,
    recordIndex: 0,
  });

  // Requests fail only from here on, so the refresh has a drawn screen to preserve.
  await commands.answerRequests('/records', { status: 500 });
  view?.store.on('loadfailed', failed);
  view?.refresh();
  // Wait for the failure first: the old text is on the screen anyway, so the next check would pass
  // before the answer came.
  await vi.waitFor(() => expect(failed).toHaveBeenCalled());
  expect(shown()).toEqual(['0 orders']);
  expect(after).toHaveBeenCalledTimes(1);
});

it('taps and ticks name the record on the screen', async () => {
  // The link lies inside a row that also reacts to taps, so one tap concerns both. The question
  // mark keeps the label's text distinct from the name in the link.
  templates.names =
    compile(`{{#each records}}<p data-single-click="true" data-row-index="{{@index}}">
    <a data-single-click="true" data-column-id="NAME">{{NAME}}</a>
    <label data-input-change="true" data-column-id="PAID"><input type="checkbox">{{NAME}}?</label>
  </p>{{/each}}`);
  await answerRecords([{ NAME: 'A' }, { NAME: 'B' }]);
  const [cell, row, data] = [vi.fn(), vi.fn(), vi.fn()];
  handle(VWEC.CELL_CLICK, cell);
  handle(VWEC.ROW_CLICK, row);
  handle(VWEC.CELL_DATA_CHANGE, data);
  view = new TemplateView(viewSettings(viewMd));
  await page.getByText('B', { exact: true }).click();
  const record = expect.objectContaining({ NAME: 'B' });
  // The row index arrives as the text of the attribute: "1" is the second record, B.
  await vi.waitFor(() => expect(row).toHaveBeenCalledWith('1', record));
  expect(cell.mock.calls).toEqual([['NAME', 'B', record]]);

  const box = page.getByLabelText('B?');
  await page.getByText('B?').click();
  await vi.waitFor(() => expect(row).toHaveBeenCalledTimes(2));
  const hook = box.element().parentElement as HTMLElement;
  // The tick is reported once, with the label element as the value. That element, not the
  // checkbox, also keeps the checked state.
  expect(data.mock.calls).toEqual([['PAID', hook, record]]);
  expect(hook.dataset.checked).toBe('checked');
  await box.click();
  expect(hook.dataset.checked).toBeUndefined();
});

it('leaves nothing behind when it ends', async () => {
  await answerRecords([{ NAME: 'A' }]);
  const ended = await show(['A']);
  const hasEnded = vi.fn();
  ended.on('destroy', hasEnded);
  ended.destroy();
  // The second call must do nothing, so the event below is still counted once.
  ended.destroy();
  expect(document.querySelector('main')?.innerHTML).toBe('');
  expect(hasEnded).toHaveBeenCalledTimes(1);
});

it('ignores records that arrive after its end', async () => {
  await holdRecords([{ NAME: 'A' }]);
  handle(VWEC.AFTER_DATA_LOAD);
  handle(VWEC.BEFORE_TEMPLATE_LOAD);
  const requests = watchRequests();
  view = new TemplateView(viewSettings(viewMd));
  // The view has to end while its request is under way; destroyed sooner, it might never have
  // asked.
  await untilRequested('/records');
  view.destroy();
  await commands.releaseAnswers('/records');
  // The checks below expect nothing to happen, so they prove something only once the answer has
  // arrived.
  await requests.untilAnswered();
  expect(events).toEqual([]);
  expect(shown()).toEqual([]);
});

it('does not draw a template that arrives after its end', async () => {
  await answerRecords([{ NAME: 'A' }]);
  // The replaced method draws nothing by itself. The test takes the callback from its arguments
  // and calls it by hand after the view has ended.
  const getTemplate = vi.spyOn(PrecompiledTemplate.prototype, 'getTemplate').mockReturnValue();
  onTestFinished(() => getTemplate.mockRestore());
  handle(VWEC.AFTER_TEMPLATE_LOAD);
  view = new TemplateView(viewSettings(viewMd));
  const [arrive] = await vi.waitUntil(() => getTemplate.mock.lastCall);
  view.destroy();
  arrive?.('<p>A</p>');
  expect(events).toEqual([]);
  expect(shown()).toEqual([]);
});
