/*
 * Checks the window that the others build on: its number, place, size and focus, and the ways to
 * close it. Windows are made through the component registry and open by themselves; the tests then
 * use the cross, the Escape key, the back key or a script, and look at what is left in the page
 * and in the modal manager. Numbers are part of the contract, as the item ids and the crosses
 * carry them. Markup normally arrives at once, but a test can hold it back to close a window
 * before it is drawn.
 */
import 'templates:jqtbs_UITEMPLATES';
import { beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { leaving } from '#core/leaving/leaving';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { VarnelDeviceManager } from '#device/deviceData/deviceManager';
import { onBackKeyDown } from '#device/lifeCycle/backKey';
import { $ } from '#kit/document/jquery';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import '#workspace/templates/templateManager';
import { placeFooterBar } from '../heads/footerBar';
import './dialog';
import { modalManager } from './modalManager';
import './modalWindow';
import type { WindowConfiguration } from '#workspace/contract/window';
import type { ModalWindow } from './modalWindow';

/** The windows whose markup is delayed. */
let held: (() => void)[] | undefined;

const find = (selector: string) => document.querySelector(selector) as HTMLElement;
const openIds = () =>
  [...document.querySelectorAll<HTMLElement>('.modal')].map(({ dataset }) => dataset.itemId);
const closeButton = (index: number) => find(`[data-dismiss="modal-${index}"]`);
/**
 * Creates the window by its registered type, without naming its class. The constructor already
 * opens it.
 */
const create = (config?: WindowConfiguration): ModalWindow =>
  VLCR.createInstance({ COMP_TYPE: 'MODAL_WINDOW' }, config ?? {}) as ModalWindow;

beforeEach(() => {
  held = undefined;
  // The paragraph stands between two texts, so the text of the page shows whether a borrowed
  // element has returned to its exact place.
  document.body.innerHTML = `
    <div id="HEADER_DIV"><div><nav></nav></div></div>
    <div id="CONTENT_DIV"><i>before</i><p id="sales"><button>Pay</button></p><i>after</i></div>
    <div id="FOOTER_DIV"><div data-item-id="vq-copyrights" data-item-toggle="vq-show-hide-footer"></div></div>`;
  preferences.setLoadCompiledTemplate(true);
  vq.templateManager.reInitIsJsFile();
  globalThis.WUXDOWNLOADMGR = {
    requestScripts: (_, callback) => {
      // With a list in held, the callbacks wait there until the test runs them. Otherwise the
      // markup comes within the same call.
      if (held) held.push(() => callback?.());
      else callback?.();
    },
  };
});

it('numbers windows so that they close in any order, and leaves the page as it was', () => {
  const dock = { showAppDock: vi.fn(), hideAppDock: vi.fn() };
  vi.spyOn(workspaceMetadata, 'isWidgetCatalogRequired').mockReturnValue(true);
  workspaceMetadata.setAppDock(dock);
  const first = create();
  // The quotes in the id would break a selector that is put together without escaping.
  create({ modalId: 'ORDER "7"' });
  expect(openIds()).toEqual(['modal-1', 'modal-2']);
  expect(first.getModalWindow('ORDER "7"')).toBe(modalManager.getModalWindow(2));
  closeButton(1).click();
  // Window 2 is still open, so the highest number is 2 and the new window gets 3. Counting the
  // open windows instead would give a second window number 2.
  create();
  expect(openIds()).toEqual(['modal-2', 'modal-3']);
  expect(dock.showAppDock).not.toHaveBeenCalled();
  closeButton(2).click();
  // This window has been closed by its cross already. Hiding it again must change nothing, neither
  // the active window nor the counter.
  first.hideModal();
  expect(modalManager.getActiveModalWindow()?.index).toBe(3);
  closeButton(3).click();
  expect([modalManager.getActiveModalWindow(), modalManager.getModalIndex()]).toEqual([
    undefined,
    0,
  ]);
  // The dock returns once, with the last window, and not when the first two close.
  expect(dock.showAppDock).toHaveBeenCalledOnce();
  expect(find('[class*="modal"], [inert]')).toBeNull();
});

it.each([
  ['the page has scrolled', 0],
  ['a list has grown beyond the screen', 9000],
])('the bar of the foot is back after a window below which %s', (_, height) => {
  const bar = find('[data-item-toggle]');
  const placeOfBar = () => [
    bar.style.marginBottom,
    document.documentElement.style.getPropertyValue('--foot-bar'),
  ];
  create();
  // Places the bar while the window is open, which moves it out of the way by 40 pixels.
  placeFooterBar();
  expect(placeOfBar()).toEqual(['-40px', '0px']);
  find('#CONTENT_DIV').style.height = `${height}px`;
  closeButton(1).click();
  // No scrolling follows the close, so closing itself has to put the bar back, however tall the
  // list has become meanwhile.
  expect(placeOfBar()).toEqual(['0px', 'var(--foot-height)']);
});

it('is named after its title, also if that comes after the window', async () => {
  const sales = find('#sales');
  const opened = create({ modalContent: sales });
  // The headings come when the window is already open. The first of them gives the name, and the
  // check is repeated until it is there.
  sales.innerHTML = '<h2>Sales</h2><h3>By city</h3>';
  await expect.element(page.getByRole('dialog', { name: 'Sales' })).toBeVisible();
  opened.hideModal();
});

it('borrows an element from the page, with the focus in it', async () => {
  const [sales, pay] = [find('#sales'), find('#sales button')];
  const refreshViewAfterModalClose = vi.fn();
  const callback = vi.fn();
  // The focus is in the element before it moves, and must be on the same button after it has moved
  // back.
  pay.focus();
  const opened = create({
    modalContent: sales,
    enableEscapekey: true,
    viewScope: { renderer: { refreshViewAfterModalClose } },
    scope: 'me',
    callback,
  });
  // The callback runs with the window as this and receives the caller's scope as its argument.
  expect([callback.mock.contexts, callback.mock.calls]).toEqual([[opened], [['me']]]);
  expect(find('[data-content-id="modal-content-1"]').contains(sales)).toBe(true);
  await userEvent.keyboard('{Escape}');
  expect(find('#CONTENT_DIV').textContent).toBe('beforePayafter');
  expect(document.activeElement).toBe(pay);
  expect(refreshViewAfterModalClose).toHaveBeenCalledOnce();
  expect(modalManager.getActiveModalWindow()).toBeUndefined();
});

it('the back key closes a window, asks before entries are lost, and leaves the screen below', async () => {
  vi.spyOn(VarnelDeviceManager.getInstance(), 'getPlatform').mockReturnValue('Android');
  // The browser could go back, so a key press that no window takes would leave the screen. The
  // replaced back() records that without leaving the test page.
  vi.spyOn(navigation, 'canGoBack', 'get').mockReturnValue(true);
  const back = vi.spyOn(history, 'back').mockImplementation(() => {});
  // No option is marked, so the browser selects A, at index 0, and that does not count as an
  // entry.
  const form = $('<div><textarea></textarea><select><option>A<option>B</select></div>');
  create({ modalContent: form, keepsEntries: true });
  create({ closeInd: false });
  create({ modalContent: '<input type="search">' });
  onBackKeyDown();
  await expect.poll(openIds).toEqual(['modal-1', 'modal-2']);
  // The window on top has no close button, so the key neither closes it nor reaches the window
  // below.
  onBackKeyDown();
  expect(openIds()).toEqual(['modal-1', 'modal-2']);
  modalManager.closeModalWindow();

  // B has index 1, which is above 0, so the field counts as filled. The key then opens a question,
  // which takes the free number 2, and the next press closes only that question.
  form.find('select').val('B');
  onBackKeyDown();
  await expect.poll(openIds).toEqual(['modal-1', 'modal-2']);
  onBackKeyDown();
  expect(openIds()).toEqual(['modal-1']);
  // With A selected again, the field is as the markup gave it, and the window closes without a
  // question.
  form.find('select').val('A');
  onBackKeyDown();
  await expect.poll(openIds).toEqual([]);
  expect(back).not.toHaveBeenCalled();
  // No window is open now, so the key goes to the browser's history.
  onBackKeyDown();
  expect(back).toHaveBeenCalledOnce();
});

it.each([
  ['cross', () => userEvent.click(closeButton(1))],
  ['Escape key', () => userEvent.keyboard('{Escape}')],
])('the %s asks before it closes a window with a typed text, but no script', async (_, leave) => {
  const open = () =>
    create({ modalContent: '<textarea></textarea>', keepsEntries: true, enableEscapekey: true });
  open();
  // The field is still empty, so there is nothing to ask about.
  await leave();
  expect(openIds()).toEqual([]);

  open();
  await userEvent.type(find('textarea'), 'No stock');
  await leave();
  // Cancel keeps the window and its text, so the next attempt has to ask again.
  await userEvent.click(page.getByRole('button', { name: 'Cancel' }));
  expect(openIds()).toEqual(['modal-1']);
  await leave();
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  expect(openIds()).toEqual([]);

  open();
  Object.assign(find('textarea'), { value: 'No stock' });
  // This click comes from a script and not from the user, so the window closes at once although
  // its field holds a text.
  closeButton(1).click();
  expect(openIds()).toEqual([]);
});

it('a notification that leads to another screen asks before a typed text is lost with its window', async () => {
  const form = create({ modalContent: '<textarea></textarea>', keepsEntries: true });
  const openScreen = vi.fn(() => form.hideModal());
  const isOwnStep = true;
  // Gives the step to the leaving check, which returns true when it holds the step back and keeps
  // it until the user agrees.
  const openNotification = () => leaving.isHeldBack(openScreen, undefined, isOwnStep);
  await userEvent.type(find('textarea'), 'No stock');
  await expect.poll(openNotification).toBe(true);
  expect(openScreen).not.toHaveBeenCalled();
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  expect([openScreen.mock.calls.length, openIds()]).toEqual([1, []]);
  // The window has closed together with its text, so nothing holds back the next notification.
  expect(openNotification()).toBe(false);
});

it('the back key presses the only button of a message without a cross', () => {
  vi.spyOn(VarnelDeviceManager.getInstance(), 'getPlatform').mockReturnValue('Android');
  const okHandler = vi.fn();
  const message = { title: 'Saved', message: 'The page reloads.', closeInd: false };
  const dialog = new vq.Dialog({ dialogType: 'MESSAGE', dialogStyle: 'OK', ...message, okHandler });
  dialog.show();
  onBackKeyDown();
  expect(okHandler).toHaveBeenCalledOnce();
  // The handler has been called, but a dialog with a handler stays open until someone closes it.
  dialog.close();
});

it('a window that closes before its markup has come never shows', () => {
  held = [];
  // One element is new and belongs to the window; the other is borrowed from the page. They have
  // to end differently.
  const [ended, fresh] = [vi.fn(), document.createElement('p')];
  $(fresh).on('destroyed', ended);
  const windows = [create({ modalContent: fresh }), create({ modalContent: find('#sales') })];
  for (const one of windows) one.hideModal();
  // The markup arrives after both windows have closed, and must not bring them back.
  for (const arrive of held) arrive();
  expect(openIds()).toEqual([]);
  // The new element ends with its window, and just once. The borrowed one stands in its old place.
  expect(ended).toHaveBeenCalledOnce();
  expect(find('#CONTENT_DIV').textContent).toBe('beforePayafter');
});

it('leaves the page in use without a mode, and a form container by its own way', () => {
  const exit = vi.fn();
  vi.stubGlobal('WUXFORMCONTAINER', { exit, getActiveFormContainer: () => 'form' });
  const opened = create({ modalDialog: false, closeInd: true, isFormContainer: true });
  expect(find('.modeless').dataset).toMatchObject({
    backdrop: 'false',
    keyboard: 'false',
    dialogType: 'non-modal-Dialog',
  });
  expect(find('.modal-backdrop')).toBeNull();
  const pay = find('#sales button').getBoundingClientRect();
  // A point one pixel inside the button still hits the button, so the window lets taps through to
  // the page around it.
  expect(document.elementFromPoint(pay.x + 1, pay.y + 1)?.textContent).toBe('Pay');
  closeButton(1).click();
  expect(exit.mock.lastCall).toEqual(['form']);
  // The cross only calls exit, which does nothing here, so the window stays. Closing is left to
  // the form container.
  expect(openIds()).toEqual(['modal-1']);
  opened.hideModal();

  const formContainer = {};
  const ofForm = create({ isFormContainer: true, formContainer });
  closeButton(1).click();
  // A container given to the window comes before the active one, and is handed over as the same
  // object.
  expect(exit.mock.lastCall?.[0]).toBe(formContainer);
  ofForm.hideModal();
});

it('a double tap on a cross spares the window below, whose cross is in the same place', async () => {
  const below = create({ fullScreenInd: true });
  create({ fullScreenInd: true });
  // The first click closes window 2. The second falls on the cross of window 1, which is now
  // uncovered, and must not count there. A separate click does.
  await userEvent.dblClick(closeButton(2));
  expect(openIds()).toEqual(['modal-1']);
  await userEvent.click(closeButton(1));
  expect(below.isOpen()).toBe(false);
});

/**
 * The same item id occurs twice, one inside the other, as with a widget within a widget. The first
 * match is the outer one.
 */
const widget = '<div data-item-id="portlet-body"><i data-item-id="portlet-body">Rows</i></div>';

// A row holds the configuration, the part to measure and its expected size. On a screen 360 pixels
// wide, 90% is 324; a width of 5 is raised to 320, and full screen overrules a width. A number
// without a unit means pixels. With a widget, the height goes to its body.
it.each<[WindowConfiguration, string, object]>([
  [{ height: 200, widgetId: 'W1' }, '[data-item-id="portlet-body"]', { height: '200px' }],
  [{ height: '200' }, '[data-content-id]', { height: '200px' }],
  [{ width: '90%' }, '.modal-dialog', { width: '324px' }],
  [{ width: 5 }, '.modal-dialog', { width: '320px' }],
  [{ width: '90%', fullScreenInd: 'Y' }, '.modal-dialog', { width: '360px', height: '780px' }],
  [{ fullScreenInd: 'N', height: 'auto' }, '.modal-dialog', { width: '360px' }],
])('a window with %o is as large as its caller wants, within the screen', (config, part, size) => {
  const opened = create(config);
  // Widgets are drawn when the window is already open.
  find('[data-content-id]').innerHTML = widget;
  expect(getComputedStyle(find(part))).toMatchObject(size);
  opened.hideModal();
});

it('stays whole where the user drags it, also with a width of its own', () => {
  const [modalContent] = $('<h3 data-item-id="formCont_header">Address</h3>').get();
  create({ modalContent, draggable: true, width: 320 });
  const header = find('[data-item-id="formCont_header"]');
  const { x, y } = header.getBoundingClientRect();
  const send = (type: string, clientY: number) =>
    header.dispatchEvent(
      new MouseEvent(type, { clientX: x + 5, clientY, bubbles: true, cancelable: true }),
    );
  // The pointer goes from y + 5 to y - 95, so the header moves up by 100 pixels. The point at y -
  // 95 then lies 5 pixels below its new top and has to hit it, which fails if the header is cut
  // off or covered.
  send('mousedown', y + 5);
  send('mousemove', y - 95);
  send('mouseup', y - 95);
  expect(header.getBoundingClientRect().y).toBeCloseTo(y - 100);
  expect(document.elementFromPoint(x + 5, y - 95)).toBe(header);
});

it('stays above the keyboard of the phone, with the field that has the focus', () => {
  // Forty rows push the field far down, so it can be seen only if the window scrolls to it.
  const rows = '<p>Row</p>'.repeat(40);
  const opened = create({ modalContent: `<div>${rows}<input></div>` });
  find('input').focus();
  const screen = vi.spyOn(window, 'visualViewport', 'get');
  // Plays an open keyboard: 380 of the 780 pixels stay visible, and the window has to end there.
  screen.mockReturnValue({ height: 380, offsetTop: 0, scale: 1 } as VisualViewport);
  modalManager.resizeActiveModalWindow();
  expect(find('.modal').getBoundingClientRect().bottom).toBe(380);
  expect(find('input').getBoundingClientRect().bottom).toBeLessThanOrEqual(380);
  screen.mockRestore();
  // The real size is back, and the window reaches the bottom of the screen again.
  opened.updateHeight('modalId-1');
  expect(find('.modal').getBoundingClientRect().bottom).toBe(780);
  opened.hideModal();
});
