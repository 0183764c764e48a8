/*
 * Runs the page's dialog in a real browser and finds its parts by role and name. The tests share
 * the one `messageBox`, so whatever a test leaves open is hidden after it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { messageBox } from './messageBox';
import { UploadMessageBox } from './uploadMessageBox';

const shown = () => page.getByRole('dialog');
const button = (name: string) => page.getByRole('button', { name, exact: true });

afterEach(() => void messageBox.hide());

test('nobody can leave an upload, and its window is 300 pixels wide whatever it says', async () => {
  const { showConf } = new UploadMessageBox();
  // The second text has 500 characters, so a window that followed its text would grow past 300
  // pixels.
  for (const msg of ['Short', 'Long '.repeat(100)]) {
    messageBox.show({ ...showConf, msg });
    expect(shown().element().getBoundingClientRect().width).toBe(300);
  }
  expect(page.getByRole('progressbar', { name: 'Saving...' }).query()).not.toBeNull();
  expect(button('Close').query()).toBeNull();
  await userEvent.keyboard('{Escape}');
  expect(messageBox.isVisible()).toBe(true);
  messageBox.hide();
  // The second call finds no visible window and returns at once.
  messageBox.hide();
  expect(messageBox.isVisible()).toBe(false);
});

test.each([
  ['Keep', 'yes'],
  ['No', 'no'],
  ['Close', 'no'],
])('a press of %s answers "%s"', async (name, answer) => {
  const [first, fn] = [vi.fn(), vi.fn()];
  // This message is never answered. The next `show` hides it without calling its `fn`, so `first`
  // has no calls.
  messageBox.alert('First', '<b>Saved</b><img src=x onerror="document.title=1">', first);
  expect(shown().element().querySelector('b')).toHaveTextContent('Saved');
  expect(shown().element().querySelector('[onerror]')).toBeNull();
  // Without a cancel button, the close tool counts as 'no'.
  messageBox.show({ title: '', msg: '', buttons: { yes: 'Keep', no: true }, fn });
  await userEvent.click(button(name));
  expect([messageBox.isVisible(), first.mock.calls]).toEqual([false, []]);
  expect(fn).toHaveBeenCalledExactlyOnceWith(answer, '', expect.anything());
});

test('a typed text goes with the answer, and Enter is enough', async () => {
  const fn = vi.fn();
  messageBox.prompt('Name', 'Which name?', fn, undefined, false, 'Asha');
  await userEvent.keyboard('{End} B{Enter}');
  expect(fn).toHaveBeenCalledExactlyOnceWith('ok', 'Asha B', expect.anything());
  // The 90 is a height and asks for the text area, where Enter breaks the line instead of
  // answering.
  messageBox.prompt('Note', 'Which note?', fn, undefined, 90);
  expect(page.getByRole('textbox').element()).toHaveProperty('localName', 'textarea');
  await userEvent.keyboard('a{Enter}b');
  await userEvent.click(button('OK'));
  expect(fn).toHaveBeenLastCalledWith('ok', 'a\nb', expect.anything());
});
