/*
 * Draws the heads of several layouts in a real browser and uses them by click, key and swipe.
 * Before each test the page is rebuilt with three empty places, the MENU layout is chosen, and two
 * workspaces are set up, with the address naming the second. Most header tests go through build,
 * while those for other layouts set the layout anew and create the component through VLCR. Results
 * are read from the page: marked entries, the class of the body, focus and the place of the side
 * bar.
 */
import 'templates:jqtbs_UITEMPLATES';
import 'templates:IMPL_COMPILED_TEMPLATE';
import { beforeEach, expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { VarnelDeviceManager } from '#device/deviceData/deviceManager';
import { offerBackKey, onBackKeyDown } from '#device/lifeCycle/backKey';
import { markAppDetailsRequested } from '#device/startUp/detailsRequest';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import { nextEvent } from '#test/waiting';
import { engine } from '#workspace/templates/engine';
import '#kit/actions/addresses';
import '#kit/responsive/windows';
import '#kit/templateHelpers/helpers';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { menu } from '#metadata/holders/menu';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import '#workspace/templates/templateManager';
import { showCurrentWorkspace } from './currentWorkspace';
import { MarketplaceHeader } from './zav/marketplaceHeader';
import './app/app';
import './card/card';
import './excard/excard';
import './menu/menu';
import { MenuHeader } from './menu/menuHeader';
import { stickWhenScrolled } from './stickyHeader';

/**
 * Cleared before each test, so that calls can be counted per test.
 */
const setHash = vi.fn();
/**
 * Tests that click the logo set the answer themselves.
 */
const logoHandler = vi.fn();

/**
 * The cast hides a missing element, so a wrong id fails only where the result is used.
 */
const find = (itemId: string) =>
  document.querySelector<HTMLElement>(`[data-item-id="${itemId}"]`) as HTMLElement;
/**
 * Is 0 when the bar is open and below -200 when it has slid out; rounding removes fractions of a
 * pixel.
 */
const sideBarLeft = () => Math.round(find('vq-al__menu-sidebar').getBoundingClientRect().left);
/**
 * Returns every marked entry, so a second mark left behind fails a test as well.
 */
const marked = () =>
  [...document.querySelectorAll<HTMLElement>('.vq-al__menu-is-selected')].map(
    ({ dataset }) => dataset.selectionId,
  );

/**
 * Has no display name, which is why the card test expects the id as the title.
 */
const workspace = (WORKSPACE_ID: string) => ({ WORKSPACE_ID, WD_CHANNEL_ID: 'A' });

beforeEach(() => {
  setHash.mockClear();
  // The class must go as well as the markup: a leftover "no-scroll" would count as a covered page
  // in the next test.
  document.body.className = '';
  document.body.innerHTML =
    '<div id="HEADER_DIV"></div><div id="CONTENT_DIV"></div><div id="FOOTER_DIV"></div>';
  preferences.setLoadCompiledTemplate(true);
  preferences.setIMPL_TEMPLATE_PATH('templates');
  preferences.setTemplatesPath('UITemplates/jqtbs');
  // The layout is chosen before its metadata is initialized. Tests that switch the layout repeat
  // both calls in this order.
  preferences.setLayout('MENU');
  applicationLayout.initializeApplicationLayoutMetadata();
  vq.templateManager.reInitIsJsFile();
  // Calls back at once, so that no test waits for scripts.
  globalThis.WUXDOWNLOADMGR = { requestScripts: (_, callback) => callback?.() };
  // The marketplace brings these.
  engine.registerHelper({
    getBundleValue: (_: string, key: string) => key,
    getValueForKey: () => '',
  });
  // The address names the second workspace, so a mark on the first one shows that the logo led
  // home.
  const getHashData = () => ({ WORKSPACE_ID: 'CLAIMS_WS' });
  replace(vq, 'HashManager', standIn({ setHash, getHashData }));
  workspaceMetadata.setApplicationNodeStr({
    WORKSPACES: [workspace('ORDERS_WS'), workspace('CLAIMS_WS')],
  });
  workspaceMetadata.setWorkspaceManager({ getContainer: () => ({ logoHandler }) });
});

const build = (Head: typeof MenuHeader) => {
  const header = new Head({ parentElem: '#HEADER_DIV', config: applicationLayout });
  header.getHeaderDOM();
  return header;
};

// Each row gives the head, the container's answer and the entry marked after the click. With
// false, MenuHeader stops in goHome and CLAIMS_WS stays marked; with true, showHome marks the
// first workspace, ORDERS_WS.
it.each([
  ['the marketplace always goes home', MarketplaceHeader, false, 'ORDERS_WS'],
  ['a screen may keep the logo to itself', MenuHeader, false, 'CLAIMS_WS'],
  ['other heads go home when the container says so', MenuHeader, true, 'ORDERS_WS'],
])('%s', async (_, Head, answer, marking) => {
  logoHandler.mockReturnValue(answer);
  build(Head);
  expect(marked()).toEqual(['CLAIMS_WS']);
  await userEvent.click(find('vq_logo'));
  expect(marked()).toEqual([marking]);
});

// GONE_WS is not among the workspaces, so the mark must come from the current workspace instead of
// the address.
it('after a link to a workspace that is gone, the one on the screen stays marked', () => {
  workspaceMetadata.setCurrentWorkspaceId('CLAIMS_WS');
  const getHashData = () => ({ WORKSPACE_ID: 'GONE_WS' });
  replace(vq, 'HashManager', standIn({ getHashData }));
  build(MenuHeader);
  expect(marked()).toEqual(['CLAIMS_WS']);
});

it('the side bar goes by where it stands, and offers the menu of a workspace that has one', async () => {
  // Only ORDERS_WS gets a menu, so the toggler must show for it and hide for CLAIMS_WS.
  menu.initalize({ MENU_METADTA: [{ item_id: 'ORDERS_WS' }] });
  build(MenuHeader);
  const toggler = find('vq-menu__ws-ws-menu-toggler');
  for (const [id, isHidden] of [
    ['ORDERS_WS', false],
    ['CLAIMS_WS', true],
  ] as const) {
    await userEvent.click(find('vq_sidebar_menu_toggler'));
    // The bar slides, so its place is polled, whereas the class of the body is expected without
    // waiting.
    await expect.poll(sideBarLeft).toBe(0);
    expect(document.body.className).toBe('no-scroll');
    await userEvent.click(find(id));
    expect(setHash).toHaveBeenLastCalledWith({ WORKSPACE_ID: id });
    expect(toggler.matches('.hidden')).toBe(isHidden);
    expect(document.body.className).toBe('');
    await expect.poll(sideBarLeft).toBeLessThan(-200);
  }
  await userEvent.click(find('vq_sidebar_menu_toggler'));
  // The position lies beside the bar, where the overlay can be hit.
  await userEvent.click(find('vq-al__menu-sidebar-overlay'), { position: { x: 350, y: 400 } });
  await expect.poll(sideBarLeft).toBeLessThan(-200);
});

// A swipe that starts 15 pixels from the left opens the bar and adds "no-scroll". Below an open
// window the class stays "modal-open", so the bar must not open there.
it.each([
  ['', 'no-scroll'],
  ['modal-open', 'modal-open'],
])('after a swipe from the edge a page with the class "%s" has "%s"', (before, after) => {
  build(MarketplaceHeader);
  document.body.className = before;
  const detail = { startX: 15, startY: 400 };
  document.dispatchEvent(new CustomEvent('swiperight', { detail }));
  expect(document.body.className).toBe(after);
});

it('the way to the menu of a workspace follows the address, too', () => {
  menu.initalize({ MENU_METADTA: [{ item_id: 'ORDERS_WS' }] });
  build(MenuHeader);
  // Changes the workspace without a click in the side bar, the way a changed address does.
  const isOffered = (workspaceId: string) => {
    showCurrentWorkspace(workspaceId);
    return !find('vq-menu__ws-ws-menu-toggler').matches('.hidden');
  };
  expect(['ORDERS_WS', 'CLAIMS_WS'].map(isOffered)).toEqual([true, false]);
  // Both answers hold for one call only, so they are set after the first expectation. The menu is
  // then an accordion, and ORDERS_WS loses the toggler it had before.
  vi.spyOn(systemPreferences, 'getRedesignVarnelInd').mockReturnValueOnce('Y');
  vi.spyOn(systemPreferences, 'getWorkspaceMenuRenderType').mockReturnValueOnce('ACCORDION');
  expect(isOffered('ORDERS_WS')).toBe(false);
});

it('a strip in the foot leads to the workspaces also below a head that lists them', async () => {
  preferences.setLayout('EXCARD');
  applicationLayout.initializeApplicationLayoutMetadata();
  const component = { COMPONENT: 'appfooter', APPLICATION_FW: 'JQTBS' } as const;
  VLCR.createInstance(component, {
    parentElem: '#FOOTER_DIV',
    config: applicationLayout,
  })?.getFooterDOM();
  // The click must set the address once; a listener bound twice would fail here.
  await userEvent.click(find('CLAIMS_WS'));
  expect(setHash).toHaveBeenCalledExactlyOnceWith({ WORKSPACE_ID: 'CLAIMS_WS' });
});

it('a long strip shows the entry of the workspace that opens', () => {
  preferences.setLayout('APP');
  applicationLayout.initializeApplicationLayoutMetadata();
  // Forty entries, WS0 to WS39, are more than the strip can show at once.
  const ids = Array.from({ length: 40 }, (_, index) => `WS${index}`);
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: ids.map((id) => workspace(id)) });
  const component = { COMPONENT: 'appfooter', APPLICATION_FW: 'JQTBS' } as const;
  const place = { parentElem: '#FOOTER_DIV', config: applicationLayout };
  VLCR.createInstance(component, place)?.getFooterDOM();
  // The last entry comes first and then the first, so the strip has to scroll both ways. The entry
  // must be fully inside the window.
  for (const id of ['WS39', 'WS0']) {
    showCurrentWorkspace(id);
    const { left, right } = find(id).getBoundingClientRect();
    expect(left >= 0 && right <= innerWidth).toBe(true);
  }
});

