/*
 * Checks dialogs, windows, full pages and pop-up views in a real browser, with its own layout,
 * focus and history. Before each test, the page is rebuilt around one workspace, and the address
 * is set to it. The helpers share the dialog id D: one creates a dialog without showing it,
 * another also shows it and waits, and the button finders look only inside that element. Some
 * tests leave a dialog open, and rely on the next setup to remove it.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { showErrorWin } from '#core/dialogs/errorWindow';
import { vq } from '#core/root';
import { offerBackKey } from '#device/lifeCycle/backKey';
import { $ } from '#kit/document/jquery';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { closerAround } from '#kit/document/workspaces/windowAround';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { isPopupOpen } from '../page/popup/popup';
import { enterAddress, HashManager } from '../routing/router';
import { settled, stepBack } from '../routing/routerFixture';
import { createClosablePopup, openClosablePopup } from './closable/closablePopup';
import './dialog/dialog';
import type { Dialog, DialogSettings } from './dialog/dialog';
import { FullPage } from './page/page';
import { PopupView } from './popupView/popupView';

const find = (selector: string) => document.querySelector<HTMLElement>(selector);
/**
 * Looked up anew at each call, because a later dialog with the same id replaces the buttons.
 */
const buttons = () => [...document.querySelectorAll('#D [data-role="footer"] button')];
const labels = () => buttons().map(({ textContent }) => textContent);

workspaceMetadata.setApplicationNodeStr({
  WORKSPACES: [{ WORKSPACE_ID: 'W', WD_CHANNEL_ID: 'A' }],
});

beforeEach(async () => {
  // Dialogs stand inside this element and close when it is destroyed, so this ends what the last
  // test has left open, before the new body and address are set.
  $('#app').remove();
  await settled();
  document.body.innerHTML = `
    <div id="app"><div id="applicationContainer">
      <main id="W_WORKSPACE_CONTAINER"><p>Widget</p></main>
    </div></div>`;
  HashManager.setHash({ WORKSPACE_ID: 'W' });
  await settled();
});

const handlers = () => ({
  okHandler: vi.fn(),
  cancelHandler: vi.fn(),
  yesHandler: vi.fn(),
  noHandler: vi.fn(),
});

/**
 * An id among the settings wins over D, for tests that need two separate dialogs.
 */
const create = (settings: DialogSettings) => new vq.Dialog({ dialogId: 'D', ...settings } as never);

async function open(settings: DialogSettings) {
  const dialog = create(settings) as Dialog;
  dialog.show();
  // A dialog opens only 200 ms after the call of show, so its state has to be polled.
  await expect.poll(() => isPopupOpen(dialog.element)).toBe(true);
  return dialog;
}

// Each row has the type, the style and the expected pairs of label and handler. A type with
// buttons of its own ignores the style, as the WARNING row shows. USERDEFINED and FORM have none,
// so the style decides, or a single Yes without one. The No of a CONFIRMATION does run yesHandler,
// and the server's screens rely on that.
it.each([
  ['CONFIRMATION', undefined, 'Yes okHandler, Cancel cancelHandler, No yesHandler'],
  ['WARNING', 'YES_NO', 'Yes okHandler, Cancel cancelHandler'],
  ['ERROR', undefined, 'OK okHandler'],
  ['MESSAGE', undefined, 'OK okHandler'],
  ['USERDEFINED', undefined, 'Yes okHandler'],
  ['USERDEFINED', 'YES_NO', 'Yes yesHandler, No noHandler'],
  ['FORM', 'OK_CANCEL', 'OK okHandler, Cancel cancelHandler'],
  ['WINDOW', undefined, 'Cancel cancelHandler'],
])('a %s dialog of the style %s has its buttons', (dialogType, dialogStyle, expected) => {
  const given = handlers();
  // The constructor already draws the buttons, so the dialog need not be shown.
  const dialog = create({ dialogType, dialogStyle, ...given });
  const found = buttons().map((button) => {
    $(button).trigger('click');
    const [name] = Object.entries(given).find(([, { mock }]) => mock.calls.length > 0) ?? [];
    // Cleared after each press, so that the next button is matched only with the handler it runs
    // itself.
    for (const handler of Object.values(given)) handler.mockClear();
    return `${button.textContent} ${name}`;
  });
  expect(found.join(', ')).toBe(expected);
  dialog.close();
});

