/*
 * Exercises the administration lists of incidents by calling the handlers that the imported
 * modules register in VWEH, with hand-made `this` values and records instead of drawn lists. The
 * HashManager is replaced before each test, so a change of screen shows up as a call of setHash
 * and is not carried out. Tests that open a form sign in through openMarket first, then read the
 * windows with the helpers of incidentStage. The later tests follow state that the handlers keep
 * between calls, so the order in which a test calls them stands for the way a user goes.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { MessageBus } from '#core/bus/messageBus';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { zavUserDetails } from '#device/startUp/appDetails';
import { replace } from '../replace';
import '#marketplace/incidents/administration/adminLists';
import '#marketplace/incidents/administration/subjectForm';
import { openNewIncident } from '#marketplace/incidents/raising/openNewIncident';
import '#marketplace/incidents/workspace/backLink';
import { openMarket } from '../market/market';
import '../suites/phone/forms/driver';
import { standIn } from '../standIn';
import { button, enter, titles, untilTitles, watchRefreshes } from './incidentStage';

const setHash = vi.fn();
beforeEach(() => {
  // The mock is shared by the whole file. Without this, calls from an earlier test would upset the
  // checks for no call and for the first call.
  setHash.mockClear();
  replace(vq, 'HashManager', standIn({ setHash, getHashData: () => ({}) }));
});

// Closes the windows, as leaving their screen does.
afterEach(() => MessageBus.publish('WORKSPACE_CHANGE', {}));

/**
 * The slash in the identifier is deliberate: a form must get it as 7/8, while an address must
 * carry it encoded as 7%2F8. If no handler is registered, the tap does nothing and the checks that
 * follow fail.
 */
const tapCell = (widgetId: string, columnId: string) =>
  VWEH.getHandler(widgetId, VWEC.CELL_CLICK)?.call({ POSITION: 2 }, columnId, '', {
    incident_id: '7/8',
  });

// The same column can act differently in the two lists: REVOKE opens a form in
// BUYER_WATCHLIST_APP, but leads to the incident in WATCH_LIST_APP, as the next table shows.
it.each([
  ['WATCH_LIST_APP', 'TAKE_ACTION', 'Actions', {}],
  ['BUYER_WATCHLIST_APP', 'CHANGE_STATUS', 'Buyer Action', { STATUS: 'Delayed_CRAC' }],
  ['BUYER_WATCHLIST_APP', 'REVOKE', 'Buyer Action', { STATUS: 'Revoked' }],
])('in %s the button %s changes the entry', async (widgetId, columnId, title, values) => {
  await openMarket({}, 'admin2');
  tapCell(widgetId, columnId);
  await untilTitles(title);
  // Entering an empty reason also makes the test wait until the form is initialized, so the model
  // is complete when it is compared.
  expect((await enter({ REASON: '' })).getModelData()).toMatchObject({
    INCIDENT_ID: '7/8',
    ACTION: 'UPDATE',
    ...values,
  });
  expect(setHash).not.toHaveBeenCalled();
});

it.each([
  ['WATCH_LIST_APP', 'REVOKE'],
  ['BUYER_WATCHLIST_APP', 'incident_id'],
])('in %s the cell %s opens the incident', async (widgetId, columnId) => {
  await openMarket({}, 'admin2');
  tapCell(widgetId, columnId);
  // The expected tabId 2 equals the POSITION that tapCell passes as `this`.
  expect(setHash.mock.calls[0]?.[0]).toMatchObject({ incdId: '7%2F8', tabId: 2 });
  expect(titles()).toEqual([]);
});

it('an administrator first chooses what a new incident is about', async () => {
  await openMarket({}, 'admin2');
  zavUserDetails({ userDetails: { userType: 'admin' } });
  // Not awaited, because the test itself has to answer the window that this call opens.
  void openNewIncident();
  // Submitting without a choice must leave the window open, so the same title is expected
  // afterwards.
  await enter({ INCIDENT_OPTION_RADIO: '' });
  button('INCIDENT_OPTION_SUBMIT').click();
  expect(titles()).toEqual(['Create New Incident']);
  await enter({ INCIDENT_OPTION_RADIO: 'BID' });
  button('INCIDENT_OPTION_SUBMIT').click();
  // Both steps have the same title, so the title cannot prove progress. Waiting for the field
  // BID_LOOKUP does.
  await enter({ BID_LOOKUP: '' });
  expect(titles()).toEqual(['Create New Incident']);
});

it('only the list of incidents offers those that the user has raised', () => {
  const refreshed = watchRefreshes();
  document.body.innerHTML =
    '<main><select id="admin_select_earlier_ver"><option value="3.0">All</option></select></main>';
  const select = document.querySelector('select') as HTMLSelectElement;
  const elem = document.querySelector('main');
  const openTab = (id: string) => VWEH.getHandler('ADMIN_APP', VWEC.BEFORE_TAB_CHANGE)?.(id);
  VWEH.getHandler('ADMIN_NEW_INCIDENT_APP', VWEC.WIDGET_RENDERED)?.({ elem });
  // A select takes a value only if it has such an option. The markup holds just 3.0, so this works
  // because the handler for WIDGET_RENDERED has added the other one.
  select.value = 'RAISED_BY_ME';
  select.dispatchEvent(new Event('change', { bubbles: true }));
  expect(refreshed).toHaveLength(6);
  openTab('ESCALATED_APP');
  // Leaving for the other tab removes the added option and falls back to 3.0, so the filter cannot
  // keep a value that is no longer offered.
  expect([select.value, select.length]).toEqual(['3.0', 1]);
  openTab('ADMIN_INCIDENT_APP');
  // Opening the same tab twice must not add the option twice: the length stays 2.
  openTab('ADMIN_INCIDENT_APP');
  expect([select.value, select.length]).toEqual(['3.0', 2]);
});