it.each([
  ['the escape key', () => userEvent.keyboard('{Escape}')],
  ['the way back', () => dispatchEvent(new Event('hashchange'))],
])('a side bar takes the focus, and %s closes it and returns the focus', async (_, leave) => {
  build(MarketplaceHeader);
  const opener = document.querySelector<HTMLElement>('.zav-head__menu') as HTMLElement;
  opener.focus();
  // Enter opens the bar from its focused button, and Tab must then reach the bar's close button.
  await userEvent.keyboard('{Enter}{Tab}');
  expect(document.activeElement).toBe(document.querySelector('.zav-menu__close'));
  await leave();
  expect([document.body.className, document.activeElement]).toEqual(['', opener]);
});

// The second tap must not act as a toggle and close what the first one opened.
it.each([
  [MarketplaceHeader, '.zav-head__menu'],
  [MenuHeader, '[data-item-id="vq_sidebar_menu_toggler"]'],
])('a double tap on the way to a side bar leaves it open', async (Head, way) => {
  build(Head);
  await userEvent.dblClick(document.querySelector(way) as HTMLElement);
  expect(document.body.className).toBe('no-scroll');
});

it("a double tap on the user's icon leaves open what stands behind it", async () => {
  build(MenuHeader);
  await userEvent.dblClick(find('vq-user-details'));
  expect(find('vq-user-details').ariaExpanded).toBe('true');
});

