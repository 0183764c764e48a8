/*
 * Covers the way from a shortcut or a launch to the opened widget: which target a launch has,
 * which taps repeat an event, when a handler stops an app, and how a launch follows the workspace.
 * The last group drives `workspaceLaunch` by publishing bus messages, as opening a workspace
 * would. That module and `launchState` keep their state between tests, so each launch has to be
 * ended.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { MessageBus } from '#core/bus/messageBus';
import { LOGGER } from '#core/log/logger';
import { ACHR } from '#core/registries/handlerRegistries';
import { vq } from '#core/root';
import type { AppRecord } from '#metadata/holders/appContainers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import { launchState } from '../layouts/launchState';
import { type Launch, launchTarget } from './launch';
import { launchApp } from './launchApp';
import { replayOf } from './replay';
import { announceLaunch, endWaitingLaunch, followLaunch } from './workspaceLaunch';

// The rows follow the order of the checks: content and dialog win over all else, and a widget
// opens by itself only if no workspace or layout is named. The spread comes after the default
// `renderType`, so the row with "APP" replaces it.
it.each([
  [{ modalContent: '<p>', workspaceId: 'WS1' }, 'content'],
  [{ dialogType: 'MESSAGE', formId: 'F1' }, 'dialog'],
  [{ formId: 'F1', containerId: 'C1' }, 'formContainer'],
  [{ formId: 'F1' }, 'form'],
  [{ widgetId: 'W1' }, 'widget'],
  [{ widgetId: 'W1', workspaceId: 'WS1' }, 'workspace'],
  [{ formId: 'F1', containerId: 'C1', workspaceId: 'WS1', renderType: 'APP' }, 'workspace'],
  [{ layoutId: 'L1' }, undefined],
])('%j opens %s', (launch, target) => {
  expect(launchTarget({ renderType: 'WINDOW', ...launch })).toBe(target);
});

// Group events count only for views with nodes, so a list gets no replay for them. "constructor"
// must find nothing, although a lookup in a plain object would return an inherited function.
it.each([
  ['rowclick', 'LIST', { target: 'cell', taps: 1 }],
  ['rowdblclcik', 'LIST', { target: 'cell', taps: 2 }],
  ['celldblclick', 'ORG', { target: 'node', taps: 2 }],
  ['groupclick', 'TREE', { target: 'node', taps: 1 }],
  ['groupclick', 'LIST', undefined],
  ['bbuttonclick', 'TREE', { target: 'buttons', taps: 1 }],
  ['constructor', 'TREE', undefined],
])('%s on a %s is repeated by %j', (event, viewType, replay) => {
  expect(replayOf(event, viewType)).toEqual(replay);
});

const windowApp = { APP_TYPE: 'WIDGET', RENDERER_TYPE: 'WINDOW', WIDGET_ID: 'W1' };
const inlineApp = { ...windowApp, RENDERER_TYPE: 'INLINE', WORKSPACE_ID: 'WS1', LAYOUT_ID: 'L1' };
const inlineLaunch = { workspaceId: 'WS1', layoutId: 'L1', widgetId: 'W1' };
const formApp = { APP_TYPE: 'FORM', WIDGET_ID: 'F1', FORM_CONTAINER_ID: 'C1' };

// An undefined answer stops the window but lets the inline widget open, which needs false to stop.
// The empty string stops the form, while 0 does not stop the workspace.
it.each([
  ['window', windowApp, undefined, []],
  ['window', windowApp, true, [{ widgetId: 'W1' }]],
  ['form', formApp, '', []],
  ['inline widget', inlineApp, undefined, [inlineLaunch]],
  ['inline widget', inlineApp, false, []],
  ['workspace', { APP_TYPE: 'WORKSPACE', WORKSPACE_ID: 'WS1' }, 0, [{ workspaceId: 'WS1' }]],
])('an app for a %s, %j, whose handler answers %j', (_, fields, answer, opened) => {
  const app = { APP_ID: 'A1', ...fields } as AppRecord;
  const handler = vi.fn(() => answer);
  ACHR.registerHandler('A1', handler);
  const open = vi.fn<(launch: Launch) => void>();
  launchApp(app, open);
  expect(handler.mock.calls).toEqual([[app]]);
  expect(open.mock.calls.flat()).toEqual(opened);
});

const workspaces = ['WS1', 'WS2'].map((WORKSPACE_ID) => ({
  WORKSPACE_ID,
  WD_CHANNEL_ID: 'A',
  CHILD_LAYOUTS: [{ LAYOUT_ID: `${WORKSPACE_ID}_L`, LD_CHANNEL_ID: 'A' }],
}));

/**
 * The id has to be set before the messages, because the launch compares it with its own workspace
 * when `WORKSPACE_CHANGE` arrives. Only then does it start to listen for `LAYOUT_CHANGE`.
 */
