/*
 * Drives the incident list and its detail view by taps, swipes, the back key and address changes,
 * and checks both what is shown and which requests went out. A new stage is opened at the list
 * before each test and kept in `stage`, which the helpers read when they are called. With six
 * incidents, two on a page, the pages hold 501 and 502, 503 and 504, 505 and 506. Several tests
 * hold back an answer of the server, act in the meantime, and then release it.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { openIncidents } from './incidentStage';
import { swipe } from './stage';

const list = 'INCIDENT_MASTER_APP';
const detail = { INPUT_ACTION: 'INCIDENT_VIEW_DETAIL' };

let stage: Awaited<ReturnType<typeof openIncidents>>;

beforeEach(async () => {
  stage = await openIncidents('#WORKSPACE_ID=INCIDENT_WS', [list], { userName: 'seller1' });
});

afterEach(() => stage.close());

const widget = (id: string) => stage.page.locator(`[data-widgetid="${id}"]`);
const details = () => widget('INCIDENT_MULTI_APP_MOB');
const title = () => details().locator('.vq-app__header-container').first().innerText();

/** Swipes to the next incident, or back. */
async function swipeOn(): Promise<void> {
  await swipe(stage.page, 300, -200);
  await stage.atRest();
}

async function swipeBack(): Promise<void> {
  await swipe(stage.page, 60, 200);
  await stage.atRest();
}

/**
 * Polls because the title changes only after the incident has loaded. The result is a promise, so
 * a caller that doesn't await it checks nothing.
 */
const expectIncident = (id: string) =>
  expect.poll(title).toMatch(new RegExp(`^${id} - Payment is overdue`));

async function expectList(): Promise<void> {
  // The wait has to come first: `isVisible` below reports the present state without waiting.
  await widget(list).getByText('Payment is overdue').first().waitFor();
  expect(await widget('INCIDENT_LEGEND_APP').isVisible()).toBe(true);
  expect(await details().isVisible()).toBe(false);
}

/**
 * Works only for an incident on the page of the list that is showing, so 506 needs a tap on page 3
 * first.
 */
async function open(id: string): Promise<void> {
  await widget(list).getByText(`${id} - `).tap();
  await expectIncident(id);
}

/** Goes to the orders and comes back. */
async function leaveAndReturn(): Promise<void> {
  for (const names of [['Orders'], ['Need help?', 'Report an incident']]) {
    await stage.page.getByLabel('Menu', { exact: true }).tap();
    const menu = stage.page.locator('.zav-menu');
    for (const name of names) await menu.getByRole('link', { name, exact: true }).tap();
    await stage.atRest();
  }
}

const lastLoad = () => stage.loads(list).at(-1);

it('swipes lead from incident to incident, and through the pages of the list', async () => {
  const { page, server, atRest, loads, sent, errors } = stage;
  await open('501');
  const guide = page.getByRole('button', { name: 'Got it' });
  await guide.waitFor();
  // The back key closes the guide, and leaves the incident only after that.
  await page.evaluate(() => void document.dispatchEvent(new Event('backbutton')));
  await guide.waitFor({ state: 'detached' });
  // Without this container the list could open no incident, so it can't be closed.
  expect(await details().locator('[data-item-id="portlet_closeTool"]').isVisible()).toBe(false);
  // 501 is the first incident, so a swipe back must ask for neither a list page nor a detail. Both
  // counts are taken beforehand to prove that.
  const earlier = [loads(list).length, sent(detail).length];
  await swipeBack();
  expect([loads(list).length, sent(detail).length]).toEqual(earlier);
  await expectIncident('501');

  await swipeOn();
  await expectIncident('502');
  // 502 ends page 1, so the next swipe needs page 2, and the hold must be in place before it. The
  // test calls `swipe` itself, since `swipeOn` would wait for rest while the answer is held. Two
  // swipes during the wait count as one: 503 follows, not 504.
  const sendPage = server.hold({ INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: list });
  await swipe(page, 300, -200);
  await swipe(page, 300, -200);
  sendPage();
  await atRest();
  await expectIncident('503');
  expect(lastLoad()).toMatchObject({ currentPage: '2' });
  // Going back over the page boundary loads page 1 and opens its last incident, 502, not its
  // first.
  await swipeBack();
  await expectIncident('502');
  expect(lastLoad()).toMatchObject({ currentPage: '1' });

  // The user goes back to the list while another incident is loading.
  const sendIncident = server.hold(detail);
  await swipe(page, 60, 200);
  await details().getByRole('button', { name: 'Back' }).tap();
  // The answer for 501 comes only now, after the tap on Back, and must not open the detail view
  // over the list.
  sendIncident();
  await atRest();
  await expectList();

  await widget(list).getByText('3', { exact: true }).tap();
  await open('506');
  // 506 is the last incident of the last page, so this swipe leads nowhere.
  await swipeOn();
  await expectIncident('506');
  // Counted after the swipe, so that the check below concerns the refresh alone: it closes the
  // open incident and doesn't ask for its detail again.
  const asked = sent(detail).length;
  await page.evaluate(`vq.widgets.getWidget('${list}').refresh()`);
  await atRest();
  await expectList();
  expect(sent(detail)).toHaveLength(asked);
  expect(errors).toEqual([]);
});

