/*
 * Opens the org chart view in a browser, with answers prepared for the address '/controller', and
 * checks the page, the events of the widget and the requests sent. Before each test the workspace
 * and a default answer of three nodes are set; a test with other data replaces that answer before
 * it opens or reloads a chart. `open` puts a widget with one view on the page and returns helpers
 * that read the page at the time of the call. The records come after `open` has returned, so tests
 * wait with `drawn` before they look at nodes. The last test draws records straight into charts,
 * without a view or a request.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { defaultWorkspace } from '#core/needs';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { Panel } from '../../toolkit/panel/panel';
import { requests } from '../../toolkit/requests/request';
import { hearAlone } from '../../toolkit/requests/requestFixture';
import type { ViewSettings } from '../view';
import type { NodeRecord } from './nodes/orgNode';
import { wrapper } from './orgChart';
import { OrgView } from './orgView';

/**
 * One structure: a head with two nodes below it. The name of the last holds an entity and a pair
 * of tags. On the page the entity must become the plain sign, while the tags must stay visible as
 * characters.
 */
const head: NodeRecord[] = [
  {
    text: { NAME: 'Head' },
    children: [
      { text: { NAME: 'North' }, visibility: 1 },
      { text: { NAME: 'South &amp; <b>1</b>' } },
    ],
  },
];

/**
 * Nests the records as the list reader of the view expects them. What is in `rest` stands beside
 * the body, such as `held`, which keeps the answer back until `releaseAnswers` is called.
 */
const reply = (records: NodeRecord[] | '', rest: object = {}) => ({
  body: JSON.stringify({ response: { value: { ALL_RECORDS: records } } }),
  ...rest,
});

hearAlone();

// The view sends its first request while it is being set up, so the address and the answer must
// both be ready before a test calls `open`.
beforeEach(async () => {
  vq.workspace = { metadata: { ...defaultWorkspace, getController: () => '/controller' } };
  await commands.answerRequests('/controller', reply(head));
});

/** Opens the chart of a widget. */
function open(FLD_FILTER_ENABLE_IND: 'Y' | 'N' = 'Y') {
  // With 'Y' the view gets its search panel. With 'N' no column can be searched, the panel is
  // missing, and the chart is higher.
  const column = { FLD_COLUMN_ID: 'NAME', FLD_VISIBLE_IND: 'Y' as const, FLD_FILTER_ENABLE_IND };
  // The two ids differ because the view uses both: the first load asks with S1, a reload with V1.
  const VIEW_MD = { VIEW_ID: 'V1', SYSTEM_VIEW_ID: 'S1', FLD_COLUMN_LIST: [column] };
  const mvConf = new Panel({ itemId: 'W1', header: false, layout: 'fit', height: 400, width: 600 });
  const viewConf = { VIEW_MD };
  // The field added here has to turn up in the body of the request, which the test of the newest
  // answer checks.
  const alterReqParams = (fields: object) => ({ ...fields, FILTER1_FIELD: 'CITY' });
  const mvh = { vmd: viewConf, alterReqParams };
  const settings = { widgetId: 'W1', viewConf, mvConf, mvh };
  const view = new OrgView(settings as unknown as ViewSettings);
  mvConf.add(view);
  mvConf.render(document.body);
  // The test of two charts also destroys its widgets itself, so a second `destroy` must do no
  // harm.
  onTestFinished(() => mvConf.destroy());
  const { element } = view;
  const boxes = () => [...element.querySelectorAll<HTMLElement>('.node')];
  // Compares the whole text of a node. Without a match the result is undefined in spite of the
  // cast.
  const box = (name: string) => boxes().find((one) => one.textContent === name) as HTMLElement;
  const press = (name: string) =>
    [...element.querySelectorAll('button')].find((one) => one.textContent === name)?.click();
  // Only the typing takes time. The search itself runs within the click on Go, so a test can read
  // the count and the marks right afterwards.
  async function search(text: string) {
    await userEvent.fill(element.querySelector('input') as HTMLElement, text);
    press('Go');
  }
  // A hidden label is treated as missing, so undefined means that there are no matches to step
  // through.
  const count = () =>
    element.querySelector('[data-item-id="LABEL_ORG_COUNT_MSG"]:not(.x-hidden)')?.textContent;
  const drawn = (nodes = 3) => expect.poll(() => boxes().length).toBe(nodes);
  return { mvConf, view, boxes, box, press, search, count, drawn };
}

