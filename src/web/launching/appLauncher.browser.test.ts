/*
 * Runs the launcher in a real browser: pop-ups for widgets and for given content, switches of
 * layout and workspace, and the launches that a widget's event causes. The tests share one
 * launcher, one document and one spy on the error log, so the hook before each test closes what is
 * open, prepares the page, describes the widget anew and resets the spy. Tests that change the
 * address or replace `launchApp` undo that themselves.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '#core/bus/apiLauncher';
import { leaving } from '#core/leaving/leaving';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { fillForm } from '#forms/submission/standingFixture';
import { element } from '#kit/document/element';
import '#kit/leaving/answers';
import { leave } from '#kit/leaving/leave';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import {
  describeWidget,
  find,
  PlainView,
  prepare,
  registerView,
  textsOf,
} from '../widgets/widgetFixture';
import { appLauncher } from './appLauncher';

const logged = vi.spyOn(LOGGER, 'error');

beforeEach(() => {
  appLauncher.close();
  prepare();
  // The name is escaped twice. The dialog's name in the first test has one level less, so the
  // title is decoded exactly once.
  describeWidget('W1', { VIEW_DISPLAY_NM: 'Offers &amp;amp; more' });
  logged.mockReset();
});

it('a widget in a pop-up lives there, however late its records come, and ends with it', async () => {
  let drawLate = () => {};
  const ended = vi.fn();
  class LateView extends PlainView {
    override initialize(): void {
      // The view draws nothing at first. The arrow function keeps `this` and `super`, so the test
      // can run the real drawing after the launch has returned.
      drawLate = () => super.initialize();
      this.on('destroy', ended);
    }
  }
  registerView('EMPTY', LateView);
  const callback = vi.fn();
  const launch = { appLaunchMode: 'popup', widgetId: 'W1', callback };
  appLauncher.launchApp(launch);
  drawLate();
  expect(textsOf('.white-popup > .W1_POP-UP.white-popup p')).toEqual(['W1']);
  // The launcher writes `WIDGET_ID` and `elem` into the very object it was given, where the caller
  // can read them.
  expect(launch).toMatchObject({ WIDGET_ID: 'W1', elem: find('.W1_POP-UP') });
  expect(callback).toHaveBeenCalledOnce();
  await expect.element(page.getByRole('dialog', { name: 'Offers &amp; more' })).toBeVisible();
  await userEvent.keyboard('{Escape}');
  // Escape must leave the widget alive. Only the Close button ends it, and exactly once.
  expect(ended).not.toHaveBeenCalled();
  await userEvent.click(page.getByRole('button', { name: 'Close' }));
  expect([ended.mock.calls.length, find('.white-popup')]).toEqual([1, null]);
});

it('a widget in a pop-up goes when the browser leaves the page behind it', async () => {
  onTestFinished(() => {
    location.hash = '';
  });
  appLauncher.launchApp({ appLaunchMode: 'popup', widgetId: 'W1' });
  expect(find('.white-popup')).not.toBeNull();
  location.hash = 'WORKSPACE_ID=WS2';
  // The browser reports a change of the hash later, not within the assignment, so the test has to
  // wait.
  await vi.waitFor(() => expect(find('.white-popup')).toBeNull());
});

it('a widget in a pop-up leads away from a filled form below it only if the user agrees', async () => {
  const widget = document.body.appendChild(document.createElement('div'));
  widget.className = 'web-widget';
  const field = widget.appendChild(document.createElement('input'));
  fillForm(field);
  await userEvent.click(field);
  appLauncher.launchApp({ appLaunchMode: 'popup', widgetId: 'W1' });
  const left = vi.fn();
  find('.W1_POP-UP p').addEventListener('click', () => leave(left));
  await userEvent.click(find('.W1_POP-UP p'));
  const question = page.getByRole('dialog', { name: 'Confirmation' });
  await expect.element(question).toHaveTextContent('What you entered will be lost.');
  // The click alone must not run `left`. It runs only after OK.
  expect(left).not.toHaveBeenCalled();
  await userEvent.click(question.getByRole('button', { name: 'OK' }));
  expect(left).toHaveBeenCalledOnce();
});

it('shows markup without its scripts, or an element as it is, one at a time', () => {
  // The bold text has to survive, while the attribute with the handler has to go.
  appLauncher.show({ message: '<b>Sent</b><img src="x" onerror="hit = 1">', mainClass: 'note' });
  expect(textsOf('.note .white-popup > .note_Parent b')).toEqual(['Sent']);
  expect(find('[onerror]')).toBeNull();
  const form = document.createElement('form');
  appLauncher.show({ message: form });
  // The form itself is in the page, not a copy, and the earlier pop-up is gone.
  expect([form.isConnected, find('.note')]).toEqual([true, null]);
});

it('what opens above a form with entries leaves it in its place, and closes first', () => {
  const show = (name: string) => {
    const message = document.createElement('input');
    message.id = name;
    appLauncher.show({ message });
    return message;
  };
  const onShow = () => [...document.querySelectorAll('.white-popup input')].map(({ id }) => id);
  const field = show('FORM');
  // The form's check reads this variable anew, so the test can turn a filled form into an empty
  // one.
  let isFilled = true;
  fillForm(field, () => isFilled);
  show('ONE');
  show('TWO');
  // ONE has no entries, so TWO replaces it. FORM has some, so it stays below.
  expect(onShow()).toEqual(['FORM', 'TWO']);
  appLauncher.close();
  expect(onShow()).toEqual(['FORM']);
  isFilled = false;
  show('THREE');
  // FORM no longer counts as filled, so THREE takes its place.
  expect(onShow()).toEqual(['THREE']);
});

it('code that waited for an answer closes its own pop-up, and none that the user has filled since', async () => {
  const answers: (() => void)[] = [];
  const open = async () => {
    const form = element(
      'form',
      {},
      element('button', { type: 'button' }, 'Send'),
      element('input'),
    );
    appLauncher.show({ message: form });
    fillForm(form);
    form.querySelector('button')?.addEventListener('click', () => {
      // The wrapped function is kept and called later, as code would do that waits for a reply. It
      // belongs to the pop-up in which the click happened.
      answers.push(leaving.withinStep(() => appLauncher.close()));
    });
    await userEvent.click(form.querySelector('input') as Element);
    return form;
  };
  const first = await open();
  await userEvent.click(page.getByRole('button', { name: 'Send' }));
  const second = await open();
  answers[0]?.();
  expect([first.isConnected, second.isConnected]).toEqual([false, true]);
  // A repeated answer finds its own pop-up gone, and must not close the second one instead.
  answers[0]?.();
  expect(second.isConnected).toBe(true);
  await userEvent.click(second.querySelector('button') as Element);
  answers[1]?.();
  expect(second.isConnected).toBe(false);
});

it('opens a layout, or a workspace by its address', () => {
  const switchLayout = vi.fn();
  const switchWorkspace = vi.fn();
  const setHash = vi.fn();
  workspaceMetadata.setLayoutManager({ switchLayout });
  workspaceMetadata.setWorkspaceManager({ switchWorkspace });
  appLauncher.launchApp({ appLaunchMode: 'layoutSwitch', layoutId: 'L2' }, { A: '1' });
  expect(switchLayout).toHaveBeenCalledWith('L2', { A: '1' });

  const params = { A: '1' };
  const launch = { appLaunchMode: 'workspaceSwitch', workspaceId: 'WS2' };
  // Without a `HashManager` the launcher calls the workspace manager directly. With one it only
  // sets the address, so `switchWorkspace` stays at one call.
  vq.HashManager = undefined;
  appLauncher.launchApp(launch, params);
  expect(switchWorkspace).toHaveBeenCalledWith('WS2', { A: '1' });
  vq.HashManager = { setHash } as never;
  appLauncher.launchApp(launch, params);
  // Entries are compared as a list because `toEqual` ignores the order of an object's keys, and
  // here `A` has to come before `WORKSPACE_ID`.
  expect(Object.entries(setHash.mock.lastCall?.[0])).toEqual([
    ['A', '1'],
    ['WORKSPACE_ID', 'WS2'],
  ]);
  expect(switchWorkspace).toHaveBeenCalledOnce();
  appLauncher.launchApp(launch, null);
  expect(setHash).toHaveBeenLastCalledWith({ WORKSPACE_ID: 'WS2' });
});

it('only a missing mode is an error', () => {
  appLauncher.launchApp({});
  // An empty mode, an unknown one and a pop-up without a widget all end quietly. Only the launch
  // without the key is logged.
  for (const appLaunchMode of ['', 'elsewhere', 'popup']) appLauncher.launchApp({ appLaunchMode });
  expect(logged.mock.calls).toEqual([['No launch mode was provide, exiting the launch']]);
  expect(find('.white-popup')).toBeNull();
});

it("a widget's event opens what its metadata names", () => {
  const launchApp = vi.spyOn(appLauncher, 'launchApp').mockReturnValue();
  onTestFinished(() => launchApp.mockRestore());
  const [workspaceId, layoutId, widgetId] = ['WS2', 'L2', 'W1'];
  // A workspace goes before a layout, and a layout before a widget. The first launch names all
  // three, so it switches the workspace and passes the layout along as `LAYOUT_ID`.
  const launches = [
    { workspaceId, layoutId, widgetId },
    { workspaceId },
    { layoutId },
    { widgetId },
  ];
  vq.APILauncher(
    'W1',
    'WIDGET',
    launches.map((apiParams) => ({ apiParams })),
  );
  expect(
    launchApp.mock.calls.map(([{ appLaunchMode }, params]) => [appLaunchMode, params]),
  ).toEqual([
    ['workspaceSwitch', { LAYOUT_ID: 'L2' }],
    ['workspaceSwitch', {}],
    ['layoutSwitch', {}],
    ['popup', {}],
  ]);
});
