/*
 * Drives the scripted dialogs and windows in a real browser and checks what the user sees and can
 * press. The two imports at the end of the list put the constructors on `vq.lib` and `vq.Window`,
 * so they have to run before the lines below read them. Every test works on the one shared
 * document: it opens windows there, finds their parts by class, role or id, and may leave them
 * open. `afterEach` then takes the overlays away, so a test can count on an empty page at its
 * start.
 */
import { afterEach, beforeAll, expect, it, onTestFinished, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { ajax } from '#core/server/ajax';
import { offerBackKey } from '#device/lifeCycle/backKey';
import { fillForm } from '#forms/submission/standingFixture';
import '#kit/leaving/answers';
import { $ } from '#kit/document/jquery';
import { loadCleaner } from '#kit/document/markup/cleaner';
import { closerAround } from '#kit/document/workspaces/windowAround';
import { watchRequests } from '#test/waiting';
import './dialog/dialog';
import './window/window';

const find = (selector: string) => document.querySelector<HTMLElement>(selector);
/**
 * The cast hides null. With no window open this returns null, and many tests compare it with null
 * to see that a window has closed. With several open it gives the first in the document.
 */
const box = () => find('.web-window') as HTMLElement;
const buttons = () => [...document.querySelectorAll<HTMLElement>('.web-window__foot button')];
/**
 * A locator looks for its element at each use, so it can be made here, before any window exists.
 */
const close = page.getByRole('button', { name: 'Close' });
/**
 * The settings are typed as a plain object, so that tests can pass values the real types refuse,
 * such as `modal: 'true'`.
 */
const { wuxdialog: ScriptDialog, window: ScriptWindow } = vq.lib as unknown as Record<
  'wuxdialog' | 'window',
  new (
    settings: object,
  ) => InstanceType<typeof vq.Window>
>;

function open(settings: object) {
  const dialog = new ScriptDialog(settings);
  dialog.show();
  return dialog;
}

// A fixed size leaves room around a window of 400 by 300, which the test that moves one needs.
beforeAll(() => page.viewport(1200, 800));

afterEach(() => {
  $('.web-window-overlay').remove();
  // This runs after the overlays are gone, so a window that leaves the page behind it inert fails
  // its test.
  expect(document.querySelector('[inert], .modal-backdrop')).toBeNull();
});

// Each expected text pairs a button's id with the handler it calls, in the order drawn. For
// `CONFIRMATION` with `YES_NO`, the first button has the id `CONFIRM_YES` and its click records
// "yes", which gives "CONFIRM_YES yes". An empty, absent or unknown style falls back to the
// buttons of the type.
it.each([
  ['CONFIRMATION', '', 'CONFIRM_OK ok, CONFIRM_CANCEL cancel, CONFIRM_YES yes'],
  ['CONFIRMATION', 'YES_NO', 'CONFIRM_YES yes, CONFIRM_NO no'],
  ['USERDEFINED', 'OK', 'CONFIRM_OK ok'],
  ['USERDEFINED', 'YES_NO', 'USERDEF_YES yes, USERDEF_NO no'],
  ['USERDEFINED', 'OK_CANCEL', 'CONFIRM_OK ok, CONFIRM_CANCEL cancel'],
  ['USERDEFINED', 'other', 'CONFIRM_OK ok'],
  ['WARNING', undefined, 'WARNING_OK ok, WARNING_CANCEL cancel'],
  ['WARNING', 'YES_NO', 'WARNING_YES yes, WARNING_NO no'],
  ['ERROR', undefined, 'OK ok'],
  ['MESSAGE', 'OK_CANCEL', 'OK ok, CANCEL cancel'],
])('a dialog of type %s and style %s has %s', (dialogType, dialogStyle, expected) => {
  const pressed: unknown[][] = [];
  // A `function` and not an arrow, because the test also checks which `this` the dialog hands
  // over.
  const press = (name: string) =>
    function (this: unknown, ...given: unknown[]) {
      pressed.push([name, this, ...given]);
    };
  const handlers = {
    okHandler: press('ok'),
    cancelHandler: press('cancel'),
    yesHandler: press('yes'),
    noHandler: press('no'),
  };
  const dialog = open({ dialogType, dialogStyle, ...handlers });
  // One click for each button, in order, so `pressed[index]` belongs to the button at the same
  // index.
  for (const button of buttons()) button.click();
  const drawn = buttons().map(({ id }, index) => `${id} ${pressed[index]?.[0]}`);
  expect(drawn.join(', ')).toBe(expected);
  // Without the name, each record must be the dialog as `this` and the type as the only argument.
  expect(pressed.map(([, ...rest]) => rest)).toEqual(pressed.map(() => [dialog, dialogType]));
  // The handlers close it, and these have not.
  expect(box()).not.toBeNull();
});

it('once the cleaner has loaded, the callback of show fills in a message before the code that follows', async () => {
  // With the cleaner at hand, the message is in place before `show` returns. That is why the next
  // check can read "Night" without waiting.
  await loadCleaner();
  const dialog = new ScriptDialog({ message: 'Your shift: <b></b>' });
  dialog.show(() => find('.web-window b')?.append('Night'));
  expect(find('.web-window b')?.textContent).toBe('Night');
  dialog.close();
});

it('a dialog shows its title as text and cleans its message, and a button without a handler closes it', async () => {
  const message = '<b>7</b> failed<img src=x onerror="window.hit=1">';
  open({ dialogType: 'ERROR', id: 'D', cls: 'mine', title: '<i>Claims</i>', message });
  const dialog = page.getByRole('dialog', { name: '<i>Claims</i>' });
  await expect.element(dialog).toHaveAttribute('id', 'D');
  await expect.element(dialog).toHaveClass('mine');
  // The message may arrive after `show` has returned, hence the poll. The check for `onerror` has
  // to follow it, since an empty window would pass as well.
  await expect.poll(() => find('.web-window b')?.textContent).toBe('7');
  expect(find('[onerror]')).toBeNull();
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  expect(find('#D')).toBeNull();
  expect(window).not.toHaveProperty('hit');
});

it.each([
  [{}, true],
  [{ closeIconRequired: false }, false],
  [{ closeInd: false }, false],
])(
  'with the options %o the user can leave a dialog without an answer: %s',
  async (options, can) => {
    open({ dialogType: 'MESSAGE', ...options });
    expect(close.elements()).toHaveLength(can ? 1 : 0);
    await userEvent.keyboard('{Escape}');
    expect(box() === null).toBe(can);
    // Where Escape has closed the dialog, the back key needs a new one to act on.
    if (can) open({ dialogType: 'MESSAGE', ...options });
    // The key counts as handled in both cases, even when the dialog stays. The array is filled
    // from left to right, so `box()` is read after the key.
    expect([offerBackKey(), box() === null]).toEqual([true, can]);
  },
);

it("a caller's own buttons and settings count", () => {
  const [send, later] = [vi.fn(), vi.fn()];
  open({ bbar: [{ text: 'Send', handler: send }] });
  expect(buttons().map(({ dataset }) => dataset.itemId)).toEqual(['dialogWindowSend']);
  buttons()[0]?.click();
  // Otherwise `buttons()` would also find the button of the first dialog.
  $('.web-window-overlay').remove();
  const given = [{ text: 'Later', id: 'LATER', click: later }];
  open({ dialogType: 'CONFIRMATION', cls: 'mine', override: true, buttons: given, width: 500 });
  expect(buttons().map(({ id }) => id)).toEqual(['LATER']);
  expect([box().offsetWidth, find('.mine.web-dialog') !== null]).toEqual([500, true]);
  buttons()[0]?.click();
  expect([send, later].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});

it('a double tap presses a button once, and closes one dialog', async () => {
  const okHandler = vi.fn();
  // The entity in the first title is shown as "&", although tags in a title stay text.
  for (const title of ['Terms &amp; notes', 'Claims']) open({ title, okHandler });
  await userEvent.dblClick(page.getByRole('button', { name: 'OK' }).last());
  expect(okHandler).toHaveBeenCalledOnce();
  // The first click closes the upper dialog, and the second can land on the one beneath, which
  // must stay open.
  await userEvent.dblClick(close.last());
  expect(page.getByRole('dialog', { name: 'Terms & notes' }).elements()).toHaveLength(1);
  expect(find('.web-window-overlay + .web-window-overlay')).toBeNull();
});

it('a dialog sends a change once, however late the answer comes', async () => {
  const body = '{"STATUS":"SUCCESS"}';
  // The first answer is held until `releaseAnswers`, the second comes at once. So both clicks in
  // the loop fall in the time when the change is still under way.
  await commands.answerRequests('/rate', { body, held: true }, { body });
  const { untilAnswered } = watchRequests();
  const okHandler = vi.fn(() => ajax({ url: '/rate', params: {}, isChange: true }));
  open({ title: 'Rate', okHandler });
  const ok = page.getByRole('button', { name: 'OK' });
  for (let press = 0; press < 2; press++) await userEvent.click(ok);
  expect(okHandler).toHaveBeenCalledOnce();
  await commands.releaseAnswers('/rate');
  await untilAnswered();
  await userEvent.click(ok);
  expect(okHandler).toHaveBeenCalledTimes(2);
  // Waits for the second answer, so that no request outlives the test.
  await untilAnswered();
});

it('a dialog that closes and opens again works as before', () => {
  const okHandler = vi.fn();
  const dialog = open({ title: 'One', okHandler });
  dialog.close();
  // The title is set while the dialog is closed, and must show when it opens again.
  dialog.setTitle('Two');
  dialog.show();
  buttons()[0]?.click();
  expect([find('h2')?.textContent, okHandler.mock.calls.length]).toEqual(['Two', 1]);
});

// The text 'true' gives the same result as no setting, because only the boolean counts. Without a
// width and height the box is 400 by 300.
it.each([
  [{}, [400, 300], 'false', 'none'],
  [{ modal: 'true', resizable: 'true' }, [400, 300], 'false', 'none'],
  [{ modal: true, resizable: true, width: 500, height: 200 }, [500, 200], 'true', 'both'],
])('a floating window with %o opens at once', (settings, size, isModal, resize) => {
  new ScriptWindow({ html: '<b>News</b>', title: 'Paper', ...settings });
  expect([box().offsetWidth, box().offsetHeight]).toEqual(size);
  expect([box().parentElement?.ariaModal, getComputedStyle(box()).resize]).toEqual([
    isModal,
    resize,
  ]);
  expect(box().textContent).toBe('PaperNews');
});

it('only a scrollable window keeps its height, and all of the other can be read', () => {
  const html = '<p style="height: 350px">Long</p>';
  new ScriptWindow({ html, scrollable: true });
  expect(box().offsetHeight).toBe(300);
  // `box()` returns the first match, so the scrollable window must go before the next one is
  // measured.
  $('.web-window-overlay').remove();
  new ScriptWindow({ html });
  expect(box().offsetHeight).toBeGreaterThan(350);
});

it('the user moves a floating window aside, uses the page behind it, and closes it', async () => {
  const used = vi.fn();
  const behind = $('<button style="position: fixed; inset: 0; width: 100%">Behind</button>')
    .on('click', used)
    .prependTo(document.body);
  new ScriptWindow({ html: 'News', title: 'Paper' });
  const from = box().getBoundingClientRect();
  const at = (x: number, y: number) => ({ clientX: x, clientY: y, bubbles: true });
  const [x, y] = [from.left + 20, from.top + 20];
  find('.web-window__title')?.dispatchEvent(new MouseEvent('mousedown', at(x, y)));
  // A move of 5 and -6 stays within the page, so the box follows it exactly. The later move to
  // -5000 is cut to the distance between the box and the page's edge at the start of the drag,
  // which puts the box at 0, 0.
  document.dispatchEvent(new MouseEvent('mousemove', at(x + 5, y - 6)));
  const moved = box().getBoundingClientRect();
  expect([moved.left - from.left, moved.top - from.top]).toEqual([5, -6]);
  document.dispatchEvent(new MouseEvent('mousemove', at(-5000, -5000)));
  document.dispatchEvent(new MouseEvent('mouseup', at(0, 0)));
  expect(box().getBoundingClientRect()).toMatchObject({ left: 0, top: 0 });
  // The box now fills the upper left corner, so a click near the right edge reaches the button
  // behind it.
  await userEvent.click(behind[0] as Element, { position: { x: innerWidth - 5, y: 5 } });
  expect(used).toHaveBeenCalledOnce();
  await userEvent.click(close);
  expect(box()).toBeNull();
  // The button stands outside any overlay, so `afterEach` would leave it on the page.
  behind.remove();
});

it('a window for all bindings waits for its call, has its usual buttons, and keeps what is typed', async () => {
  const items = $('<input aria-label="Remark">');
  const left = vi.fn();
  items.on('destroyed', left);
  const handler = vi.fn();
  const window = new vq.Window({ title: 'Form', items, bbar: [{ text: 'Submit', handler }] });
  expect(box()).toBeNull();
  // `show` calls `resolve` when the window is complete, so the buttons can be read afterwards.
  await new Promise<void>((resolve) => window.show(resolve));
  expect(buttons().map(({ textContent }) => textContent)).toEqual(['Cancel', 'Submit']);
  // Cancel may have to ask, so nothing else leaves the form.
  expect(close.elements()).toHaveLength(0);
  await userEvent.type(page.getByLabelText('Remark'), 'Late{Escape}');
  expect(items.val()).toBe('Late');
  await userEvent.click(page.getByRole('button', { name: 'Submit' }));
  expect(handler.mock.calls).toEqual([[window]]);
  await userEvent.click(page.getByRole('button', { name: 'Cancel' }));
  // Cancel closes without a question here, although text was typed, and the content is destroyed
  // exactly once.
  expect([box(), left.mock.calls.length]).toEqual([null, 1]);
});

// `hideDefaultButton` takes Cancel away and brings the close button in its place. Escape closes
// the window with mere text, but leaves the one with an input.
it('without Cancel a form window has a close button, and the escape key closes it without a form', async () => {
  for (const [items, isLeft] of [
    ['Text', false],
    [$('<input>'), true],
  ] as const) {
    new vq.Window({ items, hideDefaultButton: true }).show();
    await userEvent.keyboard('{Escape}');
    expect(box() !== null).toBe(isLeft);
  }
  await userEvent.click(close);
  expect(box()).toBeNull();
});

it('the close button asks before the user loses what stands in a form, but not a script', async () => {
  const items = $('<input>');
  fillForm(items[0]);
  new vq.Window({ items, hideDefaultButton: true }).show();
  await userEvent.click(close);
  await userEvent.click(find('#WARNING_CANCEL') as Element);
  expect(items[0]?.isConnected).toBe(true);
  // A click made by code closes the form at once, where the user's click above led to a question.
  find('.web-window__close')?.click();
  expect(box()).toBeNull();
});

it('Cancel asks, too, and code closes the window of a form without knowing it', async () => {
  const items = $('<input>');
  fillForm(items[0]);
  new vq.Window({ items }).show();
  await userEvent.click(page.getByRole('button', { name: 'Cancel' }));
  await userEvent.click(find('#WARNING_CANCEL') as Element);
  expect(items[0]?.isConnected).toBe(true);
  // Finds the way to close the window from an element inside it, so the caller needs no reference
  // to the window.
  closerAround(items[0] as Element)?.();
  expect(box()).toBeNull();
});

it('a form goes with the page behind it, and a message stays until it is read', async () => {
  // The address must differ from the current one. Otherwise no `hashchange` comes and the promise
  // never settles.
  const goTo = async (address: string, then = () => {}) => {
    const hasChanged = new Promise((resolve) => {
      addEventListener('hashchange', resolve, { once: true });
    });
    location.hash = address;
    // The event comes later than the assignment, so `then` runs between the two. A form opened
    // there belongs to the new page and must survive the event, while the next change closes it.
    then();
    await hasChanged;
  };
  onTestFinished(() => goTo(''));
  const titles = () =>
    page
      .getByRole('dialog')
      .elements()
      .map((one) => one.querySelector('h2')?.textContent);
  const openForm = () => new vq.Window({ title: 'Form', items: 'Text' }).show();
  open({ dialogType: 'MESSAGE', title: 'Sent' });
  await goTo('WORKSPACE_ID=WS2', openForm);
  expect(titles()).toEqual(['Sent', 'Form']);
  await goTo('WORKSPACE_ID=WS1');
  expect(titles()).toEqual(['Sent']);
});