// Nine nodes of 160 pixels need at least 1440, and the widget is 600 wide. The head can be in the
// middle only if the chart has been scrolled to it.
test('a wide chart opens with its head in sight', async () => {
  const children = Array.from({ length: 9 }, (_, index) => ({ text: { NAME: `Part ${index}` } }));
  await commands.answerRequests('/controller', reply([{ text: { NAME: 'Head' }, children }]));
  const { view, box, drawn } = open();
  await drawn(10);
  const middle = ({ left, width }: DOMRect) => Math.round(left + width / 2);
  expect(middle(box('Head').getBoundingClientRect())).toBe(
    middle(view.element.getBoundingClientRect()),
  );
});

test('a chart shows the columns of its records as text, and tells of clicks and keys', async () => {
  const { mvConf, view, box, boxes, drawn } = open();
  expect(view.isOrgAvailable()).toBe(false);
  await drawn();
  expect(view.isOrgAvailable()).toBe(true);
  expect(boxes().map(({ textContent }) => textContent)).toEqual([
    ...['Head', 'North', 'South & <b>1</b>'],
  ]);
  const heard = vi.fn();
  // The view passes what happens on its nodes to the widget around it, so the listeners belong on
  // `mvConf` and not on the chart.
  for (const event of ['nodeClick', 'flowClick', 'nodecontextclick']) {
    mvConf.on(event, (data: unknown) => heard(event, data));
  }
  const north = box('North');
  // A double click must count once: of the two expected `nodeClick` calls the first comes from
  // here, the second from the Enter key.
  await userEvent.dblClick(north);
  north.focus();
  await userEvent.keyboard('{Enter}');
  await userEvent.click(north, { button: 'right' });
  document.getElementById(`arrow${north.id}`)?.click();
  const data = { NAME: 'North' };
  expect(heard.mock.calls).toEqual([
    ['nodeClick', data],
    ['nodeClick', data],
    ['nodecontextclick', data],
    ['flowClick', data],
  ]);
});

test('a search leads through the matches, also to one that is folded away', async () => {
  const { view, box, search, press, count, drawn } = open();
  await drawn();
  // 'th' is in North and South but not in Head, which makes two matches, and the first one gets
  // the focus.
  await search('th');
  expect(count()).toBe('1 of 2');
  expect(box('North').className).toBe('node focusednode');
  press('>');
  // A match that has lost the focus keeps a mark of another class, so the user still sees all
  // matches.
  expect([count(), box('North').className]).toEqual(['2 of 2', 'node orgnodehighted']);
  // The second click of the pair must not open again what the first has folded.
  await userEvent.dblClick(view.element.querySelector('[aria-expanded]') as Element);
  expect(box('North').offsetWidth).toBe(0);
  // The way on from the last match leads back to the first. North lies in the folded part, so
  // stepping to it must also unfold it.
  press('>');
  expect(count()).toBe('1 of 2');
  expect(box('North').offsetWidth).toBe(160);

  // A single bracket would be an invalid regular expression. It must be searched as plain text,
  // find nothing and take the earlier marks away.
  await search('(');
  expect(count()).toBeUndefined();
  expect(box('North').className).toBe('node');
  // The search compares with the text as the user sees it, so the decoded sign matches although
  // the record holds an entity.
  await search('h &');
  expect([count(), box('South & <b>1</b>').className]).toEqual(['1 of 1', 'node focusednode']);
  await search('Head');
  expect([box('Head').className, box('North').className]).toEqual(['node focusednode', 'node']);

  // Without a text the search shows the dialog and reports no match, which also clears the mark on
  // Head.
  await search('');
  const dialog = document.querySelector('dialog');
  expect(dialog?.textContent).toContain('Select Any Value');
  dialog?.querySelector('button')?.click();
  expect([count(), box('Head').className]).toEqual([undefined, 'node']);
});

