/*
 * These tests open form containers in a real browser, as windows or in the place of a widget, and
 * check layout, focus, buttons and closing. Before a test runs, a market is filled with the forms
 * below and a header stage is built, whose frame becomes the current workspace. The tests then
 * open a container through `containers`, wait with `untilOpen` until it stands, and measure real
 * elements. `stage` is shared between the hooks and the tests, so it is rebuilt before a test and
 * its frame destroyed afterwards.
 */
import '#modules/ext_FORM_COMPONENTS';
import '../suites/desktop/containerDriver';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import type { AppRenderer } from '#desktop/formContainers/app/appRenderer';
import type { WindowRenderer } from '#desktop/formContainers/window/windowRenderer';
import '#desktop/menus/loadContextApp';
import { hideLoadingMsgOnBody, showLoadingMsgOnBody } from '#desktop/session/pageMask';
import '#desktop/windows/dialog';
import { Panel } from '#desktop/toolkit/panel/panel';
import { WidgetWindow } from '#desktop/widgets/frame/widgetWindow';
import { openHeader, type Stage, showPlainViews } from '#desktop/widgets/header/headerFixture';
import { lockForm } from '#forms/containers/lockForm';
import type { OpeningConfig } from '#forms/contract/container';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { action, form, formContainer, item } from '#server/builders/forms';
import { openMarket } from '../market/market';
import { containers, openIds, untilOpen } from '../suites/forms/containerStage';
import { tabsOf } from '../suites/forms/panels/tabStage';

/**
 * Twelve fields, FIELD_0 to FIELD_11, make the form taller than a viewport of 400 pixels, which
 * the scrolling test depends on.
 */
const fields = Array.from({ length: 12 }, (_, index) => item(`FIELD_${index}`, 'TEXT'));
const note = form('NOTE_FORM', fields);
/**
 * The actions stand here in an order that differs from the one on screen, so the first test can
 * prove that the container sorts them. DROP is both negative and placed by BTN_POSN, and the
 * placement decides where it goes.
 */
const noteContainer = formContainer('NOTE_CONT', note, {
  HELP_IND: 'Y',
  PRINT_IND: 'Y',
  CLOSED_IND: 'Y',
  EXIT_ACTION: 'CANCEL',
  ACTIONS: [
    action('REQ_MODEL_ACTION|BACK'),
    action('REJECT', { ACTION_TYPE: 'NEGATIVE' }),
    action('SEND'),
    action('KEEP'),
    action('DROP', { ACTION_TYPE: 'NEGATIVE' }),
  ],
  BTN_POSN: { DROP: 'LEFT' },
});

const plainContainer = formContainer('PLAIN_CONT', note);

/**
 * The lines reuse the ids of the fields but cannot be typed in, so ANSWER, below twelve of them,
 * is the only place for the focus.
 */
const lines = fields.map(({ itemId }) => item(itemId, 'DISPLAYFIELD'));
const letter = form('READ_FORM', [...lines, item('ANSWER', 'TEXT')]);
const readContainer = formContainer('READ_CONT', letter);

/**
 * One field on the first tab and six on the second, so that changing tabs has to change the height
 * of the window.
 */
const tabs = tabsOf([[item('NAME', 'TEXT')], fields.slice(0, 6)]);
const tabbed = form('TABBED_FORM', [tabs.panel]);
const tabbedContainer = formContainer('TABBED_CONT', tabbed);

let stage: Stage;

showPlainViews();

const inWidget = { appWidget: 'W1' };
/**
 * Gives undefined when no such element exists, so a test that expects false also proves that the
 * view is still in the page and merely hidden.
 */
const isViewShown = () => document.querySelector('.shown-view')?.checkVisibility();

/**
 * Opens NOTE_CONT and adds `panel` to its state, so that tests can treat both ways of showing a
 * form alike. The cast to both renderer types allows either property to be read: `container` is
 * taken if there is one, otherwise the window in `formContainer`.
 */
async function open(config?: OpeningConfig) {
  containers.getWindow('NOTE_CONT', config);
  const state = await untilOpen('NOTE_CONT');
  const { container, formContainer: window } = state.container as AppRenderer & WindowRenderer;
  return { ...state, panel: container ?? window };
}

beforeEach(async () => {
  // Some tests shrink the viewport, so the size is set again before each one.
  await page.viewport(1280, 800);
  await openMarket(
    {
      forms: [note, letter, tabbed, ...tabs.forms],
      formContainers: [noteContainer, plainContainer, readContainer, tabbedContainer],
    },
    'desk1',
  );
  // The callback reads `stage` only when it is called. It must not run before `openHeader` has
  // returned, because the variable is assigned just then.
  stage = openHeader({
    widget: { getCurrentViewObj: () => stage.header.getSelectedPanel() },
  });
  workspaceMetadata.setCurrentWorkspace(stage.frame);
  // Heights and focus are measured against the shown view, so no test may start before it is
  // visible.
  await expect.poll(isViewShown).toBe(true);
});