// One row presses a key on the page, the other calls offerBackKey directly.
it.each([
  ['escape key', () => userEvent.keyboard('{Escape}')],
  ['back key of the phone', offerBackKey],
])("the %s closes the user's panel", async (_, press) => {
  build(MenuHeader);
  await userEvent.click(find('vq-user-details'));
  await press();
  expect(find('vq-user-details').ariaExpanded).toBe('false');
});

it('the logo of a card layout leaves the only workspace as it is', async () => {
  preferences.setLayout('CARD');
  applicationLayout.initializeApplicationLayoutMetadata();
  // With a single workspace, going home leads to the workspace already open, so its title must
  // stay.
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: [workspace('ORDERS_WS')] });
  const component = { COMPONENT: 'cardheader', APPLICATION_FW: 'JQTBS' } as const;
  const place = { parentElem: '#HEADER_DIV', config: applicationLayout };
  VLCR.createInstance(component, place)?.getHeaderDOM();
  showCurrentWorkspace('ORDERS_WS');
  logoHandler.mockReturnValue(true);
  await userEvent.click(find('vq_logo'));
  expect(find('vq-ws-title').textContent).toBe('ORDERS_WS');
});

it('a double tap opens the preferences of the user once', async () => {
  replace(vq, 'showPreferences', vi.fn());
  build(MenuHeader).menuToggler();
  // Waits until the bar stands still, so that both taps hit the entry.
  await expect.poll(sideBarLeft).toBe(0);
  await userEvent.dblClick(
    document.querySelector('.vq-side-bar [data-item-id="vq_pref"]') as Element,
  );
  expect(vq.showPreferences).toHaveBeenCalledOnce();
});

it('who moves on from a side bar by keyboard leaves it', async () => {
  build(MarketplaceHeader);
  await userEvent.click(document.querySelector('.zav-head__menu') as HTMLElement);
  // Shift and Tab move the focus backwards out of the bar, which must close it and free the page.
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
  expect(document.body.className).toBe('');
});

