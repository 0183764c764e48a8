/*
 * Tests how the incident workspace selects an incident and keeps its list, its parts and its
 * search form in step with that selection. A selection sends a request to the simulated market,
 * and followers are told once the answer is in. Meanwhile wantedIncidentId tells what is being
 * opened, and a later selection, a new filter or another page replaces or ends it. The selection
 * is shared state that outlives a single test, so a workspace change is published before and after
 * each one.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { MessageBus } from '#core/bus/messageBus';
import { Lifetime } from '#core/components/lifetime';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { zavUserDetails } from '#device/startUp/appDetails';
import '#marketplace/incidents/forms/refreshIncidents';
import { nameIncident } from '#marketplace/incidents/phone/phoneDetails';
import { resetSides } from '#marketplace/incidents/phone/sides';
import '#marketplace/incidents/workspace/followingLists';
import { markActiveRow } from '#marketplace/incidents/workspace/list/activeRow';
import '#marketplace/incidents/workspace/list/listHandlers';
import '#marketplace/incidents/workspace/searchForm/searchForm';
import {
  followSelection,
  selectIncident,
  wantedIncidentId,
} from '#marketplace/incidents/selection/selection';
import { showIncident } from '#marketplace/incidents/workspace/showIncident';
import { systemPreferences } from '#metadata/preferences/preferences';
import '#modules/jqtbs_FORM_COMPONENTS';
import { widgets } from '#workspace/widgets/widgets';
import { watchDialogs } from '../market/dialogs';
import { type Market, openMarket } from '../market/market';
import { replace } from '../replace';
import { openForm } from '../suites/forms/stage';

const detail = 'INCIDENT_VIEW_DETAIL';
const changeWorkspace = () => MessageBus.publish('WORKSPACE_CHANGE', {});
const selected = () => vq.zav.SELECTED_INCIDENT?.INCIDENT_ID;

/** The server recognises the request by this text. */
const asksFor = (INCIDENT_ID: string) => ({
  INPUT_ACTION: detail,
  commentData: JSON.stringify({
    VIEW_TYPE: 'INCIDENT_DETAIL_VIEW',
    INCIDENT_ID,
    ACTION: 'SEARCH_RECORD',
  }),
});

/**
 * Whatever is passed as `more` is spread last, so it can add `held` or replace the answer. With
 * `held`, the resolved value is the function that releases the answer.
 */
const answerFor = (market: Market, id: string, more = {}) =>
  market.answer(asksFor(id), { json: { INCIDENT_DATA: [{ INCIDENT_ID: id }] }, ...more });

/** Records which widgets are refreshed. All of them show this view. */
function watchRefreshes(view = {}): string[] {
  const refreshed: string[] = [];
  const widgetObject = { widgetObject: view };
  // Replaces the lookup of widgets, so refreshing sends no request and leaves just the order of
  // the identifiers.
  const spy = vi
    .spyOn(widgets, 'getWidget')
    .mockImplementation((id) => ({ refresh: () => refreshed.push(id), widgetObject }) as never);
  onTestFinished(() => spy.mockRestore());
  return refreshed;
}

beforeEach(changeWorkspace);
afterEach(changeWorkspace);

it('of two incidents the later one stays, whichever answer comes last', async () => {
  const market = await openMarket();
  const release = await answerFor(market, '501', { held: true });
  await answerFor(market, '502');
  const first = selectIncident('501');
  // The request for 501 must be under way before 502 is selected. Otherwise the two answers would
  // not cross.
  await market.untilRequested({ INPUT_ACTION: detail });
  expect(await selectIncident('502')).toBe(true);
  await release();
  // The overtaken selection resolves to false instead of failing, and its late answer changes
  // neither the selected nor the wanted incident.
  expect([await first, selected(), wantedIncidentId()]).toEqual([false, '502', '502']);
});

it.each([
  ['a failed request', { TRANSACTION_ERROR: 'x' }],
  ['a refusal', { responseCode: 'FAIL', message: 'No' }],
])('after %s the row of the selected incident is marked again', async (_, json) => {
  const market = await openMarket();
  const dialogs = watchDialogs();
  // Both rows carry the same data-row-index, so a mark can find its row only by incident_row_id.
  const row = (id: string) =>
    `<div class="ws-list-row" data-row-index="0"><p incident_row_id="${id}">${id}</p></div>`;
  document.body.innerHTML = `<div data-widgetid="INCIDENT_MASTER_APP">${row('501')}${row('502')}</div>`;
  const marked = () => document.querySelector('.active')?.textContent;
  await answerFor(market, '501');
  await showIncident({ INCIDENT_ID: '501' });
  await market.answer(asksFor('502'), { json });
  const showing = showIncident({ INCIDENT_ID: '502' });
  // The mark moves at once, before the answer. That is why a failure has to move it back to 501.
  expect(marked()).toBe('502');
  await showing;
  // Either kind of failure is told in exactly one dialog.
  expect([marked(), selected(), dialogs.length]).toEqual(['501', '501', 1]);
  changeWorkspace();
  // After the workspace change nothing is selected, so marking again must clear the row instead of
  // leaving the old mark.
  markActiveRow();
  expect(marked()).toBeUndefined();
});