afterEach(() => {
  stage.frame.destroy();
  // Without this the next test would begin with a destroyed frame as its current workspace.
  workspaceMetadata.setCurrentWorkspace(null);
});

test.each([
  ['a window', {}],
  ["a widget's place", inWidget],
])(
  'in %s all tools show, only the last button is filled, and Escape asks before it closes',
  async (_, config) => {
    const { form: shown, panel } = await open(config);
    expect(Object.keys(panel.toolMap)).toEqual(['help', 'print', 'close']);
    // The mock keeps the real export from running. A double click must lead to a single call, so
    // an impatient user gets one printout.
    const print = vi.spyOn(shown, 'exportForForms').mockReturnValue();
    await userEvent.dblClick(panel.tool('print')?.element as HTMLElement);
    expect(print.mock.calls).toEqual([['HTML', 'NOTE_FORM']]);

    const buttons = [...panel.element.querySelectorAll<HTMLElement>('.vq-foot .vq-button')];
    // A button that begins within 20 pixels of the panel's left edge counts as standing on the
    // left. Only DROP does.
    const start = panel.element.getBoundingClientRect().left + 20;
    const fills = buttons.map((one) => getComputedStyle(one).backgroundColor);
    const sides = buttons.map((one, index) => [
      one.dataset.itemId,
      one.getBoundingClientRect().left > start,
      fills[index] === fills.at(-1),
    ]);
    expect(sides).toEqual([
      ['DROP', false, false],
      ['Cancel', true, false],
      ['REJECT', true, false],
      ['REQ_MODEL_ACTION|BACK', true, false],
      ['KEEP', true, false],
      ['SEND', true, true],
    ]);

    const field = shown.findField('FIELD_0') as unknown as { input: HTMLInputElement };
    // The typed value is what makes Escape ask first. The container has to stay open behind the
    // message until OK is clicked.
    await userEvent.fill(field.input, 'Asha');
    await userEvent.keyboard('{Escape}');
    await expect.poll(() => document.querySelector('.vq-message')?.checkVisibility()).toBe(true);
    expect(openIds()).toEqual(['NOTE_CONT']);
    await userEvent.click(page.getByRole('button', { name: 'OK', exact: true }));
    expect(openIds()).toEqual([]);
  },
);

test.each([{}, inWidget])(
  'with %j a double click closes one form, and not the one below as well',
  async (config) => {
    // Two rounds put two copies of the same container on top of each other, and `last()` then
    // finds the button of the upper one. If the second click of the pair reached the lower copy,
    // the list of open ids would be empty.
    for (const _ of 'ab') {
      containers.getWindow('PLAIN_CONT', config);
      await untilOpen('PLAIN_CONT');
    }
    await userEvent.dblClick(page.getByRole('button', { name: 'Close' }).last());
    expect(openIds()).toEqual(['PLAIN_CONT']);
  },
);

test('the buttons of a window stay in sight while a long form scrolls', async () => {
  await page.viewport(900, 400);
  const { panel } = await open();
  // Proves that the body really overflows; otherwise the check on the button bar would pass
  // without any scrolling.
  expect(panel.body.scrollHeight).toBeGreaterThan(panel.body.clientHeight);
  expect(panel.buttonBar?.element.getBoundingClientRect().bottom).toBeLessThanOrEqual(400);
});

// Each case is a function that starts holding the form back and returns the function that lets it
// go.
test.each([
  [
    'begins with a request',
    () => {
      showLoadingMsgOnBody();
      return hideLoadingMsgOnBody;
    },
  ],
  ['is locked at first', lockForm],
])('the first field has the focus also when the form %s', async (_, hold) => {
  const form = containers.getFormObj('NOTE_FORM');
  let release = () => {};
  // The hold has to begin while the form is being set up, so the listener is registered before the
  // window is requested.
  form.on('initialized', () => {
    release = hold(form);
  });
  containers.getWindowByFormObj(form, 'NOTE_CONT');
  await untilOpen('NOTE_CONT');
  const focused = () => (document.activeElement as HTMLInputElement).name;
  // An absence cannot be polled for, so the test waits 50 ms to give a focus that comes too early
  // time to show itself. The name is undefined while the focus is on an element without that
  // property, such as the body.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(focused()).toBeUndefined();
  release();
  await expect.poll(focused).toBe('FIELD_0');
});