it('a double tap beside an open side bar closes it, and leaves the page below alone', async () => {
  const header = build(MenuHeader);
  const openOrder = vi.fn();
  const content = document.querySelector('#CONTENT_DIV') as HTMLElement;
  // Makes the content reach below the point that is tapped.
  content.style.height = '600px';
  content.addEventListener('click', openOrder);
  header.menuToggler();
  const where = { position: { x: 350, y: 400 } };
  // The first tap closes the bar, so the second could land on the content under it.
  await userEvent.dblClick(find('vq-al__menu-sidebar-overlay'), where);
  expect([document.body.className, openOrder.mock.calls]).toEqual(['', []]);
  // A later single tap does reach the content, which proves that the listener works and the
  // silence before meant something.
  await userEvent.click(content, { position: { x: 350, y: 350 } });
  expect(openOrder).toHaveBeenCalledOnce();
});

it("the phone's back key closes a side bar, and leaves the screen below as it is", () => {
  vi.spyOn(VarnelDeviceManager.getInstance(), 'getPlatform').mockReturnValue('Android');
  vi.spyOn(navigation, 'canGoBack', 'get').mockReturnValue(true);
  // Replaces the real step back, which would leave the test page.
  const back = vi.spyOn(history, 'back').mockReturnValue();
  build(MenuHeader).menuToggler();
  // The first press is used up by the bar, with no step back; the second finds nothing open and
  // goes back once.
  onBackKeyDown();
  expect([document.body.className, back.mock.calls.length]).toEqual(['', 0]);
  onBackKeyDown();
  expect(back).toHaveBeenCalledOnce();
});

it('the head of a wide screen names a user whose details come late', async () => {
  // The details count as requested before the header is built, and arrive reports them later.
  const arrive = markAppDetailsRequested();
  build(MarketplaceHeader);
  // The helper now answers "userName Ravi" for the key "userName", so the text can appear only if
  // the bar is drawn again.
  engine.registerHelper({ getValueForKey: (key: string) => `${key} Ravi` });
  arrive();
  const bar = () => document.querySelector('.zav-main-bar')?.textContent;
  await expect.poll(bar).toContain('userName Ravi');
});

it("the workspace's own menu slides out of the way and back", async () => {
  menu.initalize({ MENU_METADTA: [{ item_id: 'ORDERS_WS' }] });
  workspaceMetadata.setCurrentWorkspaceId('ORDERS_WS');
  build(MenuHeader);
  document
    .querySelector('#CONTENT_DIV')
    ?.insertAdjacentHTML('beforeend', '<div data-item-id="vq-menuBar">Deliveries</div>');
  for (const isShown of [false, true]) {
    await userEvent.click(find('vq-menu__ws-ws-menu-toggler'));
    // The sliding animation writes a height into the style and removes it at the end, so its
    // absence means that the menu has come to rest.
    await expect.poll(() => find('vq-menuBar').getAttribute('style')).not.toMatch(/height/);
    expect(find('vq-menuBar').checkVisibility()).toBe(isShown);
  }
});

it('a head sticks below 75 pixels, and stays as it is behind a window', async () => {
  const content = document.querySelector('#CONTENT_DIV') as HTMLElement;
  // Gives the page enough height to scroll.
  content.style.height = '3000px';
  stickWhenScrolled(['#CONTENT_DIV']);
  const isStickyAt = async (top: number) => {
    scrollTo(0, top);
    await nextEvent(window, 'scroll');
    return content.matches('.vq-sticky_header');
  };
  // The limit itself doesn't count: 75 is not sticky, 76 is.
  expect(await isStickyAt(75)).toBe(false);
  expect(await isStickyAt(76)).toBe(true);
  document.body.className = 'modal-open';
  // At the top the head would let go, but the covered page keeps the earlier state.
  expect(await isStickyAt(0)).toBe(true);
  document.body.className = '';
  // The page is already at 0, and scrolling there again would fire no event, so it moves to 1.
  expect(await isStickyAt(1)).toBe(false);
});

it.each([
  ['', 'auto'],
  ['no-scroll', 'hidden'],
  ['modal-open', 'hidden'],
])('a page with a drawer and the class "%s" has the overflow %s', (className, overflow) => {
  // The drawer must be in the page, because the expected overflow is that of a page with one.
  build(MenuHeader);
  document.body.className = className;
  expect(getComputedStyle(document.body).overflowY).toBe(overflow);
});
