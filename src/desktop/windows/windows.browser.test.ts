/*
 * Tests dialogs and windows in a real browser, mostly through what a user meets: button names,
 * titles, focus, clicks and keys. The tests share the page's list of open windows and the
 * framework's bundle, so the hooks fill the bundle before each test and clear windows, page and
 * mocks after it. Building a window already runs its setup, which may close others, so some tests
 * never show the windows they build. Where a key has to press a button, the test first waits until
 * the animations have ended.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { showDialog } from '#core/dialogs/dialog';
import { showErrorWin } from '#core/dialogs/errorWindow';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { fillForm } from '#forms/submission/standingFixture';
import { closerAround } from '#kit/document/workspaces/windowAround';
import { preferences } from '#metadata/preferences/preferences';
import { Button } from '../toolkit/buttons/button';
import '../toolkit/fields/textField';
import { Menu } from '../toolkit/menu/menu';
import '../toolkit/styles/sizes.css';
import { pageWindows } from '../toolkit/windows/windowGroup';
import { Dialog } from './dialog';
import { FrameworkWindow } from './frameworkWindow';

const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * The label comes first, since a tool in the header may have no text. An empty part finds the
 * buttons of the whole window.
 */
const namesIn = (part: string) =>
  [...document.querySelectorAll(`.x-window ${part} button`)].map(
    ({ ariaLabel, textContent }) => ariaLabel || textContent,
  );
const titles = () =>
  [...document.querySelectorAll('.vq-panel-title')].map((one) => one.textContent);

beforeEach(async () => {
  await page.viewport(1200, 800);
  // The entity shows whether titles are decoded. Since this bundle exists, a key that it lacks
  // gives an empty title.
  VRB.addBundle(VRB.getFWBundleKey(), { LBL_HOLIDAYS: 'Holidays &amp; leave' });
});