/** Comments on an incident. The list then loads anew, and comes when the returned function is called. */
async function commentOn(incidentId: string): Promise<() => void> {
  const { page, server, button, acknowledge } = stage;
  // Set before the incident is opened, as the steps below go straight to its buttons without
  // closing the guide that the first test meets.
  await page.evaluate("document.cookie = 'incident_visited=true'");
  await open(incidentId);
  await button('Respond').tap();
  await page.getByRole('dialog').getByRole('textbox').fill('Paid today');
  await button('Submit').tap();
  // The hold is set before the message is acknowledged, so that the reload of the list can't slip
  // through.
  const sendList = server.hold({ INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: list });
  await acknowledge('Comment posted successfully.');
  return sendList;
}

it('whoever goes on to another incident after a comment stays there when the list has loaded', async () => {
  const { page, atRest, errors } = stage;
  const sendList = await commentOn('501');
  // 502 is on the same page as 501, so it can open while the list is still held.
  await swipe(page, 300, -200);
  await expectIncident('502');
  sendList();
  await atRest();
  await expectIncident('502');
  expect(await details().isVisible()).toBe(true);
  await details().getByRole('button', { name: 'Back' }).tap();
  await expectList();
  expect(errors).toEqual([]);
});

it('after an action on the last incident of a list, its user stays at the empty list', async () => {
  const { page, server, atRest, errors } = stage;
  const sendList = await commentOn('501');
  // The records are emptied before the release, so that the reload leaves no incident to return
  // to.
  server.incidents.all = [];
  sendList();
  await atRest();
  await details().waitFor({ state: 'hidden' });
  expect(await widget(list).isVisible()).toBe(true);
  expect(page.url()).toContain('INCIDENT_WS');
  expect(errors).toEqual([]);
});

it('the back key leads from an incident to the list, and from another screen to the incident', async () => {
  const { page, atRest, errors } = stage;
  const pressBack = () => page.evaluate(() => void document.dispatchEvent(new Event('backbutton')));
  await page.evaluate("document.cookie = 'incident_visited=true'");
  await open('502');
  await details().getByRole('tab', { name: 'Attachments' }).tap();
  await stage.button('Add Attachment').tap();
  const form = page.getByRole('dialog');
  await form.waitFor();
  // A browser goes back by itself, but closes only the window, as a phone does.
  await page.evaluate(() => void setTimeout(() => history.back()));
  await form.waitFor({ state: 'detached' });
  // One step back has closed the form only. The incident behind it is still open, and takes a
  // second step.
  await expectIncident('502');
  await pressBack();
  await expectList();

  await open('501');
  await page.evaluate("location.hash = '#WORKSPACE_ID=OFFERS_WS'");
  await page.getByRole('link', { name: 'Office chair' }).waitFor();
  await pressBack();
  await expectIncident('501');
  await details().getByRole('button', { name: 'Back' }).tap();
  await expectList();
  await pressBack();
  await widget(list).waitFor({ state: 'detached' });
  await atRest();
  expect(errors).toEqual([]);
});

it('what an address or the user wants to see counts for one visit', async () => {
  const { page, atRest, field, errors } = stage;
  await page.evaluate("vq.zav.launchIncidentById('503')");
  await atRest();
  expect(lastLoad()).toMatchObject({ INCIDENT_ID: '503' });
  await leaveAndReturn();
  // The id from the launch was part of one load only. After leaving and returning, the list is
  // asked for without it.
  expect(lastLoad()).not.toHaveProperty('INCIDENT_ID');

  await field('WATCH').selectOption('Raised by me');
  await atRest();
  expect(lastLoad()).toMatchObject({ FILTER1_VALUE_TXT: 'RAISED_BY_ME' });
  await leaveAndReturn();
  // The choice is gone from the field as well as from the request, so the two can't disagree.
  expect(await field('WATCH').inputValue()).toBe('ALL');
  expect(lastLoad()).not.toHaveProperty('FILTER1_FIELD');
  expect(errors).toEqual([]);
});