it('the officer and the version are chosen again when the user comes back from an incident', () => {
  const options = '<option value="3.0">All</option><option value="2.0">Earlier</option>';
  // Each call builds new elements, as a return to the screen does, so a value can survive only if
  // the handlers remember it.
  const draw = () => {
    document.body.innerHTML = `<main>
      <select id="DceoIdFilter"><option value="">All</option><option>dceo2</option></select>
      <select id="admin_select_earlier_ver">${options}</select></main>`;
    const elem = document.querySelector('main');
    VWEH.getHandler('ADMIN_NEW_INCIDENT_APP', VWEC.WIDGET_RENDERED)?.({ elem });
    return [...document.querySelectorAll('select')];
  };
  const values = () => draw().map(({ value }) => value);
  const ask = () => {
    const params = {};
    VWEH.getHandler('ESCALATED_APP', VWEC.EXTRA_PARAMS_HDLR)?.(params);
    return params;
  };
  const [officers, versions] = draw();
  // No change event is sent. The handler for the row click therefore has to read the values from
  // the page when the user leaves.
  Object.assign(officers ?? {}, { value: 'dceo2' });
  Object.assign(versions ?? {}, { value: '2.0' });
  VWEH.getHandler('ESCALATED_APP', VWEC.ROW_CLICK)?.call({}, 0, { INCIDENT_ID: '7' });
  // The list may load first.
  document.body.replaceChildren();
  // The filters are gone from the page here, so the parameters must come from what was remembered.
  // Asking does not use it up, since the next drawing still restores it.
  expect(ask()).toMatchObject({ DCEO_ID: 'dceo2', VERSION: '2.0' });
  expect(values()).toEqual(['dceo2', '2.0']);
  // The memory serves one drawing. The second one shows the defaults again.
  expect(values()).toEqual(['', '3.0']);
});

it.each([
  ['back from an incident', 'ESCALATED_APP', 'list', 1],
  ['from elsewhere', 'ESCALATED_APP', 'dashboard', 0],
  ['that an older browser does not tell', 'ESCALATED_APP', undefined, 1],
  ['to the other list', 'ADMIN_INCIDENT_APP', undefined, 0],
])('on a way %s, %s shows the row that the user has left: %s, %i', (_way, widgetId, key, times) => {
  // Without a step the global `navigation` becomes undefined, as in a browser that lacks it.
  const openAt = (step?: string) =>
    vi.stubGlobal('navigation', step && { currentEntry: { key: step } });
  onTestFinished(() => void vi.unstubAllGlobals());
  // The row is left at the entry `list`. Coming back at `list` scrolls, at `dashboard` it does
  // not, and where no entry can be compared the row is shown anyway.
  openAt(key && 'list');
  VWEH.getHandler('ESCALATED_APP', VWEC.ROW_CLICK)?.call({ POSITION: 1 }, 7, { INCIDENT_ID: '7' });
  openAt(key);
  VWEH.getHandler('ADMIN_APP', VWEC.INIT_APP)?.({});
  // The row index 7 matches the first argument of the row click above.
  document.body.innerHTML = '<main><p data-grid-rowindex="7"></p></main>';
  const scroll = vi.spyOn(document.querySelector('p') as Element, 'scrollIntoView');
  const elem = document.querySelector('main');
  VWEH.getHandler(widgetId, VWEC.AFTER_TEMPLATE_LOAD)?.({ elem });
  expect(scroll).toHaveBeenCalledTimes(times);
});

it.each([
  ['SELLER_ADMIN_WS', 1],
  ['NEW_SELLER_DASHBOARD', undefined],
])('the way back to %s opens the tab %s of the administration', (previousWorkspaceId, tab) => {
  const address = { WORKSPACE_ID: 'INCIDENT_WS', previousWorkspaceId, tabId: '1' };
  // The same address object is returned at each call, so the assignment below changes what the
  // handlers see.
  replace(vq, 'HashManager', standIn({ setHash, getHashData: () => address }));
  backtoActionTab();
  // The new address names just the workspace. The tab has to reach INIT_APP by another way, as the
  // number 1 and not the text of tabId.
  expect(setHash.mock.calls).toEqual([[{ WORKSPACE_ID: previousWorkspaceId }]]);
  // Both cases arrive in the administration, but a tab is expected only if the way back led there.
  address.WORKSPACE_ID = 'SELLER_ADMIN_WS';
  const container: { defaultActiveTab?: number } = {};
  VWEH.getHandler('ADMIN_APP', VWEC.INIT_APP)?.(container);
  expect(container.defaultActiveTab).toBe(tab);
});