afterEach(() => {
  // Windows go before the page is emptied: on destruction they move borrowed elements back into
  // the page, and the next line removes those as well.
  for (const window of pageWindows.windows) window.destroy();
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

test('an error has OK and, on demand, a close tool that runs its handler', async () => {
  const closeHandler = vi.fn();
  const asked = { dialogType: 'ERROR', title: 'Error', message: 'No answer' };
  const dialog = new Dialog({ ...asked, toolButtons: ['close'], closeHandler });
  dialog.show();
  // The type "ERROR" only rules out the close tool that closeIconRequired asks for. One named in
  // toolButtons stays.
  expect([namesIn('header'), namesIn('.vq-toolbar')]).toEqual([['Close'], ['OK']]);
  await userEvent.click(button('Close'));
  expect([closeHandler.mock.contexts, dialog.isDestroyed]).toEqual([[dialog], true]);

  const okHandler = vi.fn();
  const error = new Dialog({ ...asked, closeIconRequired: true, okHandler });
  error.show();
  expect(namesIn('header')).toEqual([]);
  // Without a close tool Escape can't leave the dialog. As the message holds no fields, it presses
  // the only button instead.
  await userEvent.keyboard('{Escape}');
  expect(okHandler.mock.contexts).toEqual([error]);
});

test('a question stays until a handler closes it. Enter presses no button, and Space does', async () => {
  const [yesHandler, noHandler] = [vi.fn(), vi.fn()];
  const style = { dialogType: 'USERDEFINED', dialogStyle: 'YES_NO' };
  const dialog = new Dialog({ ...style, title: 'Log out', message: '?', yesHandler, noHandler });
  dialog.show();
  await expect.element(button('Yes')).toHaveFocus();
  // The buttons take no press until the user can have read the question.
  await expect.poll(() => document.getAnimations()).toEqual([]);
  // The string ends with a space, and that is what presses the focused Yes. Enter is swallowed by
  // the window, and Escape finds two buttons and so presses neither.
  await userEvent.keyboard('{Enter}{Escape} ');
  await userEvent.click(button('No'));
  expect([yesHandler.mock.contexts, noHandler.mock.contexts]).toEqual([[dialog], [dialog]]);
  expect(dialog.isVisible()).toBe(true);
});

test('a double click answers neither the next question nor presses what lies below', async () => {
  const [below, okHandler] = [vi.fn(), vi.fn()];
  const look = { dialogType: 'MESSAGE', title: 'Orders', message: '<p>Delete them?</p>' };
  showDialog(look, () => new Dialog({ ...look, okHandler }).show());
  await userEvent.dblClick(button('OK'));
  // Only the inner dialog has okHandler, so no calls and one open window mean that the second
  // click of the pair was not taken as its answer.
  expect([okHandler.mock.calls.length, pageWindows.windows.length]).toEqual([0, 1]);
  await userEvent.click(button('OK'));
  expect(okHandler).toHaveBeenCalledOnce();
  // The mock closes nothing, and a modal dialog left open would lie over the row that follows.
  pageWindows.windows[0]?.close();

  const row = document.createElement('button');
  // The row fills the viewport beneath the menu, so a click or double click that gets past the
  // menu would be counted.
  row.style.cssText = 'position: fixed; inset: 0';
  row.addEventListener('click', below);
  row.addEventListener('dblclick', below);
  document.body.append(row);
  const handler = vi.fn();
  new Menu({ items: [{ text: 'Approve', handler }] }).showAt({ left: 50, top: 50 });
  await userEvent.dblClick(page.getByRole('menuitem', { name: 'Approve' }));
  expect([handler.mock.calls.length, below.mock.calls.length]).toEqual([1, 0]);
});

test('the style "CLOSE" has one button, and the preferences move buttons to the start', async () => {
  const closebuttonHandler = vi.fn();
  const style = { dialogType: 'USERDEFINED', dialogStyle: 'CLOSE' };
  const dialog = new Dialog({ ...style, message: 'Done', closebuttonHandler, width: 600 });
  dialog.show();
  // This call must change nothing: a dialog ignores new sizes, and the width of 600 also keeps the
  // usual limits of 320 to 420 from being set.
  dialog.setSize();
  expect([dialog.getWidth(), namesIn('.vq-toolbar')]).toEqual([600, ['Close']]);
  await userEvent.click(button('Close'));
  expect(closebuttonHandler).toHaveBeenCalledOnce();
  dialog.close();

  // Cancel is a way out, so it now goes before the filler, while OK stays behind it.
  vi.spyOn(preferences, 'getNegativeBtnAlign').mockReturnValue('LEFT');
  const look = { buttonStyleOverride: true, buttonStyle: 'font-size: 20px' };
  new Dialog({ dialogStyle: 'OK_CANCEL', message: '?', ...look }).show();
  expect([namesIn('.x-toolbar-left'), namesIn('.x-toolbar-right')]).toEqual([['Cancel'], ['OK']]);
  await expect.element(button('OK')).toHaveStyle('font-size: 20px');
});

test('a number is a message, too', () => {
  // The content is chosen by kind and not by truthiness, so 0 is drawn as text and not taken for a
  // missing message.
  new Dialog({ title: 'Error', message: 0 }).show();
  expect(document.querySelector('.vq-window-text')?.textContent).toBe('0');
});

test('a message is cleaned markup, a title is text, and an element stays as it is', () => {
  const hit = vi.fn();
  // The markup's handler looks up this name globally. If the attribute survived the cleaning, the
  // failing image would call the mock.
  Object.assign(globalThis, { hit });
  const message = '<b>a</b><img src=x onerror="hit()">';
  new Dialog({ title: '<b>t</b> &amp; co', message }).show();
  expect(titles()).toEqual(['<b>t</b> & co']);
  expect(document.querySelector('.x-window b')?.textContent).toBe('a');
  expect(document.querySelector('.x-window [onerror]')).toBeNull();
  const form = document.createElement('form');
  // The form is put first in the body, so the check after closing proves that it returns to its
  // old place and not merely to the page.
  document.body.prepend(form);
  const dialog = new Dialog({ message: form });
  dialog.show();
  expect(form.closest('.x-window')).toBe(dialog.element);
  dialog.close();
  expect(document.body.firstChild).toBe(form);
  expect(hit).not.toHaveBeenCalled();
});

test('the framework shows an error in the dialog, once until the user has closed it', async () => {
  showErrorWin('Order 7<br/>failed');
  showErrorWin('Order 7<br/>failed');
  await expect.element(page.getByRole('dialog', { name: 'Error' })).toBeVisible();
  await userEvent.click(button('OK'));
  // One press of OK empties the list, so the second, equal error opened no window of its own.
  expect(pageWindows.windows).toEqual([]);
});

test('in a window Enter makes a new line in a text area, and does nothing in a field', async () => {
  const sent = vi.fn((event: Event) => event.preventDefault());
  const items = document.createElement('form');
  // The fields need a class, because a framework window leaves Enter alone in elements without
  // one. The button matters too: through it, Enter in the input would send the form.
  items.innerHTML = '<input class="field"><textarea class="field"></textarea><button>Go</button>';
  items.addEventListener('submit', sent);
  new vq.Window({ title: 'Remark', items }).show();
  const [input, area] = items.elements as unknown as [HTMLInputElement, HTMLTextAreaElement];
  await userEvent.type(input, 'a{Enter}');
  await userEvent.type(area, 'a{Enter}b');
  expect([input.value, area.value, sent.mock.calls]).toEqual(['a', 'a\nb', []]);
});

test('the key that opens a question does not answer it, and the next one can', async () => {
  const okHandler = vi.fn();
  const input = document.createElement('input');
  document.body.append(input);
  // The dialog opens and takes the focus while the key is still down, so the rest of that same key
  // press reaches OK.
  input.onkeydown = () => new Dialog({ message: 'Leave?', okHandler }).show();
  await userEvent.type(input, '{Enter}');
  await expect.element(button('OK')).toHaveFocus();
  expect(okHandler).not.toHaveBeenCalled();
  await expect.poll(() => document.getAnimations()).toEqual([]);
  await userEvent.keyboard(' ');
  expect(okHandler).toHaveBeenCalledOnce();
});

test('Enter presses a button in a menu that a window opens', async () => {
  const handler = vi.fn();
  const window = new FrameworkWindow();
  window.show();
  // The window's key handler spares Enter inside menus, so the browser's own press of the button
  // still happens.
  const menu = new Menu({ keys: false, items: [new Button({ text: 'Up', handler })] });
  menu.showAt(window.element);
  await expect.element(button('Up')).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  expect(handler).toHaveBeenCalledOnce();
  menu.destroy();
});

// A raw title wins over the key and is shown as text. A missing key gives an empty title if its
// bundle exists, and the key between question marks if not. "SLA document" contains a space and
// small letters, so it counts as a ready title and stays.
test.each([
  [{ title: 'LBL_HOLIDAYS' }, 'Holidays & leave'],
  [{ title: 'LBL_HOLIDAYS', rawTitle: '<i>LBL</i>' }, '<i>LBL</i>'],
  [{ title: 'NO_KEY' }, ''],
  [{ title: 'NO_KEY', bundleKey: 'none' }, '?NO_KEY?'],
  [{ title: 'SLA document' }, 'SLA document'],
])('a window with %o has the title "%s"', (settings, title) => {
  new FrameworkWindow(settings).show();
  expect(titles()).toEqual([title]);
});

test('the tools of a window have one order and run their handlers', async () => {
  const [refreshHandler, openNewWindow] = [vi.fn(), vi.fn()];
  vq.openNewWindow = openNewWindow;
  const toolButtons = ['refresh', 'pprint', 'close', 'help'] as const;
  const window = new FrameworkWindow({
    toolButtons: [...toolButtons],
    hideOnClose: true,
    refreshHandler,
  });
  window.show();
  // Help was asked for last but stands before Close, since the order comes from the table of tool
  // ids and not from toolButtons.
  expect(Object.keys(window.toolMap)).toEqual([
    'quorvelRefresh',
    'quorvelPrint',
    'quorvelHelp',
    'quorvelClose',
  ]);
  for (const name of ['Refresh', 'Help', 'Print']) await userEvent.click(button(name));
  expect(refreshHandler).toHaveBeenCalledOnce();
  // The first call comes from Help. Print adds none, as the print handler of a plain window is
  // empty.
  expect(openNewWindow.mock.calls[0]?.[0]).toContain('UnderConstruction.jsp');
  // With hideOnClose, leaving only hides the window, so it keeps its form and isn't destroyed.
  await userEvent.keyboard('{Escape}');
  expect([window.isVisible(), window.isDestroyed]).toEqual([false, false]);
});

test('a window replaces one that was not asked to be modal', () => {
  const closeHandler = vi.fn();
  const first = new FrameworkWindow({ modal: false, closeHandler });
  first.show();
  // Every window becomes modal during its setup. What the caller asked for is read before that,
  // and it only decides whether the window may be replaced.
  expect(first.element.matches(':modal')).toBe(true);
  const hidden = new FrameworkWindow({ modal: true });
  const message = new Dialog({ message: 'Saved' });
  message.show();
  expect(first.isDestroyed).toBe(false);
  // Building this window is enough to replace the first one, whose close handler runs on the way.
  // The other two are spared because they are modal by request or by being a dialog.
  const next = new FrameworkWindow({});
  expect([closeHandler.mock.contexts, first.isDestroyed]).toEqual([[first], true]);
  expect([hidden.isDestroyed, message.isDestroyed, next.isDestroyed]).toEqual([
    false,
    false,
    false,
  ]);
});

test('a window that opens late leaves the one below it open while that holds entries', () => {
  const remark = new FrameworkWindow({});
  remark.show();
  let isFilled = true;
  // The form reports entries through this function, so clearing the flag later makes the same
  // window replaceable.
  fillForm(remark.body, () => isFilled);
  new FrameworkWindow({ modal: false });
  expect(remark.isDestroyed).toBe(false);
  isFilled = false;
  new FrameworkWindow({ modal: false });
  expect(remark.isDestroyed).toBe(true);
});

test('a window may open the next one when it closes', async () => {
  const next = new FrameworkWindow({ modal: true, buttons: [{ text: 'Save' }] });
  const closeHandler = vi.fn(() => {
    // This window tries to finish the first one, which is already finishing. Without the guard in
    // finish, the close handler would start again and build another window, without end.
    new FrameworkWindow({});
    next.show();
  });
  const first = new FrameworkWindow({ toolButtons: ['close'], closeHandler });
  first.show();
  await userEvent.click(button('Close'));
  expect([closeHandler.mock.calls.length, first.isDestroyed]).toEqual([1, true]);
  // The plain window built in the handler was never shown, and the list doesn't contain it.
  expect(pageWindows.windows).toEqual([next]);
  await expect.element(button('Save')).toHaveFocus();
});

test('a window written for all bindings has its usual buttons, and others may lie upon it', async () => {
  const [handler, shown] = [vi.fn((opened: FrameworkWindow) => opened.setTitle('Sent')), vi.fn()];
  const settings = { title: 'Remark', items: document.createElement('p') };
  const opened = new vq.Window({ ...settings, bbar: [{ text: 'Submit', handler }] });
  opened.show(shown);
  expect(shown.mock.contexts).toEqual([opened]);
  // No Close is among the names: such a window gets a close tool only on request, as it already
  // has Cancel.
  expect(namesIn('')).toEqual(['Cancel', 'Submit']);
  await userEvent.click(button('Submit'));
  expect([handler.mock.contexts, titles()]).toEqual([[opened], ['Sent']]);

  // The arrow has the index 1, which becomes the gap. Only Save stands before it, so the rest goes
  // behind the filler, whatever the preferences say.
  const buttons = [{ text: 'Save', cls: 'portal_pos_btn' }, '->' as const, { text: 'Reset' }];
  const second = new vq.Window({ ...settings, buttons });
  second.show();
  expect([namesIn('.x-toolbar-left'), namesIn('.x-toolbar-right')]).toEqual([
    ['Save'],
    ['Cancel', 'Submit', 'Reset'],
  ]);
  // Code that is done with a form need not know its window.
  closerAround(settings.items)?.();
  // Two windows were open. The closer found through the element has closed one, and Cancel closes
  // the other.
  await userEvent.click(button('Cancel'));
  expect(pageWindows.windows).toEqual([]);
});

test('of windows for all bindings, Escape closes those in which nothing can be entered', async () => {
  for (const [content, isLeft] of [
    ['p', false],
    ['input', true],
  ] as const) {
    const items = document.createElement('div');
    items.append(document.createElement(content));
    // Without the default button the window gets a close tool, which also lets Escape close it. A
    // field inside overrules that.
    new vq.Window({ title: 'Remark', items, hideDefaultButton: true }).show();
    await userEvent.keyboard('{Escape}');
    // The content stands on both sides so that a failure names its case.
    expect([content, pageWindows.windows.length > 0]).toEqual([content, isLeft]);
  }
  // The window with the input is the only one left. Nothing was typed into it, so it closes
  // without a question.
  await userEvent.click(button('Close'));
  expect(pageWindows.windows).toEqual([]);
});
