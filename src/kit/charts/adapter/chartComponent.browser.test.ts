/*
 * Draws charts in a real browser and checks what the user and the engine notice of them: texts and
 * marks, raised events, called handlers and published messages. Most tests draw with `show`, then
 * act on the marks by touch or mouse and compare what was raised. Handlers must be registered
 * before `show` where the event belongs to the drawing itself. Registered handlers, stored icons
 * and changed defaults would reach later tests, so whoever sets them takes them back with
 * `onTestFinished`.
 */
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { MessageBus } from '#core/bus/messageBus';
import { LOGGER } from '#core/log/logger';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { htmlEncode } from '#core/values/texts';
import { type Point, touch } from '../../document/gestures/touchFixture';
import { launchState } from '../../layouts/launchState';
import { cachedComponent } from '../chartCache';
import type { ChartConfig } from '../chartConfig';
import { chartDefaults } from '../chartDefaults';
import { type Chart, findChart } from '../chartRenderer';
import { chartConfig, cities } from '../fixtures';
import { containerOfWidth, draw, marksIn, show, textsIn } from './fixtures';

// The library listens to touches only where it finds this member when it loads, as on a phone.
vi.hoisted(() => Object.assign(window, { ontouchstart: null }));

afterEach(() => void vi.restoreAllMocks());

const chartId = 'VC1_C1_CHART';
const drawnChart = () => findChart(chartId) as Chart;
const manyCities = Array.from({ length: 20 }, (_, index) => ({ CITY: `C${index}`, AMT: 5 }));

/**
 * Registers a mock for the widget C1 and removes it when the test ends, since the registry is
 * shared by all tests.
 */
function handlerOf(event: string) {
  const handler = vi.fn();
  VWEH.registerHandler('C1', event, handler);
  onTestFinished(() => VWEH.unregisterHandler('C1', event));
  return handler;
}

/**
 * Gives one list of arguments for each matching call, without the event's name:
 * `raiseEvent('drilldown', 'AMT', 7, record)` becomes `['AMT', 7, record]`. The extra brackets
 * keep `flatMap` from merging the calls.
 */
const raised = ({ viewConf }: ChartConfig, event: string) =>
  vi
    .mocked(viewConf.raiseEvent)
    .mock.calls.flatMap(([name, ...given]) => (name === event ? [given] : []));

function middleOf(element?: Element): Point {
  const { x, y, width, height } = (element as Element).getBoundingClientRect();
  return [x + width / 2, y + height / 2];
}

/** Resolves once the page has received the tap's click. */
async function tap(point: Point): Promise<void> {
  // The listener is in place before the touch begins, so the click cannot be missed.
  const clicked = new Promise((done) => document.addEventListener('click', done, { once: true }));
  await touch('touchStart', point);
  await touch('touchEnd');
  await clicked;
}

/**
 * Moves in four steps, as a finger would, with the distance counted from the start: 200 px to the
 * left from x = 300 passes 250, 200 and 150 and ends at 100.
 */
async function swipe([x, y]: Point, [right, down]: Point): Promise<void> {
  await touch('touchStart', [x, y]);
  for (const step of [0.25, 0.5, 0.75, 1])
    await touch('touchMove', [x + right * step, y + down * step]);
  await touch('touchEnd');
}

it('announces the first drawing once, and each drawing to its handler and to a waiting launch', () => {
  const rendered = handlerOf('chartRendered');
  const published = vi.spyOn(MessageBus, 'publish');
  const { el, config } = show();
  // Set after `show` has drawn once, so only the second drawing is announced to the launch.
  launchState.widgetId = 'C1';
  onTestFinished(() => void Object.assign(launchState, { widgetId: '' }));
  const renderer = draw(config);

  expect(raised(config, 'widgetrendered')).toEqual([[{ elem: el }]]);
  // The handler hears of both drawings, while 'widgetrendered' above was raised for the first
  // alone.
  expect(rendered).toHaveBeenCalledTimes(2);
  expect(rendered.mock.lastCall?.[0]).toMatchObject({ id: chartId, type: 'COLUMN2D', config });
  expect(published.mock.calls).toEqual([['WIDGET_RENDERED', { renderer, elem: el }]]);
  expect(cachedComponent(chartId)).toBe(renderer);
});

it('draws the view data once, and then the last load again', () => {
  const { el, config } = show();
  const viewData = { ALL_RECORDS: [{ CITY: 'Kochi', AMT: 1 }] };
  // The component clears `viewData` before it draws, which is why the next `draw` falls back to
  // the records in `chartData`.
  draw(Object.assign(config, { viewData }));
  expect(textsIn(el)).toContain('Kochi');
  expect(config.drawnData).toBe(viewData);

  draw(config);
  expect(textsIn(el)).toContain('Pune');
  expect(textsIn(el)).not.toContain('Kochi');
});

