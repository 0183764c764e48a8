/*
 * Drives the app view in a browser as a user would, with a simulated server behind it. The helper
 * open() fills the texts and the metadata of widget W1, shows the view and leaves the server and
 * the view in shared variables for the running test. The tests follow favourites being removed and
 * added, including failed and late answers, then icons used by scripts, a second copy of the
 * widget, and apps that open by themselves with their layout. The mock launch records the id of
 * each app that an icon opens.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VGH } from '#core/registries/globalHandlers';
import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';
import { launchState } from '#kit/layouts/launchState';
import { appContainers } from '#metadata/holders/appContainers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Market } from '#test/market/market';
import '../../session/session';
import { Container } from '../../toolkit/base/container';
import '../../windows/dialog';
import { openViews, untilUncovered } from '../records/viewFixture';
import { AppIcon } from './appIcon';
import type { AppContainerPanel } from './appTypes';
import { AppView } from './appView';
import { favoritesWindow } from './favouritesWindow';

const app = (APP_ID: string, IS_FAV_APP: Flag = 'N') => ({
  APP_ID,
  IS_FAV_APP,
  APP_DISPLAY_NM_KEY: `LBL_${APP_ID}`,
});

const removal = { INPUT_ACTION: 'DELETE_APP' };
const addition = { INPUT_ACTION: 'ADD_APPS' };
const offer = { INPUT_ACTION: 'GET_APPS' };
const errorText = 'Nothing was changed';
const emptyText = 'No apps here';

const launch = vi.fn();
let market: Market;
let view: AppView;

/** Shows the apps of a widget. */
async function open(...apps: object[]) {
  const opened = await openViews();
  market = opened.market;
  // The texts contain an entity and a tag on purpose: the labels are expected to read "One & only"
  // and "Two". A3 gets no text, so its key LBL_A3 shows up as its label.
  VRB.addBundle('apps', { LBL_A1: 'One &amp; only', LBL_A2: '<b>Two</b>' });
  Object.assign(VRB.getFWBundle() ?? {}, {
    LBL_APP_ERR_MSG: errorText,
    LBL_APP_NOT_FOUND: emptyText,
  });
  // The view takes its icons from this metadata, so it has to be there before show() runs.
  appContainers.setAppContainerMetadta({ W1: { BUNDLE_KEY: 'apps', CHILD_APPS: apps } });
  // Handed back to the caller, too, so that a test can show the same widget a second time.
  const show = () => opened.show(AppView, { FLD_VIEW_TYPE: 'APP' });
  const { mvConf, ...shown } = show();
  view = shown.view;
  return { mvConf, show };
}

beforeEach(() => {
  launch.mockClear();
  // This has to be an ordinary function, since the icon calls it with itself as "this". An arrow
  // function would not see the icon.
  launchState.appClickHandler = function (this: unknown) {
    launch((this as { md: { APP_ID: string } }).md.APP_ID);
  };
  onTestFinished(() => {
    launchState.appClickHandler = undefined;
  });
});

/**
 * Returns the first match in the document, or null behind the cast once the icon has gone, which
 * is what some tests wait for.
 */
const icon = (id: string) =>
  document.querySelector(`[data-item-id="${id}"] .appicon-wrap`) as HTMLElement;
const mark = (id: string) => icon(id).querySelector('.vq-app-remove') as HTMLElement;
const labels = (within: string) =>
  [...document.querySelectorAll(`${within} .vq-app-name`)].map(({ textContent }) => textContent);
/**
 * Is undefined while no message is open, so a check for a defined value waits for a message
 * whatever its text.
 */
const dialogText = () => document.querySelector('dialog.vq-message')?.textContent;
const button = (text: string) =>
  [...document.querySelectorAll<HTMLElement>('dialog button')].find(
    ({ textContent }) => textContent === text,
  ) as HTMLElement;
const strip = '.vq-favourites';

