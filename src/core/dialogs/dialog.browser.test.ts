/*
 * Drives the plain dialog in a real browser through its three entrances: the error window, the
 * class at `vq.Dialog`, and `showDialog`. The helpers search the document anew at each call, so
 * they follow a dialog as it opens and closes. All tests share one page, and the cleanup removes a
 * dialog that a test leaves behind.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { vq } from '../root';
import { VRB } from '../texts/resourceBundle';
import { showDialog } from './dialog';
import { showErrorWin } from './errorWindow';

const dialog = () => document.querySelector<HTMLDialogElement>('dialog.vq-dialog');
const buttons = () => [...(dialog()?.querySelectorAll('button') ?? [])];
const labels = () => buttons().map((button) => button.textContent);

afterEach(() => dialog()?.remove());

test('the error window shows its message as lines of text, and OK closes it', async () => {
  // The entity is decoded and the break becomes a line end, while the image must neither appear
  // nor run its handler.
  showErrorWin('Order 7 &amp; 8 failed.<br/>Call us.<img src="x" onerror="window.ran = true">');
  expect(dialog()?.querySelector('p')?.textContent).toBe('Order 7 & 8 failed.\nCall us.');
  expect(dialog()?.querySelector('img')).toBeNull();
  expect(labels()).toEqual(['OK']);
  await userEvent.click(buttons()[0] as HTMLElement);
  expect(dialog()).toBeNull();
  expect(window).not.toHaveProperty('ran');
});

test('without a message it shows the system error in the words of the server', () => {
  VRB.addBundle(VRB.getFWBundleKey(), {
    SYSERROR: 'No &lt;answer&gt;, ',
    LBL_ERROR: 'Fault &amp; <b>cause</b>: ',
  });
  showErrorWin();
  // The text content joins title, message and button without gaps. Title and message are trimmed
  // one by one, so the blanks at their ends are gone.
  expect(dialog()?.textContent).toBe('Fault & cause:No <answer>,OK');
});

test('an error that is still on show is not told again', () => {
  const dialogs = () => document.querySelectorAll('dialog.vq-dialog').length;
  showErrorWin('No connection');
  showErrorWin('No connection');
  expect(dialogs()).toBe(1);
  // Once the message is closed, the same text may open again, so the count is back at one and not
  // at two.
  buttons()[0]?.click();
  showErrorWin('No connection');
  expect(dialogs()).toBe(1);
  showErrorWin('Refused');
  expect(dialogs()).toBe(2);
  // The cleanup removes only the first dialog it finds, so this test closes both of its own.
  for (const button of document.querySelectorAll<HTMLElement>('.vq-dialog button')) button.click();
});

test('a question runs the handler of its button, and stays until the handler closes it', async () => {
  const [yesHandler, noHandler] = [vi.fn(), vi.fn()];
  const question = new vq.Dialog({
    title: 'Sign off',
    message: 'Do you want to sign off?',
    dialogType: 'USERDEFINED',
    dialogStyle: 'YES_NO',
    yesHandler,
    noHandler,
  });
  question.show();
  expect(labels()).toEqual(['No', 'Yes']);
  await userEvent.click(buttons()[1] as HTMLElement);
  // The inner empty list is one call without arguments: the handler isn't given the click event.
  expect([yesHandler.mock.calls, noHandler.mock.calls]).toEqual([[[]], []]);
  // Escape is turned into a click on the first button, here No. Its handler closes nothing, so the
  // dialog stays open.
  await userEvent.keyboard('{Escape}');
  expect(noHandler).toHaveBeenCalledOnce();
  expect(dialog()?.open).toBe(true);
  question.close();
  expect(dialog()).toBeNull();
});

test.each([
  ['OK', 'OK', ['confirmed']],
  ['OK_CANCEL', 'OK', ['confirmed']],
  ['OK_CANCEL', 'Cancel', ['refused']],
  ['YES_NO', 'Yes', ['confirmed']],
  ['YES_NO', 'No', ['refused']],
])(
  'a dialog of the style %s has closed when the step of its button %s runs',
  async (dialogStyle, label, steps) => {
    const taken: string[] = [];
    // A step that runs while the dialog is still in the document records 'too early', which makes
    // a wrong order visible in the result.
    const take = (step: string) => () => taken.push(dialog() ? 'too early' : step);
    const config = { dialogType: 'USERDEFINED', dialogStyle, title: 'Order', message: 'Go on?' };
    showDialog(config, take('confirmed'), take('refused'));
    await userEvent.click(buttons().find((button) => button.textContent === label) as HTMLElement);
    expect(taken).toEqual(steps);
  },
);

// With `force`, the click doesn't wait until the button can be hit. Otherwise it couldn't be tried
// during the wait.
test.each<[press: string, run: (answer: HTMLElement) => Promise<void>]>([
  ['click', (answer) => userEvent.click(answer, { force: true })],
  ['blank', () => userEvent.keyboard(' ')],
  ['Enter', () => userEvent.keyboard('{Enter}')],
])('a %s answers a question only after half a second', async (_press, run) => {
  const confirm = vi.fn();
  showDialog(
    { dialogType: 'USERDEFINED', dialogStyle: 'YES_NO', title: 'Order', message: 'Pay?' },
    confirm,
  );
  const answer = buttons()[1] as HTMLElement;
  answer.focus();
  // On a busy machine, the first press could come after the half second.
  const waits = answer.getAnimations();
  // Pausing holds the button in its waiting state however slow the machine is, and finishing ends
  // the wait at once. The same press is thus tried before and after.
  for (const wait of waits) wait.pause();
  await run(answer);
  expect(confirm).not.toHaveBeenCalled();
  for (const wait of waits) wait.finish();
  await run(answer);
  expect(confirm).toHaveBeenCalledOnce();
});
