/*
 * Runs the view of a container's apps in a real browser, with the metadata put straight into the
 * shared holders and the server's replies queued by `answer`. The tests first call `show`, which
 * builds the view and waits for its drawing, and then click and type as a user would. What they
 * compare is the order of app ids on the page and the requests that were sent. The view sits in
 * one shared variable so that it can be destroyed after each test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';
import { offerBackKey } from '#device/lifeCycle/backKey';
import { launchState } from '#kit/layouts/launchState';
import { appContainers } from '#metadata/holders/appContainers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { watchRequests } from '#test/waiting';
import { requestsSent, usePrecompiledTemplates, viewSettings } from '../viewFixture';
import { FavouriteAppsView } from './favouriteAppsView';

/**
 * The label key is made from the id, so A1 asks the bundle for LBL_A1, the one app label that the
 * setup adds.
 */
const app = (APP_ID: string, IS_FAV_APP: Flag = 'N') => ({
  APP_ID,
  IS_FAV_APP,
  APP_DISPLAY_NM_KEY: `LBL_${APP_ID}`,
});
/**
 * W7 is also the widget id that `show` gives to the view, which finds its apps under that id.
 */
const container = (...CHILD_APPS: object[]) => ({
  W7: { BUNDLE_KEY: 'apps', FAV_APPS_REQ_IND: 'Y', CHILD_APPS },
});

/**
 * The replies are used up in order, so a test can put a refusal first and the success of the
 * second try behind it.
 */
const answer = (...replies: object[]) =>
  commands.answerRequests('/records', ...replies.map((one) => ({ body: JSON.stringify(one) })));

/**
 * Keeps document order, so a comparison also checks the order of the icons.
 */
const appsIn = (selector: string) =>
  [...document.querySelectorAll<HTMLElement>(selector)].map(({ dataset }) => dataset.appId);
/**
 * Looks the element up at the moment of the call, so it must already be drawn.
 */
const itemOf = (item: string) =>
  page.elementLocator(document.querySelector(`[data-item-id="${item}"]`) as Element);

let view: FavouriteAppsView;

/**
 * The metadata must be set before the view is built, because the view reads it when it starts.
 */
async function show(...apps: object[]): Promise<void> {
  appContainers.setAppContainerMetadta(container(...apps));
  view = new FavouriteAppsView(viewSettings({}, 'W7'));
  await vi.waitFor(() => expect(document.querySelector('.fav-app')).not.toBeNull());
}

// Only on device D does the view react to hovering with its removal marks. The label has tags so
// that a test can see that they do not turn up in the text.
beforeEach(() => {
  usePrecompiledTemplates();
  workspaceMetadata.setControllerUrl('/records');
  systemPreferences.setDevice('D');
  VRB.addBundle('apps', { LBL_A1: '<b>Orders</b>' });
});
afterEach(() => view.destroy());

it('offers the other apps and adds the chosen one when the server has it', async () => {
  await show(app('A1'), app('A2', 'Y'));
  expect([appsIn('.vq-apps'), appsIn('.vq-fav-apps')]).toEqual([['A1'], ['A2']]);
  expect(document.querySelector('.vq-apps')?.textContent?.trim()).toBe('Orders');
  const grown = container(app('A1'), app('A2', 'Y'), app('A3', 'Y'));
  // The first reply lists all apps: A1 and A2 are on the screen already, so only A3 is offered.
  // The other two refuse the first adding and accept the second.
  await answer(
    { ALL_APPS: [app('A1'), app('A2'), app('A3')] },
    { STATUS: 'ERROR' },
    { STATUS: 'SUCCESS', APP_CONTAINER_METADATA: [grown] },
  );
  await userEvent.click(itemOf('add-apps'));
  await vi.waitFor(() => expect(appsIn('.fav-window li')).toEqual(['A3']));
  // Nothing is checked yet, so this click must send nothing and leave the queued refusal for the
  // next one.
  await userEvent.click(itemOf('add-checked-fav-apps'));
  await userEvent.click(itemOf('vq-fav-apps-modal'));
  await userEvent.click(itemOf('add-checked-fav-apps'));
  // The request for all apps and the refused adding make two. The window must outlast the refusal,
  // with its choice still checked.
  await vi.waitFor(async () => expect(await requestsSent()).toHaveLength(2));
  expect(appsIn('.fav-window li')).toEqual(['A3']);
  // This works only because the refusal has enabled the button again.
  await userEvent.click(itemOf('add-checked-fav-apps'));
  await vi.waitFor(() => expect(appsIn('.vq-fav-apps')).toEqual(['A2', 'A3']));
  expect(document.querySelector('.fav-window')).toBeNull();

  const [all, added] = await requestsSent();
  expect(all).toMatchObject({ INPUT_ACTION: 'GET_APPS', PAGE_CODE_TYPE: 'ALL_APPS' });
  expect(added?.INPUT_ACTION).toBe('ADD_APPS');
  const chosen = { APP_ID: 'A3', APP_CONTAINER_ID: 'W7', POSITION: '1', IS_FAV_APP: 'Y' };
  expect(JSON.parse(added?.SELECTED_APPS ?? '')).toMatchObject({ APP_LIST: [chosen] });
});