test('the user removes a favourite app only when the server has removed it', async () => {
  await open(app('A1'), app('A2', 'Y'));
  expect([labels('.vq-app-icons'), labels(strip)]).toEqual([['One & only', 'Two'], ['Two']]);
  // A1 isn't a favourite and so can't be removed.
  expect(mark('A1')).toBeNull();

  const remove = async () => {
    await userEvent.hover(icon('A2'));
    await userEvent.click(mark('A2'));
  };
  let undo = await market.answer(removal, { json: { STATUS: 'ERROR' } });
  await remove();
  await expect.poll(dialogText).toContain(errorText);
  await userEvent.click(button('OK'));
  // The previous answer is withdrawn before the next one is set up, so that each attempt meets
  // just the reply meant for it.
  await undo();
  undo = await market.answer(removal, { status: 500 });
  await remove();
  await expect.poll(dialogText).toBeDefined();
  // A failed request must lead to one message, not to a general one and one of the view's own.
  expect(document.querySelectorAll('dialog.vq-message')).toHaveLength(1);
  await userEvent.click(button('OK'));
  await untilUncovered();
  await undo();

  const APP_CONTAINER_METADATA = [{ W1: { BUNDLE_KEY: 'apps', CHILD_APPS: [app('A1')] } }];
  await market.answer(removal, { json: { STATUS: 'SUCCESS', APP_CONTAINER_METADATA } });
  // This time the keyboard removes the app. The Delete key works on the focused icon, without the
  // mark that the pointer needs.
  icon('A2').focus();
  await userEvent.keyboard('{Delete}');
  await expect.poll(() => icon('A2')).toBeNull();
  expect(document.querySelector(`${strip} .app-container-display-msg`)?.textContent).toBe(
    emptyText,
  );
  expect(view.getFavoriteApps()).toEqual([]);
  // With no favourite left to take the focus, it moves to the tool that adds apps. The Enter key
  // further down relies on this.
  expect(document.activeElement).toHaveProperty('dataset.tool', 'plus');
  // Two failed attempts came before, so the successful removal is the third request.
  const [request] = await market.untilRequested(removal, 3);
  expect(request?.fields).toMatchObject({
    PAGE_CODE_TYPE: 'ALL_APPS',
    APP_ID: 'A2',
    APP_CONTAINER_ID: 'W1',
  });
  expect(launch).not.toHaveBeenCalled();

  // The user can add the removed app again.
  await market.answer(offer, { json: { ALL_APPS: [app('A1'), app('A2'), app('A3')] } });
  await userEvent.keyboard('{Enter}');
  // A1 is still in the container and isn't offered, while the removed A2 is available again.
  await expect.poll(() => labels('dialog')).toEqual(['Two', 'LBL_A3']);
});

test('without motion, a second quick press of the key does not remove the next app, too', async () => {
  await open(app('A1', 'Y'), app('A2', 'Y'), app('A3', 'Y'));
  vi.spyOn(globalThis, 'matchMedia').mockReturnValue({ matches: true } as MediaQueryList);
  // A busy machine is slower than a hasty user.
  const clock = vi.spyOn(Event.prototype, 'timeStamp', 'get').mockReturnValue(1000);
  onTestFinished(() => void vi.restoreAllMocks());
  // The answer brings no new metadata, and the icon is expected to go all the same.
  await market.answer(removal, { json: { STATUS: 'SUCCESS' } });
  icon('A1').focus();
  await userEvent.keyboard('{Delete}');
  await expect.poll(() => document.activeElement).toBe(icon('A2'));
  await userEvent.keyboard('{Delete}');
  clock.mockReturnValue(2000);
  await userEvent.keyboard('{Delete}');
  await expect.poll(() => document.activeElement).toBe(icon('A3'));
  // Three presses make two requests, for A1 and A2. The one in between was ignored.
  expect(await market.untilRequested(removal, 2)).toHaveLength(2);
});