it('logs that it has no data', () => {
  const logged = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  const el = containerOfWidth(300);
  draw({ ...chartConfig({ el }), chartData: undefined });
  expect([logged.mock.calls, el.children.length]).toEqual([[['Error retrieving View data']], 0]);
});

it('replaces and disposes only its own element, also below a series strip', () => {
  const { el, config, component } = show();
  // The paragraph and the strip's container stand beside the first chart. They must outlive both
  // the redrawing and the disposal, so the element may not simply be emptied.
  el.insertAdjacentHTML('beforeend', '<p></p><div id="1_container"></div>');
  draw(Object.assign(config, { newContainer: { id: '1_container' } }));
  const parents = [...el.querySelectorAll('.vq-chart')].map((chart) => chart.parentElement?.id);
  expect(parents).toEqual(['1_container']);

  component.disposeChart();
  expect(el.innerHTML).toBe('<p></p><div id="1_container"></div>');
  expect(component.getChartRef()).toBeUndefined();
});

it.each([
  ['PIE2D', 'PIE2D'],
  ['icon-7', 'MSLINE'],
])('with the stored icon %s draws the type %s', (stored, type) => {
  localStorage.setItem('selectedChartIcon', stored);
  onTestFinished(() => localStorage.removeItem('selectedChartIcon'));
  const { el } = show({ type: 'MSLINE' });
  expect(drawnChart().getType()).toBe(type);
  expect(textsIn(el)).toContain('Agra');
});

it('shows markup as text, in labels, annotations and tips', async () => {
  // The server's JSON comes HTML-encoded. Decoding it brings back real angle brackets, which must
  // then be drawn as characters.
  const JSON_STRING = htmlEncode(JSON.stringify([{ type: 'text', text: '<i>Peak</i>' }]));
  const additionalData = { JSON_DATA: { CONFIG_TYPE: 'ANNOTATION', JSON_STRING } };
  const { el } = show({ additionalData });
  expect(textsIn(el)).toEqual(expect.arrayContaining(['<b>Goa</b>', '<i>Peak</i>']));
  expect(drawnChart().getSvg()).toContain('&lt;b&gt;Goa&lt;/b&gt;');

  await tap(middleOf(marksIn(el)[2]));
  await expect.poll(() => el.querySelector('.vq-chart-tip')?.textContent).toBe('<b>Goa</b>3.00');
  // Any tag that was taken for markup would have left an element here.
  expect(el.querySelector('b, i')).toBeNull();
});

it('reads the character references in labels, reference lines and the values that have a colour', () => {
  const line = { VIEW_ID: 'VC1', CUSTOM_LABEL_POSITION: 3, REFLINE_VALUE: 'R&amp;D' };
  // The key has a plain ampersand, but the record's label has a reference. The colour is found
  // only if the label is decoded before the two are compared.
  const JSON_STRING = htmlEncode('{"Tea & rice":{"color":"ff0000"}}');
  const { el } = show({
    records: [{ CITY: 'Tea &amp; rice', AMT: 5 }],
    additionalData: { CHART_ADDITIONAL_PROPERTIES: [line, { JSON_STRING }] },
  });
  expect(textsIn(el)).toEqual(expect.arrayContaining(['Tea & rice', 'R&D']));
  expect(el.querySelector('path[fill="#ff0000"]')).not.toBeNull();
});

// Both texts break off or lack quotes, so parsing them throws. The three columns must still be
// drawn.
it.each([
  { JSON_DATA: { CONFIG_TYPE: 'ANNOTATION', JSON_STRING: '[{' } },
  { CHART_ADDITIONAL_PROPERTIES: [{ JSON_STRING: '{Pune' }] },
])('logs a text that is no JSON once, and draws without it: %o', (additionalData) => {
  const logged = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  const { el } = show({ additionalData });
  expect(marksIn(el)).toHaveLength(3);
  expect(logged).toHaveBeenCalledOnce();
});

it('shows the empty text as text, and no axes', () => {
  const chartProperties = { dataEmptyMessage: '<b>No Orders</b>' };
  const { el } = show({ records: [], additionalData: { chartProperties } });
  expect([el.textContent, el.querySelector('svg')]).toEqual(['<b>No Orders</b>', null]);
});

// The columns are the chart type, the mark to tap, how many pixels below its middle the tap lands,
// and the arguments expected. A tap 15 px below a point of a line still has to count.
it.each([
  ['COLUMN2D', 1, 0, ['AMT', 7, cities[1]]],
  ['BAR2D', 2, 0, ['AMT', 3, cities[2]]],
  ['LINE', 1, 15, ['AMT', 7, cities[1]]],
  ['PYRAMID', 0, 20, ['AMT', 5, cities[0]]],
  ['PIE2D', 0, 0, ['AMT', 5, cities[0]]],
])('raises "drilldown" once for a tap on %s', async (type, index, below, expected) => {
  const { el, config } = show({ type });
  const [x, y] = middleOf(marksIn(el)[index]);
  await tap([x, y + below]);
  // Lands in the corner of the element, away from the marks, and must raise nothing.
  await tap([el.offsetLeft + 3, el.offsetTop + 3]);
  expect(raised(config, 'drilldown')).toEqual([expected]);
});

