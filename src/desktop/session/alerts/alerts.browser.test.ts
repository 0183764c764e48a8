/*
 * Runs the alert listener in a browser against prepared server answers. A container with one
 * button takes the place of the workspace, and its text shows whether a count has arrived. Alert
 * requests run in the background, so most checks first wait until the shared flag in piggyback is
 * down. That no request, window or mask is left over is checked once, in the teardown.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { ajax } from '#core/server/ajax';
import { VRB } from '#core/texts/resourceBundle';
import { ns } from '#core/values/namespace';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { replace } from '#test/replace';
import { MessageWindowMgr } from '../../controls/notices/messageWindowGroup';
import { Component } from '../../toolkit/base/component';
import { Container } from '../../toolkit/base/container';
import { pageWindows } from '../../toolkit/windows/windowGroup';
import { widgetFactory } from '../../widgets/building/widgetFactory';
import '../../windows/dialog';
import '../session';
import { alertListener } from './alertListener';
import { piggyback } from './piggyback';

let bar: Container;
const toolText = () => bar.element.textContent;
const isRunning = () => piggyback.isPiggyBackInprocess;
/**
 * Passes at once if the flag is down, so the call before it must have raised the flag
 * synchronously.
 */
const ended = () => vi.waitFor(() => expect(isRunning()).toBe(false));
const actions = async () =>
  (await commands.requestsSeen('/controller')).map(({ body }) => {
    const sent = new URLSearchParams(body);
    return [sent.get('INPUT_ACTION'), sent.get('__PIGGYBACKREQUEST')];
  });
const records = (value: unknown) => JSON.stringify({ response: { value: { ALL_RECORDS: value } } });
const countAction = ['GET_UNREAD_ALERT_COUNT', 'Y'];

beforeEach(() => {
  // Both texts begin with a space because the number goes right before them, and the singular
  // holds an entity to prove that the text is decoded.
  VRB.addBundle('varnel-default', {
    LBL_NUM_ALERT: ' message &amp; more',
    LBL_NUM_ALERTS: ' messages',
  });
  workspaceMetadata.setControllerUrl('/controller');
  systemPreferences.setAlertViaPiggyBack('Y');
  bar = new Container({ items: [{ xtype: 'button', itemId: 'MESSAGES', text: 'Messages' }] });
  bar.render(document.body);
  // Without a current workspace the end of a request asks for no alerts, so the bar is handed out
  // as one.
  vi.spyOn(workspaceMetadata, 'getCurrentWorkspace').mockReturnValue(bar as never);
});

afterEach(() => {
  expect([isRunning(), pageWindows.windows]).toEqual([false, []]);
  expect(document.querySelector('.vq-mask')).toBeNull();
  bar.destroy();
  vi.restoreAllMocks();
});

// The 1 takes the singular and the 0 the plural. An empty list, a missing number and a page in
// place of JSON leave the button's own text.
test.each([
  ['{"value":[{"NUM_ALERTS":"1"}]}', '1 message & more'],
  ['{"value":[{"NUM_ALERTS":"0"}]}', '0 messages'],
  ['{"value":[]}', 'Messages'],
  ['{"value":[{}]}', 'Messages'],
  ['<html>Sign on</html>', 'Messages'],
])('after the answer %s the tool reads "%s"', async (body, text) => {
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  await commands.answerRequests('/controller', { body });
  alertListener.processHighUnPoppedupAlerts();
  await ended();
  expect(toolText()).toBe(text);
});

// Has no expectation about the page itself: the teardown finds out whether a window or a mask has
// appeared.
test('a failed count disturbs nobody', async () => {
  await commands.answerRequests('/controller', { status: 500 });
  alertListener.processHighUnPoppedupAlerts();
  await ended();
});

test('the count rides on the requests of the user, one at a time', async () => {
  await commands.answerRequests('/orders', { body: '{}' });
  // The held answer keeps the first count under way while further requests come in.
  await commands.answerRequests('/controller', {
    body: '{"value":[{"NUM_ALERTS":2}]}',
    held: true,
  });
  const send = (params: object) =>
    new Promise((complete) => ajax({ url: '/orders', params: { ...params }, complete }));
  // Two reasons not to ask for a count follow: first there is no workspace, then the request
  // itself carries the mark of the app.
  const screen = vi.spyOn(workspaceMetadata, 'getCurrentWorkspace').mockReturnValue(null);
  await send({});
  screen.mockReturnValue(bar as never);
  await send({ __PIGGYBACKREQUEST: 'Y' });
  expect(await actions()).toEqual([]);
  await send({});
  // The count that the request above has started is still unanswered, so neither this one nor the
  // check below may add a second.
  await send({});
  alertListener.checkForHighUnPoppedupAlerts();
  await vi.waitFor(async () => expect(await actions()).toEqual([countAction]));
  await commands.releaseAnswers('/controller');
  await ended();
  expect(toolText()).toBe('2 messages');
});

