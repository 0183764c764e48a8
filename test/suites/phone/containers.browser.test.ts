/*
 * Opens form containers in a real browser, as windows or in place of a widget, and checks what the
 * user sees and what stays open. Before each test a market with two forms is opened and widget W1
 * is put on the page. The tests launch a container, wait until it is open, then tap, close or
 * replace it. Cases that get both an empty config and inWidget expect the same behaviour from both
 * ways of opening.
 */
import '#modules/jqtbs_FORM_COMPONENTS';
import './containerDriver';
import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { VABR } from '#core/registries/handlerRegistries';
import { vq } from '#core/root';
import type { OpeningConfig } from '#forms/contract/container';
import { $ } from '#kit/document/jquery';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { AppRenderer } from '#phone/formContainers/app/appRenderer';
import { usePrecompiledTemplates } from '#phone/views/viewFixture';
import { modalManager } from '#phone/windows/modalManager';
import '#workspace/utilities/utilities';
import { action, form, formContainer, mandatory } from '#server/builders/forms';
import { openMarket } from '../../market/market';
import { containers, openIds, untilOpen } from '../forms/containerStage';

const note = form('NOTE_FORM', []);
/**
 * REJECT is declared first, yet the tests expect it last in the right bar, after KEEP and SEND.
 * EXIT_ACTION adds a button of its own, which stands alone in the left bar.
 */
const noteContainer = formContainer('NOTE_CONT', note, {
  HELP_IND: 'Y',
  PRINT_IND: 'Y',
  EXIT_ACTION: 'CANCEL',
  ACTIONS: [action('REJECT', { ACTION_TYPE: 'NEGATIVE' }), action('KEEP'), action('SEND')],
  BTN_POSN: { REJECT: 'RIGHT' },
});

const name = form('NAME_FORM', [mandatory('NAME', 'TEXT')]);
const nameContainer = formContainer('NAME_CONT', name, { ACTIONS: [action('SEND')] });

const inWidget = { appWidget: 'W1' };
/**
 * The same item id occurs twice while a container is open twice, so the last match in the document
 * is taken.
 */
const part = (itemId: string) => $(`[data-item-id="${itemId}"]`).last()[0] as HTMLElement;
const idsOf = (selector: string) =>
  $(selector)
    .get()
    .map(({ dataset }) => dataset.itemId);
const isWidgetShown = () => $('[data-frame-of="W1"]').is(':visible');

function open(config?: OpeningConfig) {
  containers.getWindow('NOTE_CONT', config);
  return untilOpen('NOTE_CONT');
}

// The frame of W1 has to be on the page before a launch with inWidget, since a container that does
// not find its widget opens as a window.
beforeEach(async () => {
  await openMarket({ forms: [note, name], formContainers: [noteContainer, nameContainer] });
  usePrecompiledTemplates();
  $('body').prepend(
    '<main><section class="vq-app" data-frame-of="W1"><button>Book</button></section></main>',
  );
});

afterEach(() => {
  $('main').remove();
  vi.restoreAllMocks();
});

// The prefix starts the item ids of the title and the tools, which differ between the two ways of
// opening.
describe.each([
  ['a window', {}, 'formCont'],
  ['a widget', inWidget, 'portlet'],
])('in %s', (_, config, prefix) => {
  test('a screen reader says what has opened', async () => {
    await open(config);
    expect(document.activeElement).toHaveAccessibleName(part(`${prefix}-title`)?.textContent);
  });

  test('only the tools of the metadata show, and a tap runs one and leaves it without the focus', async () => {
    const { form: shown } = await open(config);
    // The export is replaced, so that the tap leaves only a recorded call and prints nothing.
    const print = vi.spyOn(shown, 'exportForForms').mockReturnValue();
    expect(idsOf('.vq-form-container__tools a')).toEqual([
      `${prefix}_helpTool`,
      `${prefix}_printTool`,
    ]);
    await userEvent.click(part(`${prefix}_printTool`));
    expect(print.mock.calls).toEqual([['HTML', 'NOTE_FORM']]);
    expect(document.activeElement).not.toBe(part(`${prefix}_printTool`));
  });

  test('the buttons keep their sides, and take no tap while they are disabled', async () => {
    const send = vi.fn();
    VABR.registerHandler('SEND', 'NOTE_CONT', send);
    const { container } = await open(config);
    expect(idsOf('.vq-form-container__bar:first-child a')).toEqual(['Cancel']);
    expect(idsOf('.vq-form-container__bar:last-child a')).toEqual(['KEEP', 'SEND', 'REJECT']);

    // The first tap falls into the disabled time and must be lost, not kept for later. Only the
    // second one may reach the handler, hence one call.
    container.enableActionBtns(false);
    expect(part('SEND').hasAttribute('disabled')).toBe(true);
    part('SEND').click();
    container.enableActionBtns(true);
    await userEvent.click(part('SEND'));
    expect(send).toHaveBeenCalledOnce();
  });

  test('a title is plain text', async () => {
    // This title is set before the launch and is taken by the container that opens next. Its tags
    // must appear as characters.
    containers.setCustomTitle('<i>First</i>');
    const { container } = await open(config);
    expect($('h2').text()).toBe('<i>First</i>');
    // Entities are decoded but tags are not turned into elements: "&amp;" is read as "&", while
    // "<b>" stays visible.
    container.setTitle('<b>Second</b> &amp; last');
    expect($('h2').text()).toBe('<b>Second</b> & last');
  });
});