it('a part that starts late gets the incident at once, and none after its end', async () => {
  const market = await openMarket();
  await answerFor(market, '501');
  await answerFor(market, '502');
  await selectIncident('501');
  const part = new Lifetime();
  const shown: unknown[] = [];
  // 501 was selected before this call and is passed on immediately. 502 follows as a change, and
  // after part.end() the return to 501 is not reported.
  followSelection('attachments', part, ({ INCIDENT_ID }) => shown.push(INCIDENT_ID));
  await selectIncident('502');
  part.end();
  await selectIncident('501');
  expect(shown).toEqual(['501', '502']);
});

it('each selection loads thread and documents once', async () => {
  const market = await openMarket();
  const refreshed = watchRefreshes();
  await answerFor(market, '501');
  await selectIncident('501');
  expect(refreshed).toEqual(['RESPONSES_APP', 'ADD_ATTACH_APP']);
  await selectIncident('501');
  // Selecting the same incident again is not skipped: two more refreshes make four.
  expect(refreshed).toHaveLength(4);
});

it.each([
  ['in a wide window the list then loads', 'D', []],
  ['a phone loads', 'M', ['INCIDENT_APP', 'RESPONSES_APP', 'ADD_ATTACH_APP']],
])('after an action %s what is about one incident', (_, device, aboutOne) => {
  const spy = vi.spyOn(systemPreferences, 'getDevice').mockReturnValue(device);
  onTestFinished(() => spy.mockRestore());
  // The page number 3 must end up in vq.zav.incidentMasterPage, so that the list can return to the
  // page on which the user acted.
  const refreshed = watchRefreshes({ getCurrentPage: () => 3 });
  globalThis.refreshAppsOnSuccess('7');
  // The order counts: the list of incidents comes last, after the watch lists and, on a phone, the
  // parts about the one incident.
  const expected = ['WATCH_LIST_APP', 'BUYER_WATCHLIST_APP', ...aboutOne, 'INCIDENT_MASTER_APP'];
  expect([refreshed, vq.zav.incidentMasterPage]).toEqual([expected, 3]);
});

it.each([
  ['a seller', { userType: 'SELLER' }, ['WATCH', 'NEW_BTN']],
  ['an administrator', { userType: 'admin' }, ['PROGRESS_GROUP', 'NEW_BTN']],
  ['a viewer', { userType: 'admin', groupName: 'X,INCIDENT VIEWER' }, ['PROGRESS_GROUP']],
])('above the list %s has %o', async (_, details, expected) => {
  await openMarket();
  // The details must be set before the form opens, since they decide which fields it shows.
  zavUserDetails({ userDetails: { groupName: '', ...details } });
  const form = await openForm({ formId: 'INCIDENT_SEARCH_FM' });
  const ids = ['PROGRESS_GROUP', 'WATCH', 'NEW_BTN'];
  expect(ids.filter((id) => form.findField(id)?.isVisible?.())).toEqual(expected);
});

it('the statuses from which administrators choose take one line', async () => {
  await openMarket();
  zavUserDetails({ userDetails: { userType: 'admin', groupName: '' } });
  await openForm({ formId: 'INCIDENT_SEARCH_FM' });
  const buttons = [...document.querySelectorAll('[data-item-id="PROGRESS_GROUP"] button')];
  const places = buttons.map((button) => button.getBoundingClientRect());
  // Equal top and height for each button means that none has moved to a second line or grown
  // through wrapped text. The count of ten shows that the whole group was measured.
  expect(new Set(places.map(({ top, height }) => `${top} ${height}`)).size).toBe(1);
  expect(places).toHaveLength(10);
});

it('a side that the buyer chooses ends what a link wanted to see, and the opening of an incident', async () => {
  await openMarket();
  const refreshed = watchRefreshes();
  zavUserDetails({ userDetails: { userType: 'buyer', groupName: '' } });
  // These two values stand for what a link asked for. The form must open with that side chosen,
  // without refreshing the list.
  replace(vq.zav, 'buyerFilterType', 'RAISED_BY_ME');
  replace(vq.zav, 'buyerIncId', '7');
  await openForm({ formId: 'INCIDENT_SEARCH_FM' });
  const choice = document.querySelector('select') as HTMLSelectElement;
  expect([choice.value, refreshed]).toEqual(['RAISED_BY_ME', []]);
  // Left unanswered on purpose, so that 501 is still being opened when the side changes.
  void selectIncident('501');
  choice.value = 'RAISED_AGAINST_ME';
  choice.dispatchEvent(new Event('change', { bubbles: true }));
  // Choosing a side reloads the list once and forgets the incident of the link, which could
  // otherwise be opened from the newly filtered list.
  expect([refreshed, vq.zav.buyerIncId]).toEqual([['INCIDENT_MASTER_APP'], undefined]);
  expect(wantedIncidentId()).toBeUndefined();
});

it('another page of the list ends the opening of an incident', async () => {
  await openMarket();
  resetSides();
  // Not awaited: the page has to change while the incident is still being opened.
  void selectIncident('501');
  VWEH.getHandler('INCIDENT_MASTER_APP', VWEC.PAGE_CHANGE)?.call({ elem: document.body });
  expect(wantedIncidentId()).toBeUndefined();
});

it('on a phone an incident without a text is named by its number', async () => {
  const setTitle = vi.fn();
  const spy = vi.spyOn(widgets, 'getWidget').mockReturnValue({ setTitle } as never);
  onTestFinished(() => spy.mockRestore());
  // The text is null, and the title must then be `7 - ` and not contain the word null.
  replace(vq.zav, 'SELECTED_INCIDENT', { INCIDENT_ID: '7', MESSAGE: null });
  nameIncident();
  expect(setTitle).toHaveBeenCalledWith('7 - ');
});