function openWorkspace(id: string): void {
  workspaceMetadata.setCurrentWorkspaceId(id);
  MessageBus.publish('WORKSPACE_CHANGE', {});
  MessageBus.publish('LAYOUT_CHANGE', {});
}

/**
 * `announceLaunch` does nothing while another launch waits, so that one is ended first. Otherwise
 * `launchState` would keep the earlier target.
 */
const start = (launch: Launch, reach = vi.fn()) => {
  endWaitingLaunch();
  announceLaunch(launch);
  followLaunch(launch, reach);
  return reach;
};

/**
 * Only the part before "&" names the workspace, so "WS2&TAB=2" is at home in "WS2".
 */
const toWidget = { workspaceId: 'WS2&TAB=2', layoutId: 'WS2_L', widgetId: 'W1' };

afterEach(() => {
  endWaitingLaunch();
  launchState.newLayoutId = '';
});

it('a launch hands its layout to the workspace and waits for its widget', () => {
  vi.spyOn(LOGGER, 'info').mockReturnValue();
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: workspaces });
  const reach = start(toWidget);
  openWorkspace('WS2');
  expect(launchState).toMatchObject({ newLayoutId: 'WS2_L', newWSId: 'WS2', widgetId: 'W1' });
  // A window that opens meanwhile does not replace the widget.
  announceLaunch({ widgetId: 'W2' });
  expect(launchState.widgetId).toBe('W1');
  // `followLaunch` passes on the message of any widget, so an empty one is enough to call `reach`.
  MessageBus.publish('WIDGET_RENDERED', {});
  expect(reach).toHaveBeenCalledOnce();
});

it('a launch that names a layout of another workspace opens the first one', () => {
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: workspaces });
  // The remembered layout must not be chosen either. "WS1_L" is not valid in "WS2", so the
  // workspace's own "WS2_L" is expected.
  workspaceMetadata.setCurrentLayoutId('REMEMBERED');
  start({ workspaceId: 'WS2', layoutId: 'WS1_L' });
  openWorkspace('WS2');
  expect(launchState.newLayoutId).toBe('WS2_L');
});

it('a launch passes over the workspace that was asked for before, which arrives late', () => {
  vi.spyOn(LOGGER, 'info').mockReturnValue();
  workspaceMetadata.setApplicationNodeStr({ WORKSPACES: workspaces });
  const isOpening = vi.fn(() => true);
  replace(vq, 'HashManager', standIn({ isOpening }));
  start({ workspaceId: 'WS2', layoutId: 'WS2_L' });
  // While `isOpening` is true, the reaction returns before it stops listening. Without that, "WS1"
  // would count as the user going elsewhere and end the launch before "WS2" opens.
  openWorkspace('WS1');
  isOpening.mockReturnValue(false);
  openWorkspace('WS2');
  expect(launchState.newLayoutId).toBe('WS2_L');
});

it('a launch ends when the user goes elsewhere, before it arrives or after', () => {
  // This one ends at its first `WORKSPACE_CHANGE`, since "WS1" is not its workspace.
  const early = start(toWidget);
  openWorkspace('WS1');
  // Each launch is an object of its own, because the bus listeners are added and removed by it.
  // This one arrives in "WS2" and ends when "WS1" opens before the widget is drawn.
  const late = start({ ...toWidget });
  openWorkspace('WS2');
  openWorkspace('WS1');
  const replaced = start({ ...toWidget });
  // Starting another launch ends the one before. This one names no layout, so it is over as soon
  // as "WS2" opens.
  start({ workspaceId: 'WS2' });
  openWorkspace('WS2');
  MessageBus.publish('WIDGET_RENDERED', {});
  expect([early, late, replaced].flatMap(({ mock }) => mock.calls)).toEqual([]);
});