test('a node that was folded stays so when one above it opens', async () => {
  await commands.answerRequests('/controller', reply([{ text: { NAME: 'A' }, children: head }]));
  const { box, drawn } = open();
  await drawn(4);
  const toggle = (name: string) => document.getElementById(`toggle${box(name).id}`)?.click();
  const shown = () => ['A', 'Head', 'North'].map((name) => box(name).offsetWidth > 0);
  const shadow = (name: string) => document.getElementById(`shadow_i${box(name).id}`)?.offsetWidth;
  // Head is folded first and A after it, so North is hidden for two reasons. Opening A takes away
  // one of them: Head and its shadow return, and North stays hidden.
  toggle('Head');
  toggle('A');
  expect([shown(), shadow('Head')]).toEqual([[true, false, false], 0]);
  toggle('A');
  expect([shown(), shadow('Head')]).toEqual([[true, true, false], 160]);
});

test('only the newest answer counts, and one without records empties the chart', async () => {
  VRB.addBundle(VRB.getFWBundleKey(), { NO_DATA_MSG: 'Nobody yet' });
  const { view, boxes, drawn } = open('N');
  await drawn();
  // Without a search panel the chart leaves 5 of the 400 pixels free.
  expect(view.chart.height).toBe(395);
  // The first reload gets the answer that is held back, the second gets the one without records at
  // once.
  await commands.answerRequests('/controller', reply(head, { held: true }), reply(''));
  // Counts the requests that have ended, in whatever way, because the overtaken one may end as an
  // exception.
  const ended = vi.fn();
  for (const event of ['requestcomplete', 'requestexception']) {
    requests.on(event, ended);
    onTestFinished(() => requests.off(event, ended));
  }
  view.reloadOrgData();
  // A request that is given up at once may never go out, and would leave its answer to the next one.
  await expect
    .poll(async () => (await commands.requestsSeen('/controller')).length, { interval: 20 })
    .toBe(1);
  view.reloadOrgData();
  await expect.poll(() => view.chart.element.textContent).toBe('Nobody yet');
  await commands.releaseAnswers('/controller');
  // Both requests must be over before the next check. Otherwise it could pass simply because the
  // old answer had not yet had time to draw its nodes.
  await expect.poll(() => ended.mock.calls.length).toBe(2);
  expect([boxes().length, view.isOrgAvailable()]).toEqual([0, false]);
  const [request] = await commands.requestsSeen('/controller');
  expect(request?.body).toContain('&WIDGET_ID=W1&VIEW_ID=V1&');
  expect(request?.body).toContain('&FILTER1_FIELD=CITY');
});

test('a search ends with the chart in which it has found its matches', async () => {
  const { view, search, count, drawn } = open();
  await drawn();
  await commands.answerRequests('/controller', reply(head, { held: true }));
  // The reload clears the search at once, but the old chart stays until the answer comes. The user
  // can therefore search in it meanwhile, and those matches must go when the new records are
  // drawn.
  view.reloadOrgData();
  await search('th');
  expect(count()).toBe('1 of 2');
  await commands.releaseAnswers('/controller');
  await expect.poll(count).toBeUndefined();
});

test('after an answer that is no data the chart stays, with a message', async () => {
  const { view, boxes, drawn } = open();
  await drawn();
  // This body cannot be read as a list, so the view must stop before it touches the chart, and the
  // three nodes remain.
  await commands.answerRequests('/controller', { body: 'Sorry' });
  view.reloadOrgData();
  const dialogs = () => [...document.querySelectorAll('dialog')];
  await expect.poll(() => dialogs().length).toBe(1);
  dialogs()[0]?.querySelector('button')?.click();
  expect([dialogs().length, boxes().length, view.isOrgAvailable()]).toEqual([0, 3, true]);
});