it('leaves out the second tap of a hasty user', async () => {
  const { el, config } = show();
  await userEvent.dblClick(marksIn(el)[0] as Element);
  expect(raised(config, 'drilldown')).toHaveLength(1);
});

it.each(['ANGULARGAUGE', 'HLINEARGAUGE'])('raises "drilldown" for a click on %s', async (type) => {
  // Only the scale should have the app's colour.
  const additionalData = { chartProperties: { pivotFillColor: '000000' } };
  const { el, config } = show({ type, additionalData });
  await userEvent.click(marksIn(el)[0] as Element);
  expect(raised(config, 'drilldown')).toEqual([['AMT', 5, cities[0]]]);
});

it('gives the handlers of a multi-series chart the configuration', async () => {
  const [beforeLoad, drillDown] = [handlerOf('beforeload'), handlerOf('drilldown')];
  const { el, config } = show({ type: 'MSCOLUMN2D' });
  const sender = drawnChart();
  // This handler runs during the drawing, so `sender` has to be the very chart that is found
  // afterwards.
  expect(beforeLoad.mock.calls).toEqual([[config, sender, { container: el, height: 300 }]]);

  await tap(middleOf(marksIn(el)[1]));
  const plot = { dataIndex: 1, categoryLabel: 'Agra', datasetName: 'Name of AMT', value: 7 };
  expect(drillDown.mock.calls).toEqual([[config, expect.objectContaining(plot), { sender }]]);
  // Multi-series charts call the registered handler instead of raising the event on the view.
  expect(raised(config, 'drilldown')).toEqual([]);
});

it('covers an optimised chart with its message until the user taps it', async () => {
  // The default holds for all charts of the type, so it is reset when the test ends.
  chartDefaults.setDefaults({ optimization: 'Y' }, 'COLUMN2D');
  onTestFinished(() => chartDefaults.setDefaults({ optimization: '' }, 'COLUMN2D'));
  const { el, config } = show({ records: manyCities });
  expect(drawnChart().getType()).toBe('scrollcolumn2d');
  // Resizing must not take the message away.
  drawnChart().resize(320, 300);
  expect(el.textContent).toContain('Chart is optimized');

  // The first tap only removes the message; it does not count as a drill-down on the column
  // beneath.
  await tap(middleOf(marksIn(el)[0]));
  expect(el.textContent).not.toContain('Chart is optimized');
  expect(raised(config, 'drilldown')).toEqual([]);
});

it('draws while hidden, fits after a resize, and does not keep its container wide', () => {
  const el = containerOfWidth(200);
  // A hidden element has no size of its own to measure, yet the chart must come out right once it
  // is shown.
  el.hidden = true;
  draw(chartConfig({ el }));
  el.hidden = false;
  expect(el.scrollWidth).toBe(200);
  drawnChart().resize(200, 250);
  const { width, height } = (el.querySelector('svg') as Element).getBoundingClientRect();
  expect([width, height, el.offsetHeight]).toEqual([200, 250, 250]);
});

it('clones the present type into another element, and leaves the first chart alone', () => {
  const { el } = show();
  // The type changes after drawing, so a clone made from the first configuration would still show
  // columns.
  drawnChart().setType('PIE2D');
  const renderAt = containerOfWidth(340);
  const clone = drawnChart().clone({ renderAt, height: 500 });
  clone.render();
  expect([clone.getType(), renderAt.offsetHeight]).toEqual(['PIE2D', 500]);
  expect(textsIn(renderAt)).toContain('Pune');

  // Disposing the clone empties its own element and forgets its id, and the first chart stays
  // drawn.
  clone.dispose();
  expect([renderAt.innerHTML, findChart(clone.id)]).toEqual(['', undefined]);
  expect(drawnChart().getSvg()).toContain('Pune');
  expect(el.querySelectorAll('svg')).toHaveLength(1);
});

it('moves a scroll chart sideways, and leaves a swipe upwards to the page', async () => {
  const { el, config } = show({ type: 'SCROLLCOLUMN2D', records: manyCities });
  // Makes the page taller than the window, as it could not scroll otherwise.
  containerOfWidth(10).style.height = '2000px';
  onTestFinished(() => scrollTo(0, 0));
  const [x, y] = middleOf(el);
  // Swiping 200 px to the left moves the first category out of sight, while the page stays where
  // it is.
  await swipe([x + 100, y], [-200, 0]);
  await expect.poll(() => textsIn(el)).not.toContain('C0');
  expect(scrollY).toBe(0);

  // An upward swipe that starts on the chart belongs to the page. Neither swipe may end as a tap.
  await swipe([x, y + 60], [0, -150]);
  await expect.poll(() => scrollY).toBeGreaterThan(50);
  expect(raised(config, 'drilldown')).toEqual([]);
});
