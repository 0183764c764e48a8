/*
 * Checks how a workspace's name gets into the page's title, and a number onto an entry of its
 * menu. Both tests start from workspaces W1 and W2 and a page drawn anew, so no title or badge
 * carries over.
 */
import { beforeEach, expect, it } from 'vitest';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { displayNotificationBadge } from '../notices/notificationBadge';
import { updateWorkspaceTitle } from './workspaceTitle';

beforeEach(() => {
  const workspace = (WORKSPACE_ID: string) => ({
    WORKSPACE_ID,
    WORKSPACE_DISPLAY_NM: `<i>${WORKSPACE_ID}</i>`,
    WD_CHANNEL_ID: 'A',
  });
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: ['W1', 'W2'].map(workspace) });
  workspaceMetadata.setCurrentWorkspaceId('W1');
  document.body.innerHTML = `
    <h1 data-item-id="vq-ws-title">Zav</h1>
    <div data-item-id="vq-menuBar"><div class="W1"><a data-item-id="M1">Open</a></div></div>`;
});

it('the title names a workspace as typed', () => {
  const title = document.querySelector('h1') as HTMLElement;
  updateWorkspaceTitle('W2');
  expect(title.textContent).toBe('<i>W2</i>');
  updateWorkspaceTitle();
  expect(title.textContent).toBe('<i>W1</i>');
  // An unknown id finds no workspace, so the title keeps the name from the call before.
  updateWorkspaceTitle('OTHER');
  expect(title.textContent).toBe('<i>W1</i>');
  updateWorkspaceTitle('', document.createElement('img'));
  expect(title.innerHTML).toBe('<img>');
});

it('an entry of the current menu has one badge', () => {
  expect(displayNotificationBadge('W1', 'M1', 3)).toBe(true);
  expect(displayNotificationBadge('W1', 'M1', 5)).toBe(true);
  // W1 is the current workspace and the only one with a menu here, so W2 is refused.
  expect(displayNotificationBadge('W2', 'M1', 7)).toBe(false);
  expect(displayNotificationBadge('W1', 'M2', 7)).toBe(false);
  // `Open35` would mean that the second badge was added beside the first.
  expect(document.querySelector('[data-item-id=M1]')?.textContent).toBe('Open5');
});
