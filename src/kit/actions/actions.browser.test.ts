import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { page as appPage } from '#core/server/page';
import { container } from '#device/container/container';
import { hasSignedOn } from '#device/signOn/signOnAnswer';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import { cleanMarkup } from '../document/markup/cleanMarkup';
import { holdStep } from '../leaving/leavingFixture';
import './addresses';
import { openNewWindow } from './openNewWindow';
import { addOperations } from './operations';

const openInApp = vi.fn();
const openTab = vi.spyOn(window, 'open');

beforeEach(() => {
  container.openBrowser = openInApp;
  openTab.mockReturnValue(null);
});

afterEach(() => {
  vi.clearAllMocks();
  vi.unstubAllGlobals();
  vq.systempreferences = undefined;
  history.replaceState(null, '', location.pathname + location.search);
});

const setHybrid = (isHybrid: boolean) => {
  vq.systempreferences = { isHybrid: () => isHybrid } as typeof vq.systempreferences;
};

const opened = () => [...openInApp.mock.calls, ...openTab.mock.calls].map(([address]) => address);

async function tapLink(address: string): Promise<void> {
  document.body.innerHTML = `<a href="${address}">Go</a>`;
  await userEvent.click(page.getByText('Go'));
}

it.each([
  ['https://market.test/faq', ['https://market.test/faq'], ''],
  ['#WORKSPACE_ID=ORDERS_WS', [], '#WORKSPACE_ID=ORDERS_WS'],
  ['#', [], '#TAB=2'],
  ['', [], '#TAB=2'],
  ['javascript:window.hit=1', [], '#TAB=2'],
  ['/fulfilment/home', ['https://zav.test/fulfilment/home'], '#TAB=2'],
])('on the phone a link to "%s" opens %j', async (address, expected, hash) => {
  vi.stubGlobal('getDomainUrl', () => 'https://zav.test/fulfilment/');
  setHybrid(true);
  location.hash = '#TAB=2';
  await tapLink(address);
  expect(opened()).toEqual(expected);
  expect(location.hash).toBe(hash || '#TAB=2');
  expect(openTab).not.toHaveBeenCalled();
  expect(window).not.toHaveProperty('hit');
});

it.each([
  ['#WORKSPACE_ID=ORDERS_WS', true],
  ['#', false],
])('with the control key, the browser opens a link to %s elsewhere: %s', (address, isLeft) => {
  setHybrid(false);
  document.body.innerHTML = `<a href="${address}">Go</a>`;
  const link = document.querySelector('a');
  link?.addEventListener('click', (event) => {
    expect.soft(event.defaultPrevented).toBe(!isLeft);
    event.preventDefault();
  });
  link?.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, ctrlKey: true }));
  expect(location.hash).toBe('');
});

it.each([
  ['{}', ['/fulfilment/logout.jsp?url=x']],
  ['{"Status":"Session invalid"}', []],
])('a link to the logout page is followed only in its own session: %s', async (body, expected) => {
  const leave = vi.spyOn(appPage, 'replace').mockReturnValue();
  const open = vi.spyOn(appPage, 'open').mockReturnValue();
  localStorage.setItem('response', 'of this user');
  vq.systempreferences = systemPreferences;
  await commands.answerRequests('/controller', { body });
  workspaceMetadata.setControllerUrl('/controller');
  await tapLink('/fulfilment/logout.jsp?url=x');
  await vi.waitFor(() => expect(open.mock.calls.length + leave.mock.calls.length).toBe(1));
  expect(open.mock.calls).toEqual(expected.map((path) => [new URL(path, location.href).href]));
  expect(hasSignedOn()).toBe(false);
  for (const spy of [leave, open]) spy.mockRestore();
});

it('in a browser other sites get a tab that cannot reach the app', async () => {
  setHybrid(false);
  await tapLink('https://market.test/faq');
  expect(openTab.mock.calls).toEqual([['https://market.test/faq', '_blank', 'noopener']]);
});

it.each([
  ['https://market.test/file', true],
  ['/own/file', false],
  ['data:text/plain,file', false],
  ['tel:1800', false],
  ['mailto:help@market.test', false],
])('the guard takes a download link to %s: %s', (address, isTaken) => {
  setHybrid(true);
  document.body.innerHTML = `<a download href="${address}">Go</a>`;
  const link = document.querySelector('a');
  link?.addEventListener('click', (event) => {
    expect.soft(event.defaultPrevented).toBe(isTaken);
    event.preventDefault();
  });
  link?.click();
  expect(opened()).toEqual(isTaken ? [address] : []);
});