it('the escape key and the back key close the window of other apps', async () => {
  await show(app('A1'));
  // With all apps in the holder already, no reply needs to be queued.
  appContainers.setAllApps([app('A1'), app('A3')]);
  // The second round also shows that a closed window does not stop a new one from opening.
  for (const press of [() => userEvent.keyboard('{Escape}'), offerBackKey]) {
    await userEvent.click(itemOf('add-apps'));
    await vi.waitFor(() => expect(appsIn('.fav-window li')).toEqual(['A3']));
    await press();
    expect(document.querySelector('.fav-window')).toBeNull();
  }
  // Without an open window nobody takes the back key any more.
  expect(offerBackKey()).toBe(false);
});

it('a favourite goes only when the server has removed it', async () => {
  launchState.appClickHandler = vi.fn();
  await show(app('A1'), app('A2', 'Y'));
  await answer(
    { STATUS: 'ERROR' },
    { STATUS: 'SUCCESS', APP_CONTAINER_METADATA: [container(app('A1'))] },
  );
  const icon = document.querySelector('.vq-fav-apps > div') as HTMLElement;
  // The mark is hidden until the pointer enters the icon.
  await userEvent.hover(icon);
  await userEvent.click(itemOf('cross'));
  await vi.waitFor(async () => expect(await requestsSent()).toHaveLength(1));
  // The refused app is still there, so its mark can be clicked a second time.
  await userEvent.click(itemOf('cross'));
  await vi.waitFor(() => expect(appsIn('.vq-fav-apps')).toEqual([]));
  await expect.element(itemOf('vq-fav-apps-empty-txt')).toBeVisible();
  const [first] = await requestsSent();
  expect(first).toMatchObject({ INPUT_ACTION: 'DELETE_APP', APP_ID: 'A2', APP_CONTAINER_ID: 'W7' });
  // The mark lies inside the icon, yet a click on it must not launch the app.
  expect(launchState.appClickHandler).not.toHaveBeenCalled();
  await userEvent.click(document.querySelector('.vq-apps > div') as HTMLElement);
  expect(launchState.appClickHandler).toHaveBeenCalledWith(expect.objectContaining(app('A1')));
});

it('a double tap opens one window, adds an app once, and launches an app once', async () => {
  launchState.appClickHandler = vi.fn();
  await show(app('A1'));
  const grown = container(app('A1'), app('A3', 'Y'));
  // Both taps on the adder may ask for all apps before either has an answer, hence two equal
  // replies.
  await answer(
    { ALL_APPS: [app('A1'), app('A3')] },
    { ALL_APPS: [app('A1'), app('A3')] },
    { STATUS: 'SUCCESS', APP_CONTAINER_METADATA: [grown] },
  );
  await userEvent.dblClick(document.querySelector('.vq-apps > div') as HTMLElement);
  expect(launchState.appClickHandler).toHaveBeenCalledOnce();
  const { untilAnswered } = watchRequests();
  // Clicks twice in one go, which leaves no time for an answer between the taps.
  const tapTwice = (item: string) => {
    const element = itemOf(item).element() as HTMLElement;
    for (let tap = 0; tap < 2; tap += 1) element.click();
  };
  tapTwice('add-apps');
  await vi.waitFor(() => expect(appsIn('.fav-window li')).toEqual(['A3']));
  // Once the requests are answered, a second window would have had its chance to appear, and A3
  // would be listed twice.
  await untilAnswered();
  expect(appsIn('.fav-window li')).toEqual(['A3']);
  await userEvent.click(itemOf('vq-fav-apps-modal'));
  tapTwice('add-checked-fav-apps');
  await vi.waitFor(() => expect(appsIn('.vq-fav-apps')).toEqual(['A3']));
  const sent = (await requestsSent()).filter(({ INPUT_ACTION }) => INPUT_ACTION === 'ADD_APPS');
  expect(sent).toHaveLength(1);
});

it('on a phone the marks stay hidden, and without more apps a message says so', async () => {
  // The view checks the device while it draws, so this comes before `show`.
  systemPreferences.setDevice('M');
  VRB.addBundle('framework', { LBL_APP_NOT_FOUND: 'Nothing more' });
  await show(app('A2', 'Y'));
  await userEvent.hover(document.querySelector('.vq-fav-apps > div') as HTMLElement);
  await expect.element(itemOf('cross')).not.toBeVisible();
  // A2 is on the screen already, so no app is left to offer.
  appContainers.setAllApps([app('A2')]);
  await userEvent.click(itemOf('add-apps'));
  await expect.element(page.getByText('Nothing more')).toBeVisible();
});