test('the user adds favourites to the container whose tool was pressed', async () => {
  await open(app('A1'), app('A2', 'Y'));
  const tool = document.querySelector('.x-tool-plus') as HTMLElement;
  const container = view.items[0] as AppContainerPanel;
  // Messages and loading masks are dialogs as well, so they are left out to find the window with
  // the apps.
  const window = () => document.querySelector('dialog:not(.vq-message, .vq-mask)');
  // The server sends a text in place of the list when it has no apps to offer. The user then gets
  // a message, and the container must not stay marked as active.
  let undo = await market.answer(offer, { json: { ALL_APPS: 'APPS_NOT_AVAILABLE' } });
  await userEvent.click(tool);
  await expect.poll(dialogText).toContain(emptyText);
  expect([window(), container.isActiveAppContainer]).toEqual([null, false]);
  await userEvent.click(button('OK'));
  await undo();

  await market.answer(offer, { json: { ALL_APPS: [app('A1'), app('A2'), app('A3')] } });
  await userEvent.click(tool);
  await expect.poll(() => labels('dialog')).toEqual(['LBL_A3']);
  expect(container.isActiveAppContainer).toBe(true);
  // No app is chosen yet. The window has to stay open, as the next click picks A3 inside it.
  await userEvent.click(button('Save'));
  await userEvent.click(icon('A3'));
  // Inside the window a click selects an app and must not launch it.
  expect(launch).not.toHaveBeenCalled();

  // The empty text is contained in any message, so the second case asks merely that one appears.
  // After both failures the window must still be open with A3 chosen, since Save is pressed again
  // without a new choice.
  for (const [reply, text] of [
    [{ json: { STATUS: 'ERROR' } }, errorText],
    [{ status: 500 }, ''],
  ] as const) {
    undo = await market.answer(addition, reply);
    await userEvent.click(button('Save'));
    await expect.poll(dialogText).toContain(text);
    await userEvent.click(button('OK'));
    await untilUncovered();
    await undo();
  }
  const APP_CONTAINER_METADATA = [{ W1: { CHILD_APPS: [app('A1'), app('A3', 'Y')] } }];
  await market.answer(addition, { json: { STATUS: 'SUCCESS', APP_CONTAINER_METADATA } });
  await userEvent.click(button('Save'));
  await expect.poll(window).toBeNull();
  const [, , request] = await market.untilRequested(addition, 3);
  // The chosen apps travel as JSON text within one field, so they are parsed before they are
  // compared.
  const { APP_LIST } = JSON.parse(String(request?.fields.SELECTED_APPS));
  expect(APP_LIST).toMatchObject([{ APP_ID: 'A3', APP_CONTAINER_ID: 'W1', IS_FAV_APP: 'Y' }]);
  // The answer doesn't list A2, yet "Two" stays in the strip: the added apps join the icons on
  // show instead of replacing them.
  expect([labels(strip), container.isActiveAppContainer]).toEqual([['Two', 'LBL_A3'], false]);
  // The second click of a double click is ignored, so the app opens once.
  await userEvent.dblClick(icon('A3'));
  expect(launch.mock.calls).toEqual([['A3']]);
  // The name is a label of the icon's button, and the browser passes a click on it to that button.
  // The double click must still add just one launch to the earlier one.
  await userEvent.dblClick(icon('A3').nextElementSibling as Element);
  expect(launch.mock.calls).toEqual([['A3'], ['A3']]);

  // All apps have been loaded, so the list isn't requested again.
  await userEvent.click(tool);
  await expect.poll(dialogText).toContain(emptyText);
  await userEvent.click(button('OK'));
  await market.untilRequested(offer, 2);
});

test('a script opens the window for the container that it has marked as active', async () => {
  const items = (await open(app('A1'))).mvConf;
  const layout = new Container({ renderTo: document.body, items });
  const workspace = { getWidgetContainer: () => layout };
  vi.spyOn(workspaceMetadata, 'getCurrentWorkspace').mockReturnValue(workspace as never);
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  onTestFinished(() => {
    vi.restoreAllMocks();
    layout.destroy();
  });
  appContainers.setAllApps([app('A1'), app('A3')]);
  // No container is marked yet, so an error is logged and no window opens.
  favoritesWindow.showFavoritesWindow();
  expect([labels('dialog'), error.mock.calls.length]).toEqual([[], 1]);
  (view.items[0] as AppContainerPanel).isActiveAppContainer = true;
  favoritesWindow.showFavoritesWindow();
  expect(labels('dialog')).toEqual(['LBL_A3']);
});

test('an icon of a script has a check box, and the icons of the view have none', async () => {
  await open(app('A1'));
  const addHandler = vi.fn();
  const own = new AppIcon({ label: 'Own', md: app('A9'), addHandler, renderTo: document.body });
  onTestFinished(() => own.destroy());
  const box = own.body.querySelector('input') as HTMLInputElement;
  await userEvent.click(box);
  // An icon made without a mark setting gets the check box, and its handler receives the box that
  // was clicked.
  expect(addHandler).toHaveBeenCalledExactlyOnceWith(expect.any(MouseEvent), box);
  expect(icon('A1').querySelector('input')).toBeNull();
});

