import { beforeEach, expect, it, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';
import { launchState } from '#kit/layouts/launchState';
import { appContainers } from '#metadata/holders/appContainers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { usePrecompiledTemplates } from '../templateFixture';
import { requestsSent, showView } from '../views/viewFixture';
import { AppView } from './appView';

const app = (APP_ID: string, IS_FAV_APP: Flag = 'N') => ({
  APP_ID,
  IS_FAV_APP,
  APP_TYPE: 'WORKSPACE',
  WORKSPACE_ID: `${APP_ID}_WS`,
  APP_DISPLAY_NM_KEY: `LBL_${APP_ID}`,
});

const container = (...CHILD_APPS: object[]) => ({ W1: { BUNDLE_KEY: 'apps', CHILD_APPS } });

const answer = (...replies: object[]) =>
  commands.answerRequests('/records', ...replies.map((one) => ({ body: JSON.stringify(one) })));

const find = (selector: string) => document.querySelector(selector) as HTMLElement;
const shown = () => [...document.querySelectorAll('.x-app-icon')].map(({ id }) => id);
const offered = () =>
  [...document.querySelectorAll<HTMLElement>('.vq-fav-apps-modal')].map(
    ({ dataset }) => dataset.appId,
  );

function show(...apps: object[]): void {
  appContainers.setAppContainerMetadta(container(...apps));
  const { view, host } = showView(AppView, { VIEW_ID: 'V1', FLD_VIEW_TYPE: 'APP' });
  host.append(view.getGroupViewComponent());
}

const launchService = vi.fn();

beforeEach(() => {
  usePrecompiledTemplates();
  workspaceMetadata.setControllerUrl('/records');
  VRB.addBundle('apps', { LBL_C: '<b>Claims</b>' });
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_APP_NOT_FOUND: 'No apps' });
  Object.assign(launchState, { launchService });
  launchService.mockClear();
});

it("the user's own apps come first, and a tap launches an app once", async () => {
  show(app('A'), app('B', 'Y'), app('C'), app('D', 'Y'), { APP_ID: 'NO_TYPE' });
  expect(shown()).toEqual(['B', 'D', 'A', 'C'].map((id) => `${id}-appcontainer`));
  expect(find('#C-appcontainer').className).toContain('favapp-icon4');
  expect(document.querySelectorAll('.cross')).toHaveLength(2);
  await userEvent.click(find('#C-appcontainer'));
  expect(launchService.mock.calls).toEqual([[{ workspaceId: 'C_WS' }]]);
});

it('whoever removes the last app can add one again', async () => {
  const all = [app('PAY-2'), app('C')];
  show(app('PAY-2', 'Y'));
  await answer(
    { STATUS: 'ERROR' },
    { STATUS: 'SUCCESS', APP_CONTAINER_METADATA: [container()] },
    { ALL_APPS: all },
    { STATUS: 'ERROR' },
    { STATUS: 'SUCCESS', APP_CONTAINER_METADATA: [container(app('C', 'Y'))] },
  );
  await userEvent.click(find('.cross'));
  await expect.poll(requestsSent).toHaveLength(1);
  expect(shown()).toEqual(['PAY-2-appcontainer']);
  await userEvent.click(find('.cross'));
  await expect.poll(() => find('#V1').textContent).toBe('No apps');
  expect(launchService).not.toHaveBeenCalled();

  await userEvent.click(find('#add-favApps'));
  await expect.poll(offered).toEqual(['PAY-2', 'C']);
  expect(find('[data-app-id="C"]').textContent?.trim()).toBe('Claims');
  const save = find('.add-checked-fav-apps');
  await userEvent.click(save);
  for (const id of ['PAY-2', 'C', 'PAY-2']) await userEvent.click(find(`[data-app-id="${id}"]`));
  await userEvent.click(save);
  await expect.poll(() => (save as HTMLButtonElement).disabled).toBe(false);
  expect(offered()).toHaveLength(2);
  await userEvent.click(save);
  await expect.poll(shown).toEqual(['C-appcontainer']);
  expect(document.querySelector('.fav-window')).toBeNull();

  const [, removal, , , addition] = await requestsSent();
  expect(removal).toMatchObject({ APP_ID: 'PAY-2', APP_CONTAINER_ID: 'W1' });
  const [chosen] = JSON.parse(addition?.SELECTED_APPS ?? '').APP_LIST;
  expect(chosen).toMatchObject({ APP_ID: 'C', APP_CONTAINER_ID: 'W1', POSITION: '1' });

  await userEvent.click(find('#add-favApps'));
  await expect.poll(offered).toEqual(['PAY-2']);
  await userEvent.click(find('.fav-win-close'));
  expect(document.querySelector('.fav-window')).toBeNull();
  expect(await requestsSent()).toHaveLength(5);
});

it('a double tap opens an app once, and removes one app only', async () => {
  show(app('A', 'Y'), app('B', 'Y'));
  await userEvent.dblClick(find('#A-appcontainer .contextapp-name'));
  expect(launchService).toHaveBeenCalledOnce();
  const changed = { STATUS: 'SUCCESS', APP_CONTAINER_METADATA: [container(app('B', 'Y'))] };
  await answer(changed, changed);
  await userEvent.dblClick(find('#A-appcontainer .cross'));
  await expect.poll(shown).toEqual(['B-appcontainer']);
  expect(await requestsSent()).toHaveLength(1);
});

it('a container without metadata has a button that does nothing', async () => {
  appContainers.setAppContainerMetadta({});
  const { view, host } = showView(AppView, { VIEW_ID: 'V1', FLD_VIEW_TYPE: 'APP' });
  host.append(view.getGroupViewComponent());
  expect(find('#V1').children).toHaveLength(1);
  await answer({});
  await userEvent.click(find('#add-favApps'));
  expect(await requestsSent()).toEqual([]);
});
