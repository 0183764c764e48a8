/*
 * Browser tests that draw workspace menus from the real templates, tap their entries and check
 * what runs. Most tests call open, which renders a template into a fresh host and hands it to
 * showMenu; two build a WorkspaceContainer instead. Handlers, text bundles, preferences and the
 * current workspace are shared registries, so a test registers what it needs before it draws or
 * taps. The entries are plain objects from the entry helper, and ids read back from the page show
 * their order.
 */
import 'templates:jqtbs_UITEMPLATES';
import { beforeEach, expect, it, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { VWMC, VWMH } from '#core/registries/menuHandlers';
import { VRB } from '#core/texts/resourceBundle';
import { $ } from '#kit/document/jquery';
import { launchState } from '#kit/layouts/launchState';
import '#kit/viewBase';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import { templates } from '#workspace/templates/engine';
import '../../layouts/parentLayout';
import { usePrecompiledTemplates } from '../../views/viewFixture';
import { WorkspaceContainer } from './workspaceContainer';
import { showMenu } from './workspaceMenu';

/**
 * Without overrides an entry is labelled and belongs to the left slot. Its id doubles as its text
 * key, so it is also the text expected where no bundle translates it.
 */
const entry = (item_id: string, more = {}) => ({
  item_id,
  display_key_nm: item_id,
  label_ind: 'Y',
  block_position: 'LEFT',
  ...more,
});

/**
 * Replaces the whole body, so nothing drawn by an earlier test can be found. A template that isn't
 * registered gives an empty menu, which then fails in the assertions of the test.
 */
function open(template: 'menuLayer' | 'accordionMenu', child_nodes: object[]): JQuery {
  document.body.innerHTML = '<div id="host"></div>';
  const markup = templates[template]?.({ bundle_key: 'menu', child_nodes }) ?? '';
  showMenu($('#host'), markup);
  return $('#host');
}

/**
 * Joins the ids in document order, so one string checks both presence and order: links A, B and C
 * give "ABC".
 */
const idsIn = (selector: string) =>
  Array.from(document.querySelectorAll(`${selector} a`), (link) =>
    link.getAttribute('data-item-id'),
  ).join('');
/**
 * A tap at an id that isn't on the page does nothing, so a test has to assert the effect of the
 * tap.
 */
const tap = (id: string) => document.querySelector<HTMLElement>(`a[data-item-id="${id}"]`)?.click();

beforeEach(() => {
  vi.spyOn(LOGGER, 'info').mockReturnValue();
  vi.spyOn(workspaceMetadata, 'getCurrentWorkspaceId').mockReturnValue('ORDERS_WS');
  globalThis.MENUCLICKTIMESET = 0;
});

// Only a bar is reversed, because showMenu asks for both a bar and a right-to-left language. The
// accordion therefore keeps ABC in the same language in which the bar shows CBA.
it.each([
  ['menuLayer', false, 'ABC'],
  ['menuLayer', true, 'CBA'],
  ['accordionMenu', true, 'ABC'],
] as const)('%s, from right to left: %s, has its left entries in the order', (...given) => {
  const [template, isRightToLeft, order] = given;
  preferences.setLangDirectionRTL(isRightToLeft);
  // The slot depends on the exact spelling of the position: "left" in small letters is expected in
  // the right slot, next to neither A, B nor C.
  open(template, [
    ...['A', 'B', 'C'].map((id) => entry(id)),
    entry('D', { block_position: 'CENTER' }),
    entry('E', { block_position: 'left' }),
  ]);
  expect(['#nav-left', '#nav-center', '#nav-right'].map(idsIn)).toEqual([order, 'D', 'E']);
  preferences.setLangDirectionRTL(false);
});

// The marked entry takes its whole list with it, since showMenu removes the closest ul. Y goes
// too, although nothing marks Y itself, while the parent O stays: hence ABCXO.
it('shows the texts of its bundle at every depth, and leaves out a list that is marked so', () => {
  VRB.addBundle('menu', { B: '<b>Bids</b>', X: 'News' });
  const hidden = [entry('OTHER_SERVICES_CUSTOM'), entry('Y')];
  const inner = entry('B', { child_nodes: [entry('C', { child_nodes: [entry('X')] })] });
  const menu = open('menuLayer', [
    entry('A', { child_nodes: [inner] }),
    entry('O', { child_nodes: hidden }),
  ]);
  expect(idsIn('#host')).toBe('ABCXO');
  // The bundle text of B is inserted as markup, so its b element exists in the page and can be
  // searched for.
  expect(menu.find('b').text()).toBe('Bids');
  expect(menu.find('.workspace_label-X').text()).toBe('News');
  expect(menu.find('.navbar-header').hasClass('ORDERS_WS')).toBe(true);
});

it('an entry shows its icon, which names it if nothing else does', () => {
  const menu = open('menuLayer', [
    entry('Bids', { icon_ind: 'Y' }),
    entry('Sales', { icon_ind: 'Y', label_ind: 'N' }),
  ]);
  // The smaller side is compared, so an icon that has collapsed in just one direction fails as
  // well.
  for (const icon of menu.find('.workspace_icon-default')) {
    const { width, height } = icon.getBoundingClientRect();
    expect(Math.min(width, height)).toBeGreaterThan(15);
  }
  const [bids, sales] = menu.find('a');
  expect(bids).toHaveAccessibleName('Bids');
  expect(sales).toHaveAccessibleName('Sales');
});

it('an accordion opens its branches, also by a double tap, and runs its leaves', async () => {
  const run = vi.fn();
  VWMH.registerHandler('B', VWMC.EVENT_CLICK, run);
  open('accordionMenu', [
    entry('A', { child_nodes: [entry('B', { od_product_code: 'P', container_id: 'C' })] }),
  ]);
  const branch = document.querySelector('.accordion-children');
  // Both clicks reach the page. If the second one toggled the branch again, it would end closed
  // and lack accordion-up.
  await userEvent.dblClick(branch?.querySelector('a') as Element);
  expect(branch?.className).toContain('accordion-up');
  expect(branch?.querySelector('.sub-accordion-menu-show')).not.toBeNull();
  // The leaf lies inside the branch, so its click would bubble up and close it. The handler on the
  // leaf stops the event, and the branch is still open afterwards.
  tap('B');
  expect(branch?.className).toContain('accordion-up');
  expect(run).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ wsId: 'ORDERS_WS', productCode: 'P', containerId: 'C' }),
  );
});