it('an error of several widgets is told once, until the user has closed it', () => {
  const errors = () => document.querySelectorAll<HTMLElement>('.page-dialog--error');
  showErrorWin('No connection');
  showErrorWin('No connection');
  expect(errors()).toHaveLength(1);
  // A click by script is not trusted, so it gets through even while the dialog is about to open
  // and the user's own presses are dropped.
  errors()[0]?.querySelector('button')?.click();
  showErrorWin('No connection');
  expect(errors()).toHaveLength(1);
  errors()[0]?.querySelector('button')?.click();
});

it('a button without a handler closes the dialog, and title and message are cleaned', async () => {
  const message = '<b>x</b><img src=x onerror="window.hit=1">';
  const dialog = await open({ dialogType: 'ERROR', title: '<i>No</i> answer', message });
  const closed = vi.fn();
  // Records what the page holds at the time of the event. The dialog's own listener was added
  // first and has removed the element by then, hence the single call with null below.
  dialog.on('popupafterclose', () => closed(find('#D')));
  await expect.element(page.getByRole('dialog', { name: 'No answer' })).toBeVisible();
  expect(find('#D b')?.textContent).toBe('x');
  expect(find('#D [onerror]')).toBeNull();
  expect(window).not.toHaveProperty('hit');
  // Only a dialog of the type WINDOW enters the address.
  expect(location.hash).toBe('#WORKSPACE_ID=W');
  await userEvent.click(buttons()[0] as Element);
  expect(closed.mock.calls).toEqual([[null]]);
  expect(find('#D')).toBeNull();
});

it('the escape key presses the only button of a message, and answers no question', async () => {
  const { okHandler, cancelHandler, yesHandler } = handlers();
  const question = await open({ dialogType: 'CONFIRMATION', okHandler, cancelHandler, yesHandler });
  await userEvent.keyboard('{Escape}');
  question.close();
  // Without a style, this dialog has just one button, Yes. The escape key must not press even that
  // one.
  const request = await open({ dialogType: 'FORM', okHandler });
  await userEvent.keyboard('{Escape}');
  expect([okHandler, cancelHandler, yesHandler].flatMap(({ mock }) => mock.calls)).toEqual([]);
  request.close();
  await open({ dialogType: 'MESSAGE', okHandler });
  await userEvent.keyboard('{Escape}');
  expect(okHandler).toHaveBeenCalledOnce();
});

it('the back key does the same, and the screen below stays', async () => {
  const address = '#WORKSPACE_ID=W&STEP=2';
  // Gives the history an entry below the current one, which a step back would reach if the dialog
  // did not hold it.
  HashManager.setHash({ WORKSPACE_ID: 'W', STEP: '2' });
  await settled();
  const { okHandler, cancelHandler, yesHandler } = handlers();
  const question = await open({ dialogType: 'CONFIRMATION', okHandler, cancelHandler, yesHandler });
  const calendar = { id: 'CALENDAR', close: vi.fn() };
  // Lies above the question, so the first step back closes this alone. The second meets the
  // question, which stays open and unanswered.
  enterAddress(calendar);
  await settled();
  await stepBack();
  expect(calendar.close).toHaveBeenCalledOnce();
  await stepBack();
  expect([location.hash, isPopupOpen(question.element)]).toEqual([address, true]);
  expect([okHandler, cancelHandler, yesHandler].flatMap(({ mock }) => mock.calls)).toEqual([]);
  question.close();
  await open({ dialogType: 'MESSAGE', okHandler });
  await stepBack();
  expect([location.hash, okHandler.mock.calls.length]).toEqual([address, 1]);
});

