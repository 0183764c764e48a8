/*
 * Checks what ApplicationContainer puts on the screen for a given id, launch data and list of
 * workspaces. openPage builds a container on mocked metadata, a test calls switchWorkspace or
 * logoHandler on it, and outcome reads back the workspaces asked for and the text shown. The mocks
 * at the top serve the whole file, so their calls are cleared before each test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { CommManager } from '#core/bus/commManager';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { VGH } from '#core/registries/globalHandlers';
import { vq } from '#core/root';
import type { LandingPageName } from '#metadata/holders/applicationLayout';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import { systemPreferences } from '#metadata/preferences/preferences';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import { ApplicationContainer } from './applicationContainer';

const wsSelectionHandler = vi.fn();
const handleWsLaunch = vi.fn();
const switched = vi.fn();
CommManager.registerHandler('onWorkspaceSwitch', 'test', undefined, (data) => switched(data));

class Cards {
  /**
   * The word left in the element is how outcome recognises the landing page.
   */
  constructor({ elem }: { elem: Element }) {
    elem.append('cards');
  }
}
VLCR.registerCmp({ COMPONENT: 'CARDMASTER', APPLICATION_FW: 'JQTBS' }, Cards);

let container: ApplicationContainer;

function openPage(workspaces: WorkspaceDefinition[], landingPage?: LandingPageName): void {
  vi.spyOn(workspaceMetadata, 'getWorkspaces').mockReturnValue(workspaces);
  // Without a landingPage argument, the container finds none required and gets no name for one.
  vi.spyOn(applicationLayout, 'isLandingPageRequired').mockReturnValue(Boolean(landingPage));
  vi.spyOn(applicationLayout, 'getLandingPageComponentName').mockReturnValue(landingPage);
  const elem = document.createElement('div');
  // Removes the page of the test before, so that the selectors find only the new container.
  document.body.replaceChildren(elem);
  container = new ApplicationContainer({ elem, config: applicationLayout });
}

const workspace = (WORKSPACE_ID: string, more = {}): WorkspaceDefinition => ({
  WORKSPACE_ID,
  SYSTEM_WORKSPACE_IND: 'Y',
  ...more,
});

/** The workspaces asked for, and what stands on the screen. */
const outcome = () => [
  wsSelectionHandler.mock.calls.map(([{ WORKSPACE_ID }]) => WORKSPACE_ID).join(),
  document.querySelector('#applicationContainer')?.textContent,
];

beforeEach(() => {
  vi.clearAllMocks();
  workspaceMetadata.setWorkspaceManager({
    wsSelectionHandler,
    handleWsLaunch,
    leaveWorkspace() {},
  } as object);
  // Starts as true, so a test that opens a workspace shows that the switch clears it.
  workspaceMetadata.setCardMasterScreen(true);
  systemPreferences.setDesignVarnelInd('N');
});

// Each row holds the workspace ids, the arguments of switchWorkspace and the expected outcome. The
// first two rows pass the same arguments, but with A alone the container opens A instead of the
// landing page. In the last row the id A is unknown, yet it isn't treated as lost because the list
// is empty.
it.each<[string, string[], unknown[], string[]]>([
  ['the landing page', ['A', 'B'], ['CARDMASTER', {}], ['', 'cards']],
  ['the only workspace instead', ['A'], ['CARDMASTER', {}], ['A', '']],
  ['the workspace of the address', ['A', 'B'], ['B', { WORKSPACE_ID: 'B' }], ['B', '']],
  ['a workspace that is asked for as such', ['A', 'B'], ['A', {}, true], ['A', '']],
  ['the landing page when there is nothing else', [], ['A', { tabId: '1' }], ['', 'cards']],
])('opens %s', (_, ids, given, expected) => {
  openPage(
    ids.map((id) => workspace(id)),
    'CARDMASTER',
  );
  container.switchWorkspace(...(given as Parameters<typeof container.switchWorkspace>));
  expect(outcome()).toEqual(expected);
  const isLandingPage = expected[1] === 'cards';
  expect(workspaceMetadata.isCardMasterScreen()).toBe(isLandingPage);
  // The landing page returns before the event is raised, so only a workspace announces the switch.
  expect(switched).toHaveBeenCalledTimes(isLandingPage ? 0 : 1);
});

it('an unknown id leaves the screen as it is, and opens the first one at the start', () => {
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  openPage([workspace('A')], 'CARDMASTER');
  container.switchWorkspace('C', { WORKSPACE_ID: 'C' });
  expect(handleWsLaunch).toHaveBeenCalledExactlyOnceWith({});
  container.switchWorkspace('A', { WORKSPACE_ID: 'A' });
  // This text would vanish if the unknown id cleared the screen.
  document.querySelector('#applicationContainer')?.append('orders');
  switched.mockClear();
  container.switchWorkspace('C', { WORKSPACE_ID: 'C' });
  expect(document.querySelector('#applicationContainer')?.textContent).toContain('orders');
  // The one call dates from the first unknown id, when no workspace was open. The second has added
  // none.
  expect(handleWsLaunch).toHaveBeenCalledOnce();
  expect(switched).not.toHaveBeenCalled();
});

it('a handler or a page may take the screen of a workspace, a script may not', async () => {
  const handle = vi.fn();
  VGH.registerHandler('openMail', handle);
  VGH.registerHandler('failing', () => {
    throw new Error('The script has a mistake.');
  });
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  // The index becomes the id: W0 has a registered handler, W1 a page, W2 a script address, W3 a
  // name that nobody registered and W4 a handler that throws.
  const handlers = [
    ...['openMail', 'pages/news.html'],
    ...['javascript:alert(1)//', 'unknownHandler', 'failing'],
  ];
  openPage(
    handlers.map((handler, index) =>
      workspace(`W${index}`, { WORKSPACE_ACTIVATE_HANDLER: handler }),
    ),
  );
  container.switchWorkspace('W0');
  expect(handle.mock.lastCall?.[0]).toMatchObject({ WORKSPACE_ID: 'W0', uData: {} });
  vi.spyOn(applicationLayout, 'getHeaderComponentName').mockReturnValue('cardheader');
  document.body.insertAdjacentHTML(
    'beforeend',
    '<div id="HEADER_DIV"><b data-item-id="vq-ws-title"></b></div>',
  );
  container.switchWorkspace('W1');
  // The definition has no name of its own, so the header shows the id.
  expect(document.querySelector('b')?.textContent).toBe('W1');
  const shown = () => document.querySelector('iframe')?.getAttribute('src');
  await expect.poll(shown).toBe('pages/news.html');
  expect(switched).not.toHaveBeenCalled();
  for (const id of ['W2', 'W3', 'W4']) container.switchWorkspace(id);
  // W2, W3 and W4 open as ordinary workspaces, and the frame of W1 has gone with the clearing of
  // the screen.
  expect(outcome()).toEqual(['W2,W3,W4', '']);
  expect(document.querySelector('iframe')).toBeNull();
});

// Each row gives the registered entry, the value returned and how often the hash is set. A
// function replaces the way home, so it returns true with a count of 0.
it.each([
  [undefined, true, 1],
  [false, false, 0],
  [() => {}, true, 0],
  ['text', undefined, 0],
])('the logo leads home unless a screen decides otherwise: %s', (entry, answer, timesHome) => {
  const setHash = vi.fn();
  replace(vq, 'HashManager', standIn({ setHash }));
  VGH.registerHandler('clickheaderlogo', entry);
  openPage([workspace('A')]);
  expect(container.logoHandler()).toBe(answer);
  expect(setHash).toHaveBeenCalledTimes(timesHome);
});