test('an app that the user saves once more, since no answer came, shows once', async () => {
  await open(app('A1'));
  await market.answer(offer, { json: { ALL_APPS: [app('A1'), app('A3')] } });
  const APP_CONTAINER_METADATA = [{ W1: { CHILD_APPS: [app('A1'), app('A3', 'Y')] } }];
  const json = { STATUS: 'SUCCESS', APP_CONTAINER_METADATA };
  // The answers are held back, so that both saves are under way before either of them is answered.
  const letGo = await market.hold(addition, { json });
  for (const count of [1, 2]) {
    await userEvent.click(document.querySelector('.x-tool-plus') as HTMLElement);
    await expect.poll(() => labels('dialog')).toEqual(['LBL_A3']);
    await userEvent.click(icon('A3'));
    await userEvent.click(button('Save'));
    await market.untilRequested(addition, count);
    // Closing the window doesn't take back the save. The second round is still offered A3, because
    // the view knows nothing of the first save yet.
    await userEvent.keyboard('{Escape}');
  }
  await letGo();
  await market.untilAnswered();
  // Both answers report A3 as added, and the strip must show it once.
  expect(labels(strip)).toEqual(['LBL_A3']);
});

test('what the user changes in a maximized copy of the widget is there afterwards', async () => {
  const { show } = await open(app('A1'), app('A2', 'Y'), app('A3', 'Y'));
  const copy = show();
  // The metadata changes while two copies are open. When the second one goes, the first has to
  // catch up: A2 disappears and A4 is added.
  appContainers.setAppMetaData({ W1: { CHILD_APPS: [app('A3', 'Y'), app('A4', 'Y')] } });
  copy.mvConf.destroy();
  expect(labels(strip)).toEqual(['LBL_A3', 'LBL_A4']);
});

test('without an app that opens by itself, a transaction leads to none', async () => {
  const items = (await open(app('A1'))).mvConf;
  // The layout meets the other conditions for opening an app, so the result false can only come
  // from the missing default app.
  const layout = { lytContainer: true, defaultWidget: 'W1', renderTo: document.body };
  const container = new Container({ ...layout, items });
  onTestFinished(() => container.destroy());
  expect(view.evaluator?.doSelect(view)).toBe(false);
  // The user has removed the last one. The servers then send an empty text.
  appContainers.setAppMetaData({ W1: { CHILD_APPS: '' } });
  expect(view.evaluator?.doSelect(view)).toBe(false);
});

// Without being asked, a layout opened by "L" opens the first inline app that isn't a favourite:
// F1 is a favourite and D1 isn't inline, which leaves D2. When asked, it opens D1, the first
// default app of either kind. Another mode or another default widget opens none.
test.each([
  ['L', 'W1', undefined, ['D2']],
  ['A', 'W1', undefined, []],
  ['L', 'W2', undefined, []],
  ['A', 'W1', true, []],
  ['L', 'W1', true, ['D1']],
])(
  'in a layout opened by "%s" with the default widget %s, asked %s, %j opens by itself',
  async (loadingMode, defaultWidget, isAsked, opened) => {
    workspaceMetadata.setCurrentLayoutObj({ loadingMode } as object);
    onTestFinished(() => workspaceMetadata.setCurrentLayoutObj(null));
    // Registered before the view is shown, because the view uses up the request: afterwards the
    // value is expected to be gone.
    VGH.registerHandler('IS_DEFAULT_SHORTCUT_REQ', isAsked);
    const inline = { RENDERER_TYPE: 'INLINE' };
    const apps = [
      { ...app('F1', 'Y'), ...inline },
      app('D1'),
      { ...app('D2'), ...inline },
      app('F2', 'Y'),
    ];
    const layout = { lytContainer: true, defaultWidget, renderTo: document.body };
    // The view is shown first and joins its layout here, so an app can open by itself only after
    // this point.
    const container = new Container({ ...layout, items: (await open(...apps)).mvConf });
    onTestFinished(() => container.destroy());
    const idsOf = (icons: AppIcon[]) => icons.map(({ itemId }) => itemId);
    expect([idsOf(view.getDefaultApps()), idsOf(view.getFavoriteApps())]).toEqual([
      ['D1', 'D2'],
      ['F1', 'F2'],
    ]);
    // Gives waiting tasks a turn, so that the rows expecting no launch would notice one.
    await new Promise((resolve) => setTimeout(resolve));
    const selected = document.querySelectorAll('.LayoutAppsContainerOpacVal');
    expect([launch.mock.calls.flat(), selected.length]).toEqual([opened, opened.length]);
    expect(VGH.getData('IS_DEFAULT_SHORTCUT_REQ') ?? null).toBeNull();
    // Later the app only opens if no other has opened since the layout did.
    const isDue = defaultWidget === 'W1' && opened.length === 0;
    // The second call is false in each row, since a layout is served once. In the first call D2
    // may open where nothing has opened before and W1 is the default widget.
    expect([view.evaluator?.doSelect(view), view.evaluator?.doSelect(view)]).toEqual([
      isDue,
      false,
    ]);
  },
);
