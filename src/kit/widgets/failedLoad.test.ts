/*
 * Drives FailedLoad through failed loads, presses of the notice's button and changes of the
 * network. Each widget is a bare Lifetime with a mocked load, and its notices are collected in a
 * list instead of being drawn. The network state and the download of scripts are variables that a
 * test may replace, and both are reset before each test.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { MessageBus } from '#core/bus/messageBus';
import { Lifetime, type Owner } from '#core/components/lifetime';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WorkspaceDefinition } from '#metadata/holders/workspaces/definitions';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import { FailedLoad } from './failedLoad';

let network: string;
/** Stands for the download of business code, after which the callback runs. */
let download: (callback?: (() => void) | null) => void;

beforeEach(() => {
  download = (callback) => callback?.();
  // The arrow reads `download` at the time of the call, so a test can replace that variable later
  // and still take effect.
  globalThis.WUXDOWNLOADMGR = { requestScripts: (_, callback) => download(callback) };
  network = 'ACTIVE';
  replace(vq.env, 'network', standIn({ getState: () => network }));
});

function changeNetwork(state: 'ACTIVE' | 'INACTIVE'): void {
  // The state has to change before the message goes out, since the subscriber reads it to decide
  // whether to load.
  network = state;
  MessageBus.publish('vq.env.network.stateChanged');
}

/** Starts a widget. Returns also whether its notice stands, and presses the notice's button. */
function startWidget() {
  const widget = new Lifetime();
  // Its notice would load again with that of a later test.
  onTestFinished(() => widget.end());
  const load = vi.fn();
  const notices: { owner: Owner; tryAgain: () => void }[] = [];
  const failedLoad = new FailedLoad(
    widget,
    (owner, tryAgain) => notices.push({ owner, tryAgain }),
    load,
  );
  return {
    widget,
    load,
    failedLoad,
    // Exactly one notice must stand, so a second notice from a repeated `tell` would fail here
    // too.
    isTold: () => notices.filter(({ owner }) => !owner.hasEnded).length === 1,
    press: () => notices.at(-1)?.tryAgain(),
  };
}

it('tells of a failed load until data has come, and loads again at a press and with the connection', () => {
  const { load, failedLoad, isTold, press } = startWidget();
  failedLoad.tell();
  expect(isTold()).toBe(true);
  press();
  // The first notice still stands after the press, so this adds none.
  failedLoad.tell();
  changeNetwork('INACTIVE');
  expect([isTold(), load.mock.calls.length]).toEqual([true, 1]);
  changeNetwork('ACTIVE');
  expect(load).toHaveBeenCalledTimes(2);
  failedLoad.end();
  // The notice has ended and its subscriptions with it, so the count of loads stays at 2.
  changeNetwork('ACTIVE');
  expect([isTold(), load.mock.calls.length]).toEqual([false, 2]);
});

it('loads again only once the business code that has not come is there', () => {
  const { load, failedLoad } = startWidget();
  const arrivals: (() => void)[] = [];
  // Holds each callback back, so that the test decides when the scripts arrive.
  download = (callback) => void arrivals.push(() => callback?.());
  failedLoad.tell();
  changeNetwork('ACTIVE');
  expect(load).not.toHaveBeenCalled();
  for (const arrive of arrivals) arrive();
  expect(load).toHaveBeenCalledOnce();
});

it('one press is enough for all widgets that lack the business code of their screen', () => {
  const workspace = standIn<WorkspaceDefinition>({ WORKSPACE_ID: 'SHOP' });
  const find = vi.spyOn(workspaceMetadata, 'getWorkSpaceById').mockReturnValue(workspace);
  const widgets = [startWidget(), startWidget()];
  const loads = () => widgets.map(({ load }) => load.mock.calls.length);
  for (const { failedLoad } of widgets) failedLoad.tell();
  // No script is awaited yet, so the press reloads its own widget alone.
  widgets[0]?.press();
  expect(loads()).toEqual([1, 0]);
  // With awaited business code the press is published to all notices, which takes the counts from
  // 1 and 0 to 2 and 1.
  Object.assign(WUXDOWNLOADMGR, { awaited: new Set(['WSPACE_CUSTOM']) });
  widgets[0]?.press();
  expect(loads()).toEqual([2, 1]);
  find.mockRestore();
});

it('leaves alone what a widget shows already', () => {
  const { load, failedLoad, isTold } = startWidget();
  // Data that came first sets `hasData`, and the later `tell` returns at once.
  failedLoad.end();
  failedLoad.tell();
  changeNetwork('ACTIVE');
  expect([isTold(), load.mock.calls.length]).toEqual([false, 0]);
});

it('ends with its widget', () => {
  const { widget, load, failedLoad, isTold, press } = startWidget();
  failedLoad.tell();
  widget.end();
  // The button can still be called, but `whileAlive` of the ended notice keeps `load` from
  // running.
  press();
  changeNetwork('ACTIVE');
  expect([isTold(), load.mock.calls.length]).toEqual([false, 0]);
});