it('two quick taps at a shortcut launch its app once if the user stays, and fetch the list of apps once', async () => {
  workspaceMetadata.setControllerUrl('/MenuServlet');
  await commands.answerRequests('/MenuServlet', {
    body: JSON.stringify({ ALL_APPS: [{ APP_ID: 7 }, { APP_ID: 8 }] }),
  });
  const launched = vi.fn();
  launchState.appClickHandler = launched;
  open('menuLayer', [
    entry('R', { app_shortcut_id: 8 }),
    entry('S', { app_shortcut_id: 7 }),
    entry('T', { app_shortcut_id: 'GONE' }),
  ]);
  // Queued after open, because showMenu reads the workspace id too and would use up a value. The
  // next two reads give CLAIMS_WS and later ones ORDERS_WS, as if the user had moved on after
  // tapping R, so app 8 must not launch.
  vi.mocked(workspaceMetadata.getCurrentWorkspaceId).mockReturnValueOnce('CLAIMS_WS');
  vi.mocked(workspaceMetadata.getCurrentWorkspaceId).mockReturnValueOnce('CLAIMS_WS');
  tap('R');
  tap('S');
  tap('S');
  await vi.waitFor(() => expect(launched).toHaveBeenCalledExactlyOnceWith({ APP_ID: 7 }));
  // The list of apps has arrived by now, so the second launch is expected at once, without
  // waiting.
  tap('S');
  expect(launched).toHaveBeenCalledTimes(2);
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  // No app in the list has the id GONE, so the tap logs an error instead of launching.
  tap('T');
  expect(error).toHaveBeenCalledOnce();
  expect(await commands.requestsSeen('/MenuServlet')).toHaveLength(1);
});

it('the entries that a script adds to a menu run, and the others still run once', async () => {
  usePrecompiledTemplates();
  document.body.innerHTML = '<main></main>';
  const elem = document.querySelector('main');
  const workspace = new WorkspaceContainer({ elem, WORKSPACE_ID: 'ORDERS_WS', uData: {} });
  const run = vi.fn();
  for (const id of ['A', 'B']) VWMH.registerHandler(id, VWMC.EVENT_CLICK, () => run(id));
  const child_nodes = [entry('A')];
  await workspace.applyTemplate(templates.menuLayer?.({ bundle_key: 'menu', child_nodes }) ?? '');
  // The listeners sit on the parents of the links that existed when they were bound, so a link
  // appended later does nothing until the menu is bound again.
  workspace.parentEle.find('#nav-left').append('<li><a data-item-id="B">Bids</a></li>');
  await workspace.addClickToMenu();
  tap('A');
  tap('B');
  await workspace.executeWSMenuHandler('A');
  // Binding again first takes off the old listener, so the tap at A counts once. The last A comes
  // from executeWSMenuHandler, which needs no tap.
  expect(run.mock.calls.flat()).toEqual(['A', 'B', 'A']);
});

it('a widget can open after its user has left the workspace for the landing page', () => {
  usePrecompiledTemplates();
  document.body.innerHTML = '<main></main>';
  new WorkspaceContainer({ elem: document.querySelector('main'), WORKSPACE_ID: 'A', uData: {} });
  // Takes the workspace's elements away without telling the container. Asking for the widget
  // container must then give undefined rather than throw.
  $('main').empty();
  expect(workspaceMetadata.getCurrentWorkspace()?.getWidgetContainer?.()).toBeUndefined();
});
