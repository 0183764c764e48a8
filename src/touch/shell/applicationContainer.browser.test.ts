import { beforeEach, expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { $ } from '#kit/document/jquery';
import '#kit/viewBase';
import { applicationLayout } from '#metadata/holders/applicationLayout';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import '../layouts/card/cardMaster';
import { usePrecompiledTemplates } from '../templateFixture';
import { ApplicationContainer } from './applicationContainer';

const wsSelectionHandler = vi.fn();
const leaveWorkspace = vi.fn();
const handleWsLaunch = vi.fn();

const workspaces: WorkspaceDefinition[] = [
  {
    WORKSPACE_ID: 'A',
    WORKSPACE_DISPLAY_NM: '<i>Orders</i> &amp; more',
    SYSTEM_WORKSPACE_IND: 'Y',
  },
  { WORKSPACE_ID: 'B', WORKSPACE_DISPLAY_NM: 'Claims', SYSTEM_WORKSPACE_IND: 'Y' },
];

let container: ApplicationContainer;

const cards = () => [...document.querySelectorAll<HTMLElement>('.workspaceIconBlock')];
const opened = () => wsSelectionHandler.mock.calls.map(([{ WORKSPACE_ID }]) => WORKSPACE_ID);

beforeEach(() => {
  vi.restoreAllMocks();
  vi.clearAllMocks();
  usePrecompiledTemplates();
  vi.spyOn(workspaceMetadata, 'getWorkspaces').mockReturnValue(workspaces);
  vi.spyOn(applicationLayout, 'getLandingPageComponentName').mockReturnValue('CARDMASTER');
  workspaceMetadata.setWorkspaceManager({
    wsSelectionHandler,
    leaveWorkspace,
    handleWsLaunch,
  } as object);
  const elem = document.createElement('div');
  document.body.replaceChildren(elem);
  container = new ApplicationContainer({ elem, config: applicationLayout });
  container.switchWorkspace('CARDMASTER');
});

it('the landing page has a card with the name of each workspace, which opens it', () => {
  expect(cards().map((card) => card.textContent.trim())).toEqual([
    '<i>Orders</i> & more',
    'Claims',
  ]);
  expect(document.querySelector('#CARDMASTER_WORKSPACE_CONTAINER')).not.toBeNull();
  const address = location.href;
  leaveWorkspace.mockClear();
  cards()[1]?.click();
  expect(opened()).toEqual(['B']);
  expect(leaveWorkspace).toHaveBeenCalledOnce();
  expect(cards()).toEqual([]);
  expect(location.href).toBe(address);
});

it('an unknown id leaves the screen as it is, and opens the first one at the start', () => {
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  container.switchWorkspace('NOWHERE');
  expect(cards()).toHaveLength(2);
  expect(opened()).toEqual([]);
  expect(error).toHaveBeenCalledOnce();
  expect(handleWsLaunch).not.toHaveBeenCalled();
  const elem = document.createElement('div');
  new ApplicationContainer({ elem, config: applicationLayout }).switchWorkspace('NOWHERE');
  expect(handleWsLaunch).toHaveBeenCalledExactlyOnceWith({});
});

it('what leaves the screen ends', () => {
  const ended = vi.fn();
  container.switchWorkspace('A');
  $('<p>').on('destroyed', ended).appendTo('#applicationContainer');
  container.switchWorkspace('B');
  expect(ended).toHaveBeenCalledOnce();
});