test('a workspace that is ready asks for the count and fetches pictures, whatever their list is', async () => {
  await commands.answerRequests('/warning.png', { body: '' });
  await commands.answerRequests('/controller', { body: '{"value":[{"NUM_ALERTS":2}]}' });
  // The first list isn't JSON, which must end in one logged error and not hold up the count.
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  systemPreferences.setPreloadResources('warning.png');
  widgetFactory.raiseEvent('workspaceready');
  await ended();
  expect([error.mock.calls.length, toolText()]).toEqual([1, '2 messages']);
  // With the preference off, a readable list still loads its picture, and the count from before
  // remains the only one.
  systemPreferences.setAlertViaPiggyBack('N');
  systemPreferences.setPreloadResources('{"PRELOAD_KEY":["/warning.png"]}');
  widgetFactory.raiseEvent('workspaceready');
  await vi.waitFor(async () => expect(await commands.requestsSeen('/warning.png')).toHaveLength(1));
  expect(await actions()).toEqual([countAction]);
});

test.each([
  ['INF_REPORT', 1],
  ['DESK_WS', 0],
])(
  'in the workspace %s a request in the background loads %i lists of reports',
  async (id, times) => {
    await commands.answerRequests('/controller', { body: '{"value":[{"NUM_ALERTS":2}]}' });
    const refreshGeneratedReportWidget = vi.fn();
    vi.spyOn(workspaceMetadata, 'getCurrentWorkspaceId').mockReturnValue(id);
    Object.assign(vq.apps ?? {}, {
      generatedReportsPiggybackListner: { refreshGeneratedReportWidget },
    });
    piggyback.piggybackCallback();
    expect(refreshGeneratedReportWidget).toHaveBeenCalledTimes(times);
    // Waiting for the text first matters for DESK_WS, where the check below would pass with 0
    // calls before the answer is in. In INF_REPORT the calls go from 1 to 2.
    await vi.waitFor(() => expect(toolText()).toBe('2 messages'));
    // The answer with the count also updates the list.
    await vi.waitFor(() => expect(refreshGeneratedReportWidget).toHaveBeenCalledTimes(2 * times));
  },
);

test('urgent alerts pop up as texts', async () => {
  await commands.answerRequests('/controller', {
    body: records([{ ALERT_TEXT: '<b>Late</b> &amp; dear' }]),
  });
  alertListener.checkForHighUnPoppedupAlerts();
  await ended();
  const [notice] = MessageWindowMgr.windows;
  expect(notice?.body.textContent).toBe('<b>Late</b> & dear');
  notice?.destroy();
});

test('without urgent alerts the list of alerts loads anew when there are others', async () => {
  const names = ns('vq.listview.apps.alertsummarylistview.constants') as { ID: string };
  replace(names, 'ID', 'OWN_SUMMARY_APP');
  const summary = new Component({ id: 'OWN_SUMMARY_APP__GRID' });
  const load = vi.fn(({ callback }) => {
    callback();
    return true;
  });
  const store = { baseParams: {} as object, load };
  const list = new Component({ id: 'ALERT_LIST_APP__GRID', store } as object);
  const check = async (isNew: unknown) => {
    await commands.answerRequests('/controller', {
      body: records({ IS_NEW_ALERTS_PRESENT: isNew }),
    });
    // An empty set of urgent alerts makes the listener ask whether there are new ones, which the
    // prepared answer tells.
    alertListener.checkForHighUnPoppedupAlertsSuceess({ responseText: records([]), status: 200 });
    await ended();
  };
  // The boolean doesn't count as a yes, but the text 'true' below does.
  await check(true);
  expect(load).not.toHaveBeenCalled();
  await check('true');
  expect(load.mock.calls[0]?.[0].params).toEqual({ start: 0, limit: 25 });
  alertListener.refreshAlertWidget('HIGH');
  expect(store.baseParams).toMatchObject({ SEVERITY_SELECTED: 'HIGH', IS_FILTER_FORM: false });
  alertListener.refreshAlertWidget();
  expect(store.baseParams).toHaveProperty('SEVERITY_SELECTED', 'HIGH');
  list.destroy();
  summary.destroy();
  // With both components gone, the call must simply not throw.
  alertListener.refreshAlertWidget();
});
