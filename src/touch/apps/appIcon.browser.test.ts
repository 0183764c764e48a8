import { expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Observable } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { ACHR } from '#core/registries/handlerRegistries';
import { VRB } from '#core/texts/resourceBundle';
import { launchState } from '#kit/layouts/launchState';
import type { AppRecord } from '#metadata/holders/appContainers';
import { AppIcon, type IconRecord } from './appIcon';
import { AppLauncher } from './appLauncher';

const app: IconRecord = {
  APP_ID: 'PAY-2',
  APP_TYPE: 'WORKSPACE',
  idSuffix: '-x',
  BUNDLE_KEY: 'B1',
};
const named: IconRecord = { ...app, APP_DISPLAY_NM_KEY: 'PAY' };

function show(icondata: IconRecord | string, more = {}): HTMLElement {
  const icon = new AppIcon({ iconlistener: 'tapped', icondata, ...more }).getIconControlDOM();
  document.body.replaceChildren(icon ?? '');
  return icon as HTMLElement;
}

const partsOf = (icon: Element) => [...icon.children].map(({ className }) => className);
const picture = ['contextapp-icon', 'contextapp-glassyicon'];

it.each([
  [{ ...named, IS_FAV_APP: 'Y' }, 'APP', ['cross', 'favAppImg', ...picture, 'contextapp-name']],
  [named, 'APP', ['defaultAppImg', ...picture, 'contextapp-name']],
  [{ ...named, IS_FAV_APP: 'Y' }, '', [...picture, 'contextapp-name']],
  [app, '', picture],
] as const)('%j in the view "%s" has its parts in order', (record, viewType, parts) => {
  const icon = show(JSON.stringify(record), { viewType, additionalClass: 'favapp-icon1' });
  expect([icon.id, icon.className]).toEqual(['PAY-2-x', 'x-app-icon  favapp-icon1']);
  expect(partsOf(icon)).toEqual(parts);
});

it('names are texts: of the bundle, or lines that stand as they are', () => {
  VRB.addBundle('B1', { PAY: 'Pay <b>now</b>' });
  expect(show(named).textContent).toBe('Pay now');
  const lines = [{ APP_DISPLAY_NM_KEY: '<i>PAY</i>' }, { APP_DISPLAY_NM_KEY: 'Asha', CLASS: '' }];
  const icon = show({ ...named, APP_DISPLAY_NM_KEY: lines });
  expect(icon.textContent).toBe('<i>PAY</i>Asha');
  expect(icon.querySelector('.username.typeE')?.textContent).toBe('Asha');
  const header = show({ ...named, APP_TYPE: 'HEADER', BUBBLE_TEXT: ' y ' });
  expect(header.querySelector('.bubbletext.typeF')?.textContent).toBe('Pay now');
  expect(header.querySelector('img')?.id).toBe('PAY-2');
  expect(show({ APP_ID: 'A1' })).toBeUndefined();
});

it('a tap reaches an owner that can hear of it', async () => {
  const owner = new Observable();
  const tapped = vi.fn();
  owner.on('tapped', tapped);
  await userEvent.click(show(named, { parentElem: owner }));
  expect(tapped.mock.calls).toEqual([[{ evt: expect.any(Event), appDetails: named }]]);
  await userEvent.click(show(named, { parentElem: document.body }));
  const header = show({ ...named, APP_TYPE: 'HEADER' }, { parentElem: owner });
  header.querySelector('img')?.click();
  expect(tapped.mock.lastCall).toEqual([expect.any(Event)]);
  expect(tapped).toHaveBeenCalledTimes(2);
});

it('the pointer changes the picture, whose address can not become a style', async () => {
  const paths = { ICON_HOVER_IMAGE_PATH: 'a.png") red, url("b.png', ICON_IMAGE_PATH: 'plain.png' };
  const icon = show({ ...named, ...paths });
  icon.dispatchEvent(new MouseEvent('mouseenter'));
  expect(getComputedStyle(icon).backgroundColor).toBe('rgba(0, 0, 0, 0)');
  expect(icon.style.backgroundRepeat).toBe('no-repeat');
  icon.dispatchEvent(new MouseEvent('mouseleave'));
  expect(icon.style.backgroundImage).toBe('url("plain.png")');
});

const at = { WORKSPACE_ID: 'WS1', LAYOUT_ID: 'L1', WIDGET_ID: 'W1', FORM_CONTAINER_ID: 'C1' };

it.each<[Partial<AppRecord>, object | undefined]>([
  [{ APP_TYPE: 'WORKSPACE' }, { workspaceId: 'WS1' }],
  [{ APP_TYPE: 'LAYOUT' }, { workspaceId: 'WS1', layoutId: 'L1' }],
  [{ APP_TYPE: 'FORM' }, { formId: 'W1', containerId: 'C1' }],
  [
    { APP_TYPE: 'WIDGET', RENDERER_TYPE: 'INLINE' },
    { workspaceId: 'WS1', layoutId: 'L1', widgetId: 'W1' },
  ],
  [{ APP_TYPE: 'WIDGET', RENDERER_TYPE: 'WINDOW' }, { widgetId: 'W1' }],
  [{ APP_TYPE: 'WIDGET', RENDERER_TYPE: '' }, undefined],
])('%j launches %j, if its handler agrees', (kind, launch) => {
  const launchService = vi.fn();
  Object.assign(launchState, { launchService });
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  const appDetails: AppRecord = { APP_ID: 'A1', ...at, ...kind };
  const answers: unknown[] = [undefined, false, 0, 'yes'];
  const handler = vi.fn(function (this: unknown) {
    expect(this).toBeInstanceOf(AppLauncher);
    return answers.shift();
  });
  ACHR.registerHandler('A1', handler);
  for (let times = 0; times < 4; times += 1) new AppLauncher({ appDetails });
  expect(launchService.mock.calls).toEqual(launch ? [[launch]] : []);
  expect(handler).toHaveBeenCalledTimes(launch ? 4 : 0);
});