test('a form that is first read opens at its beginning, though its only field is far down', async () => {
  await page.viewport(900, 400);
  containers.getWindow('READ_CONT');
  const { container } = await untilOpen('READ_CONT');
  const { body } = (container as WindowRenderer).formContainer;
  // The focus must reach ANSWER without scrolling to it. The second value shows that the body
  // could have scrolled, so a `scrollTop` of 0 means something.
  await expect.poll(() => (document.activeElement as HTMLInputElement).name).toBe('ANSWER');
  expect([body.scrollTop, body.scrollHeight > body.clientHeight]).toEqual([0, true]);
});

test('the tabs in a window stay where they are while the window grows and shrinks', async () => {
  containers.getWindow('TABBED_CONT');
  await untilOpen('TABBED_CONT');
  const [first, second] = ['Tab 1', 'Tab 2'].map((name) => page.getByRole('tab', { name }));
  // `toJSON` turns the rectangle into a plain object, because the coordinates of a DOMRect are
  // inherited getters that `toEqual` would not compare.
  const place = () => second?.element().getBoundingClientRect().toJSON();
  const before = place();
  await second?.click();
  expect(place()).toEqual(before);
  await first?.click();
  expect(place()).toEqual(before);
});

test('a widget grows with the form in it, and has its content and size back in the end', async () => {
  const before = stage.mvConf.getHeight();
  // The opener sits inside the view that the form will hide, and has the focus, so the end of the
  // test can check that closing gives it back.
  const opener = document.createElement('button');
  document.querySelector('.shown-view')?.append(opener);
  opener.focus();
  const below = await open(inWidget);
  const hasFocus = (element: Element) => element.contains(document.activeElement);
  await expect.poll(() => hasFocus(below.panel.body)).toBe(true);
  expect([isViewShown(), stage.mvConf.getHeight() > before]).toEqual([false, true]);
  // Equal heights mean that the widget has grown enough for the form to need no scrolling.
  expect(below.panel.body.scrollHeight).toBe(below.panel.body.clientHeight);

  // The second form covers the first in the same widget. Closing goes from the top down: the first
  // close reveals the lower form with its focus, and the second brings back the view, the old
  // height and the opener's focus.
  const above = await open(inWidget);
  await expect.poll(() => hasFocus(above.panel.body)).toBe(true);
  expect([below, above].map(({ panel }) => panel.isVisible())).toEqual([false, true]);
  above.container.close();
  expect([isViewShown(), hasFocus(below.panel.body)]).toEqual([false, true]);
  below.container.close();
  expect([isViewShown(), stage.mvConf.getHeight(), openIds()]).toEqual([true, before, []]);
  expect(document.activeElement).toBe(opener);
});

test('a form that opens in a widget while the page still loads leads focus back to its opener', async () => {
  const opener = document.createElement('button');
  document.querySelector('.shown-view')?.append(opener);
  // The opener gets the focus before the loading message appears, and the form gets it only after
  // the message has gone. The form must still remember the opener across that gap.
  opener.focus();
  showLoadingMsgOnBody();
  const { panel, container } = await open(inWidget);
  hideLoadingMsgOnBody();
  await expect.poll(() => panel.body.contains(document.activeElement)).toBe(true);
  container.close();
  expect(document.activeElement).toBe(opener);
});

test('after a transaction a widget leaves all forms in it', async () => {
  const before = stage.mvConf.getHeight();
  await open(inWidget);
  await open(inWidget);
  // Loading the context app for the widget must close both stacked forms at once, not just the
  // upper one.
  vq.jsutil.loadContextApp(inWidget);
  await expect.poll(isViewShown).toBe(true);
  expect([openIds(), stage.mvConf.getHeight()]).toEqual([[], before]);
});

test('a form whose widget is out of sight opens in a window', async () => {
  // `:modal` matches a dialog opened as modal, which tells a window from a form that sits in a
  // widget.
  const isOnTop = async (config: OpeningConfig) =>
    (await open(config)).panel.element.matches(':modal');
  expect(await isOnTop({ appWidget: 'GONE' })).toBe(true);
  // W1 still exists here, but another window now covers it. The cleanup is registered before
  // `show`, so the window goes away even if the expectation fails.
  const fullScreen = new WidgetWindow({ items: new Panel({}) });
  onTestFinished(() => fullScreen.destroy());
  fullScreen.show();
  expect(await isOnTop(inWidget)).toBe(true);
});

test('a form goes with its widget', async () => {
  const { form: shown } = await open(inWidget);
  // The hook after the test destroys the same frame again, so `destroy` has to bear a second call.
  stage.frame.destroy();
  expect([openIds(), shown.hasEnded]).toEqual([[], true]);
});