test('business code draws the nodes, and its markup is cleaned', async () => {
  const { mvConf, view, drawn } = open();
  // Returns markup for North alone. For the others it returns undefined, and the view draws them
  // from their columns.
  mvConf.on('orgtemplateinitializer', ({ NAME }: { NAME: string }, visibility: number) =>
    NAME === 'North' ? `<i onclick="alert()">${NAME} ${visibility}</i>` : undefined,
  );
  await drawn();
  await expect.poll(() => view.element.querySelector('i')?.outerHTML).toBe('<i>North 1</i>');
});

test('the legend of a chart has the colours in its data, and the marks of its nodes', async () => {
  const { view, drawn } = open();
  await drawn();
  expect(view.chart.getLegend()).toEqual([]);
  // A value counts as a colour only as a whole, so 'GREEN Ltd' adds none. The expected legend
  // starts with ORANGE though BLUE comes first in the records, so its order is not theirs.
  const records = [
    { text: { NAME: 'A', COLOUR: 'BLUE' }, uniqueness: 'false' },
    { text: { NAME: 'GREEN Ltd', COLOUR: 'ORANGE' }, suspended: true },
  ];
  await commands.answerRequests('/controller', reply(records));
  view.reloadOrgData();
  await drawn(2);
  expect(view.chart.getLegend()).toEqual(['ORANGE', 'BLUE', 'LEG_REPEATED', 'LEG_SUSPEND']);
});

test('two charts have elements of their own, and leave nothing behind', async () => {
  const [one, other] = [open(), open()];
  await one.drawn();
  await other.drawn();
  expect(one.view.getChartcmpId()).not.toBe(other.view.getChartcmpId());
  await one.search('North');
  expect(other.box('North').className).toBe('node');
  one.mvConf.destroy();
  other.mvConf.destroy();
  expect(document.querySelector('.vq-org-chart')).toBeNull();
});

test('code can redraw a chart with other lengths and colours, and its listeners stay', async () => {
  const { view, box, drawn } = open();
  await drawn();
  const chart = view.chart.getInnercmp();
  const onClick = vi.fn();
  chart?.nodeEventHandler('onClick', onClick);
  // The width of 80 does not exceed its lower limit and is passed over, so nodes stay 160 wide.
  // The gap of 11 is taken, which puts South 160 + 11 = 171 to the right of North.
  chart?.configureChart({ nodeWidth: 80, interNode: 11, nodeBackgroundColor: 'rgb(1, 2, 3)' });
  expect(box('North').offsetWidth).toBe(160);
  expect(box('South & <b>1</b>').offsetLeft - box('North').offsetLeft).toBe(171);
  expect(getComputedStyle(box('North')).backgroundColor).toBe('rgb(1, 2, 3)');
  // The colour belongs to a style rule that all charts on the page share, so it has to be put back
  // for the tests that follow.
  chart?.configureChart({ nodeBackgroundColor: 'var(--surface)' });
  box('North').click();
  // The listener was added before the redraw. It must neither be lost nor be called twice.
  expect(onClick).toHaveBeenCalledExactlyOnceWith({ NAME: 'North' });
});

test('a script draws records with charts of its own', () => {
  const [one, other] = [wrapper(), wrapper()];
  for (const chart of [one, other]) {
    chart.intialize();
    const panel = chart.getComponent();
    panel.render(document.body);
    onTestFinished(() => panel.destroy());
  }
  one.drawChart(head);
  const textOf = (chart: typeof one) => chart.getComponent().element.textContent;
  expect([textOf(one).includes('Node'), textOf(other)]).toEqual([true, '']);
  // The inner chart comes into being with the first drawing, so a chart that has drawn nothing
  // returns undefined.
  expect([one.getInnercmp()?.locate('').length, other.getInnercmp()]).toEqual([3, undefined]);
});