it("the phone's own back key closes a message before anything else, but sends no entries", async () => {
  const { okHandler } = handlers();
  // With nothing open, the key is not taken. True below means that it was, even where no button is
  // pressed.
  expect(offerBackKey()).toBe(false);
  const message = document.createElement('input');
  const question = await open({ dialogType: 'MESSAGE', okHandler, message });
  expect([offerBackKey(), okHandler.mock.calls.length]).toEqual([true, 0]);
  question.close();
  await open({ dialogType: 'MESSAGE', okHandler });
  expect([offerBackKey(), okHandler.mock.calls.length]).toEqual([true, 1]);
});

it('a double tap on a button shows one dialog', async () => {
  // Showing the dialog drops the second tap and holds back trusted presses until it opens, so the
  // second click never reaches this listener.
  const show = vi.fn(() => void create({ dialogType: 'MESSAGE' }).show());
  find('p')?.addEventListener('click', show);
  await userEvent.dblClick(find('p') as Element);
  expect(show).toHaveBeenCalledOnce();
});

it('whoever presses a button again just before the answer shows does not press it twice', async () => {
  const send = vi.fn();
  const button = find('p') as Element;
  button.addEventListener('click', send);
  // With the timers stopped, neither dialog gets past its opening delay, so only closing one can
  // end its hold on the user's presses.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const message = create({ dialogType: 'MESSAGE' }) as Dialog;
  // Has an id of its own. With the same id, it would take over the element of the message and end
  // its wait.
  const question = create({ dialogId: 'E', dialogType: 'CONFIRMATION' }) as Dialog;
  message.show();
  question.show();
  await userEvent.click(button);
  // Ends only the hold of the question. The message still waits, so the next click is dropped too.
  question.close();
  await userEvent.click(button);
  expect(send).not.toHaveBeenCalled();
  message.close();
  await userEvent.click(button);
  expect(send).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

it("a message box has its caller's own buttons", () => {
  const handler = vi.fn();
  // Buttons given by the caller replace the usual Ok of a MESSAGE.
  const bbar = [{ text: 'Send again', handler }];
  new vq.lib.dialogBoxConfig({ dialogId: 'D', dialogType: 'MESSAGE', bbar } as never);
  expect(labels()).toEqual(['Send again']);
  $(buttons()).trigger('click');
  expect(handler).toHaveBeenCalledOnce();
});

it('the back key closes a window, and the workspace stays', async () => {
  const widget = find('p');
  const dialog = await open({ dialogType: 'WINDOW', dialogFitTOthePage: true });
  expect(location.hash).toBe('#WORKSPACE_ID=W&POPUP_ID=D');
  expect(dialog.element.offsetWidth).toBe(innerWidth);
  await settled();
  history.back();
  await expect.poll(() => find('#D')).toBeNull();
  // Compares the node itself, so a workspace drawn again with the same text would fail here.
  expect(find('p')).toBe(widget);
  expect(location.hash).toBe('#WORKSPACE_ID=W');
});

it('code closes the window of a form without knowing it', async () => {
  const message = document.createElement('form');
  await open({ dialogType: 'WINDOW', message });
  // Showing the dialog has noted how to close it, so an element inside is enough to find the
  // closer.
  closerAround(message)?.();
  expect(find('#D')).toBeNull();
});

it('closing at once keeps a dialog from opening', async () => {
  const opened = vi.fn();
  // Records just the first opening. Both dialogs wait equally long, so if the timer of D were
  // still running, it would fire before the one of OTHER and be recorded instead.
  document.body.addEventListener('popupafteropen', opened, { once: true });
  const dialog = create({ dialogType: 'WINDOW' });
  dialog.show();
  dialog.close();
  await open({ dialogId: 'OTHER' });
  expect(opened.mock.calls.map(([{ target }]) => target.id)).toEqual(['OTHER']);
  // The address was entered on construction, so it has to be left although the window never
  // opened.
  await expect.poll(() => location.hash).toBe('#WORKSPACE_ID=W');
});

it('a dialog that leaves the page before it has opened does not open any more', async () => {
  const opened = vi.fn();
  const dialog = create({ dialogType: 'ERROR' }) as Dialog;
  dialog.element.addEventListener('popupafteropen', opened);
  dialog.show();
  // Removal by jQuery raises the event on which the dialog closes itself and clears its timer.
  $(dialog.element).remove();
  expect(dialog.isOpen()).toBe(false);
  // Waiting for a later dialog to open proves that the delay of the first has passed.
  (await open({ dialogId: 'NEXT' })).close();
  expect(opened).not.toHaveBeenCalled();
});

it('a later dialog with the same id takes the element of the earlier one', async () => {
  const first = await open({ dialogType: 'MESSAGE', message: 'One' });
  const second = await open({ dialogType: 'CONFIRMATION', message: 'Two' });
  // The first dialog ended when the second took its element, so this call does nothing and the
  // second stays.
  first.close();
  expect(document.querySelectorAll('.page-dialog')).toHaveLength(1);
  expect(find('.page-dialog__message')?.textContent).toBe('Two');
  expect(labels()).toHaveLength(3);
  second.close();
  expect(find('#D')).toBeNull();

  const form = document.createElement('form');
  const left = vi.fn();
  $(form).on('destroyed', left);
  const kept = await open({ formContinerDialog: true, message: form });
  kept.close();
  // The element is still on the page, only hidden, because a form container keeps it.
  expect(kept.element.offsetHeight).toBe(0);
  // The dialog still owns its element, so it is not drawn again, and the form inside survives.
  kept.show();
  await expect.poll(() => isPopupOpen(kept.element)).toBe(true);
  expect(left).not.toHaveBeenCalled();
  kept.close();
  // A new dialog with this id becomes the owner and empties the element, which destroys the form.
  expect((create({}) as Dialog).element).toBe(kept.element);
  expect(left).toHaveBeenCalledOnce();
});

it('a dialog opens also if a text has taken its id', async () => {
  const text = cleanMarkup('<i id="D">Text</i>');
  find('#W_WORKSPACE_CONTAINER')?.insertAdjacentHTML('beforeend', text);
  const { element } = await open({ dialogType: 'MESSAGE', message: 'One' });
  // Had the dialog taken the element of the text, it would have emptied it and stood inside the
  // workspace.
  expect([find('main i')?.textContent, find('main')?.contains(element)]).toEqual(['Text', false]);
});

it('a window that opens when the one with its id has closed keeps its address', async () => {
  const first = await open({ dialogType: 'WINDOW' });
  // Runs after the first window has left the address, so the entry of the new one is not taken
  // away again. The new window enters the address without being shown.
  first.on('popupafterclose', () => create({ dialogType: 'WINDOW' }));
  first.close();
  await settled();
  expect(location.hash).toBe('#WORKSPACE_ID=W&POPUP_ID=D');
});

it('a pop-up inside a window closes alone, also by the escape key', async () => {
  const ids = { id: 'OUTER', wrapperId: 'WRAPPER', scrollerId: 'SCROLLER' };
  const elem = createClosablePopup(ids);
  openClosablePopup(elem);
  const popupConfigData = { POPUP_DETAILS: { POPUP_ID: 'INNER' } };
  new PopupView({ elem, popupConfigData }).close();
  expect([find('#INNER'), find('#OUTER')?.role]).toEqual([null, 'dialog']);
  // The same id can be used again, because closing has removed the first pop-up.
  new PopupView({ elem, popupConfigData });
  await userEvent.keyboard('{Escape}');
  expect([find('#INNER'), find('#OUTER')?.role]).toEqual([null, 'dialog']);
  await userEvent.keyboard('{Escape}');
  expect(find('#OUTER')).toBeNull();
});

it('the escape key closes no window in which the user can enter something', async () => {
  const elem = createClosablePopup({ id: 'FORM', wrapperId: 'WRAPPER', scrollerId: 'SCROLLER' });
  openClosablePopup(elem);
  // Added after the opening, so a check for fields made only at that time would miss it.
  elem.append(document.createElement('input'));
  await userEvent.keyboard('{Escape}');
  expect(find('#FORM')?.role).toBe('dialog');
});

it('whatever covers the page is named by its title, or by the first heading in it', async () => {
  // Builds new elements at each call, because each dialog or page takes its content away with it.
  const content = () => $('<section><h3>Order 7</h3><p>20 chairs</p></section>');
  const named = (role: 'dialog' | 'region') => page.getByRole(role, { name: 'Order 7' }).elements();

  const dialog = await open({ dialogType: 'WINDOW', message: content() });
  expect(named('dialog')).toEqual([dialog.element]);
  // The title now names the dialog in place of the heading, so a search for Order 7 finds nothing.
  dialog.setTitle('Order 8');
  expect(named('dialog')).toEqual([]);
  dialog.close();

  const elem = createClosablePopup({ id: 'P', wrapperId: 'WRAPPER', scrollerId: 'SCROLLER' });
  openClosablePopup(elem);
  // A widget draws its heading when its data has loaded.
  $(elem).append(content());
  await expect.poll(() => named('dialog')).toEqual([find('#P')]);
  $('#P').remove();

  const full = new FullPage({ message: content() });
  full.show();
  // The region that carries the name is also the element that gets the focus when the page shows.
  expect(named('region')).toEqual([document.activeElement]);
  full.close();
});

it('a page takes the place of the workspace until it closes', async () => {
  const full = new FullPage({ message: 'Text' });
  const id = 'pageContainer_WORKSPACE_CONTAINER';
  expect(location.hash).toBe(`#WORKSPACE_ID=W&POPUP_ID=${id}`);
  full.show();
  await settled();
  expect([find('p')?.offsetHeight, find(`#${id}`)?.textContent]).toEqual([0, 'Text']);
  // Has the same default id, so it takes over the element along with the list of what the first
  // page has hidden. Closing it therefore brings back the workspace.
  const next = new FullPage({ message: 'More' });
  next.show();
  expect(document.querySelectorAll('.full-page')).toHaveLength(1);
  next.close();
  expect(find(`#${id}`)).toBeNull();
  expect(find('p')?.offsetHeight).toBeGreaterThan(0);
  await expect.poll(() => location.hash).toBe('#WORKSPACE_ID=W');
});

it('a page covers the window from which it opens, also if an earlier page is below that', async () => {
  // Returns the dialog at the centre of the screen, which shows what really lies on top, whatever
  // the order in the document.
  const inSight = () =>
    document.elementFromPoint(innerWidth / 2, innerHeight / 2)?.closest('[role="dialog"]');
  new FullPage({ message: 'First' }).show();
  const dialog = await open({ dialogType: 'WINDOW', message: 'Window' });
  expect(inSight()).toBe(dialog.element);
  // Uses the element of the first page again. As a window is open, that element moves out of its
  // usual place and opens as a pop-up above the window.
  const full = new FullPage({ message: 'Second' });
  full.show();
  expect(inSight()?.textContent).toBe('Second');
  full.close();
  expect(inSight()).toBe(dialog.element);
  dialog.close();
  // The first page had hidden the workspace. The second inherited that list and showed it again on
  // closing.
  expect(find('p')?.offsetHeight).toBeGreaterThan(0);
});

it('a pop-up view stands in its element, as large as its record says', async () => {
  const elem = find('main') as HTMLElement;
  const POPUP_DETAILS = { POPUP_ID: 'V', HEADER: 'Y', CLOSABLE: 'Y', POPUP_WIDTH: '200' } as const;
  const view = new PopupView({ elem, popupConfigData: { POPUP_DETAILS } });
  const [popup, header, content] = view.items as HTMLElement[];
  expect(popup).toBe(view.getPopupContainer());
  expect(popup?.parentElement).toBe(elem);
  expect(header?.offsetHeight).toBe(44);
  // More text than fits, to prove that the height stays at the default of 400 when the record
  // gives none.
  content?.append('A long text. '.repeat(200));
  expect([popup?.offsetWidth, popup?.offsetHeight]).toEqual([200, 400]);
  await userEvent.click(page.getByRole('button', { name: 'Close' }));
  expect(find('#V')).toBeNull();
  // Closing removes the element, and the view ends with it.
  expect(view.hasEnded).toBe(true);
});