/** Says whether the browser would have followed the link under the pointer. */
function isFollowed(type: 'click' | 'auxclick'): boolean {
  const isWheel = type === 'auxclick';
  const click = new MouseEvent(type, { bubbles: true, cancelable: true, button: isWheel ? 1 : 0 });
  let isFollowed = false;
  const notice = (event: Event) => {
    isFollowed = !event.defaultPrevented;
    event.preventDefault();
  };
  document.body.addEventListener(type, notice, { once: true });
  document.querySelector(':any-link')?.dispatchEvent(click);
  return isFollowed;
}

it.each([
  '<a data-toggle="tab" data-slide="next" data-place="1" href="@">Go</a>',
  '<a download target="_top" href="\n@">Go</a>',
  '<svg><a href="@"><text>Go</text></a></svg>',
  '<svg><a xlink:href="@"><text>Go</text></a></svg>',
  '<map name="m"><area shape="default" alt="Go" href="@"></map>',
])('no tap gives the view to another site: %s', (markup) => {
  const address = 'https://market.test/faq';
  document.body.innerHTML = markup.replace('@', address);
  setHybrid(false);
  expect(isFollowed('click')).toBe(false);
  setHybrid(true);
  expect([isFollowed('click'), isFollowed('auxclick')]).toEqual([false, false]);
  expect(opened()).toEqual([address, address, address]);
});

it.each([
  ['_TOP', true],
  ['_blank', false],
])('a link to an own page with the target %s waits for the user: %s', (target, isHeld) => {
  setHybrid(false);
  holdStep();
  document.body.innerHTML = `<a target="${target}" href="/own/page">Go</a>`;
  expect(isFollowed('click')).toBe(!isHeld);
});

it('a link to this page with its whole address only opens another screen', () => {
  setHybrid(false);
  document.body.innerHTML = `<a href="${location.href}#TAB=3">Go</a>`;
  expect(isFollowed('click')).toBe(false);
  expect([location.hash, appPage.isGoingOn]).toEqual(['#TAB=3', false]);
});

it('a link to a place in its text scrolls there, and one without a place does nothing', async () => {
  history.replaceState(null, '', '#TAB=2');
  const text = '<a href="#a%20b">Go</a> <a href="#gone">Gone</a><p style="height: 3000px"></p>';
  document.body.innerHTML = `<div id="a b"></div><div>${text}<h2 id="a b">Prices</h2></div>`;
  await userEvent.click(page.getByText('Gone'));
  expect(scrollY).toBe(0);
  await userEvent.click(page.getByText('Go', { exact: true }));
  expect(scrollY).toBeGreaterThan(1000);
  expect(location.hash).toBe('#TAB=2');
});

it('only a control of the app keeps an address for itself', () => {
  const link = '<a data-place="1" href="#TAB=3">Go</a>';
  for (const [markup, isTaken] of [
    [link, false],
    [cleanMarkup(link), true],
  ] as const) {
    document.body.innerHTML = markup;
    expect(isFollowed('click')).toBe(!isTaken);
    expect(location.hash).toBe(isTaken ? '#TAB=3' : '');
  }
});

it('help pages open in a window, nothing else does', () => {
  setHybrid(true);
  openNewWindow('help_files/orders.html', 'helpwin', 'width=300');
  openNewWindow('confirm.jsp', 'print');
  const address = new URL('help_files/orders.html', document.baseURI).href;
  expect(openInApp.mock.calls).toEqual([[address, '_blank', 'width=300']]);
});

it('a double tap opens one window, and taps on two links open both', async () => {
  setHybrid(true);
  const operation = vi.fn();
  addOperations({ order: operation });
  document.body.innerHTML = `
    <a href="https://news.test"><i>News</i></a>
    <a href="#" data-zav-do="order"><i>Order</i></a>`;
  await userEvent.dblClick(page.getByText('News'));
  await userEvent.dblClick(page.getByText('Order'));
  expect(opened()).toEqual(['https://news.test']);
  expect(operation).toHaveBeenCalledOnce();
  const hasty = new MouseEvent('click', { bubbles: true, cancelable: true, detail: 2 });
  document.querySelector('i')?.dispatchEvent(hasty);
  expect(opened()).toHaveLength(2);
});

it('a control runs the operation that it names', async () => {
  const operation = vi.fn();
  addOperations({ order: operation });
  document.body.innerHTML = `
    <a href="#" data-zav-do="order" data-zav-arg="7"><i>Order</i></a>
    <a href="#" data-zav-do="constructor">Other</a>`;
  await userEvent.click(page.getByText('Order'));
  await userEvent.click(page.getByText('Other'));
  expect(operation.mock.calls).toEqual([['7', page.getByText('Order').element().closest('a')]]);
});