test.each([{}, inWidget])(
  'with %j a tap on a button counts although a message above it comes',
  async (config) => {
    const send = vi.fn();
    VABR.registerHandler('SEND', 'NAME_CONT', send);
    containers.getWindow('NAME_CONT', config);
    await untilOpen('NAME_CONT');
    // The focus in the empty mandatory field matters: the tap on SEND takes it away, which brings
    // up the message and moves the button while the tap is still going on.
    await userEvent.click(part('NAME').querySelector('input') as HTMLElement);
    // The button moves down by less than its own height. Only a tap at its upper edge would miss it.
    await userEvent.click(part('SEND'), { position: { x: 9, y: 4 } });
    expect(part('NAME').classList).toContain('has-error');
    expect(send).toHaveBeenCalledOnce();
  },
);

test.each([{}, inWidget])(
  'with %j a double tap closes one container, and not the one below as well',
  async (config) => {
    for (const _ of 'ab') {
      containers.getWindow('NAME_CONT', config);
      await untilOpen('NAME_CONT');
    }
    // Once the first tap has closed the upper container, the second can land on the same cross of
    // the lower one. One id must remain.
    await userEvent.dblClick(part('Close'));
    expect(openIds()).toEqual(['NAME_CONT']);
  },
);

// Each row gives a way to leave that does not use the container's own close. The function
// closeModalWindow is passed without its object, so it has to work without "this".
test.each<[string, OpeningConfig, () => void]>([
  ["the window's cross", {}, () => $('[data-dismiss]').trigger('click')],
  ['a launch that closes the last window', {}, modalManager.closeModalWindow],
  ['a change of workspace', inWidget, () => $('main').empty()],
])('%s ends the container and its form', async (_, config, leave) => {
  const { form: shown } = await open(config);
  leave();
  // All three are checked because a container could vanish from the page and still leave its id,
  // its window or its form behind.
  expect([openIds(), modalManager.getOpenWindows(), shown.hasEnded]).toEqual([[], [], true]);
});

test.each([
  [undefined, 'true'],
  [false, 'false'],
])("with %s a window's full screen is %s where the system wants it", async (given, expected) => {
  // The system asks for full screen in both rows. Only a launch that says nothing follows it,
  // while an explicit false wins.
  vi.spyOn(systemPreferences, 'getWindowFullScreenInd').mockReturnValue(true);
  await open({ fullScreenInd: given });
  expect($('.modal').attr('data-fullScreenInd')).toBe(expected);
});

test('containers stand in for the widget one over the other, and the last gives it back', async () => {
  const opener = $('main button')[0];
  opener?.focus();
  const below = await open(inWidget);
  const above = await open(inWidget);
  // Both forms stay in the document while they are stacked, so visibility tells which one is on
  // top.
  const shownForms = () => [below, above].map((one) => one.form.getFormView().checkVisibility());
  expect([isWidgetShown(), ...shownForms()]).toEqual([false, false, true]);

  above.container.close();
  expect([isWidgetShown(), ...shownForms()]).toEqual([false, true, false]);
  below.container.close();
  expect(isWidgetShown()).toBe(true);
  // The focus returns to the button that had it before the first launch, not to the body.
  expect(document.activeElement).toBe(opener);
});

test('a container whose widget is not on the page opens as a window', async () => {
  const { container } = await open({ appWidget: 'GONE' });
  expect(part('SEND').closest('.modal')).not.toBeNull();
  container.close();
  expect(modalManager.getOpenWindows()).toEqual([]);
});

test('the default app is loaded only when an event is prepared for it', async () => {
  const container = (await open(inWidget)).container as AppRenderer;
  const heard = vi.fn();
  window.addEventListener('done', heard);
  onTestFinished(() => {
    window.removeEventListener('done', heard);
    vi.unstubAllGlobals();
  });
  // Without a global transactionComplete there is nothing to send, and the answer is false.
  expect(container.loadDefaultApp()).toBe(false);
  vi.stubGlobal('transactionComplete', new Event('done'));
  expect(container.loadDefaultApp()).toBe(true);
  vq.jsutil.loadContextApp(inWidget);
  // One event comes from the direct call and one from loadContextApp, which finds the container by
  // its widget.
  expect(heard).toHaveBeenCalledTimes(2);
});
