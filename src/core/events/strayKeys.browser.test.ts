/*
 * Types into a field, opens a dialog over it and types on, to see whether keys meant for the text
 * press a button there. The import of `./presses` sets up the listeners that drop a key when
 * `isStray` returns true for it.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import './presses';

/** The user types these keys, and after them a question opens under their hands. */
async function pressAfter(keys: string, next: string, pause = 0): Promise<number> {
  const buttons = '<button>No</button><button>Yes</button>';
  document.body.innerHTML = `<textarea></textarea><input><dialog>${buttons}</dialog>`;
  const answer = vi.fn();
  document.querySelector('dialog')?.addEventListener('click', answer);
  // Enter ends the text only in a one-line input, so keys that end with it go there. In the
  // textarea it would count as typing on.
  document.querySelector<HTMLElement>(keys.endsWith('{Enter}') ? 'input' : 'textarea')?.focus();
  await userEvent.keyboard(keys);
  // This moves the focus to the first button, so a blank or Enter that isn't dropped clicks it and
  // counts as an answer.
  document.querySelector('dialog')?.showModal();
  await new Promise((resolve) => setTimeout(resolve, pause));
  await userEvent.keyboard(next);
  return answer.mock.calls.length;
}

// Typing lasts for less than 1000 ms after a key, so a pause of 1100 lets the blank through. An
// arrow or Tab ends it at once. In `{Tab}lamp `, the "l" on a button starts it again with the page
// as its field, so the blank at the end is dropped.
test.each<[keys: string, next: string, answers: number, pause?: number]>([
  ['green', ' lamp', 0],
  ['green', 'er lamp ', 0],
  ['green', '{Enter}', 0],
  ['green', ' ', 1, 1100],
  ['green', '{ArrowDown} ', 1],
  ['green', '{Tab} ', 1],
  // They have gone on to the next text.
  ['green', '{Tab}lamp ', 0],
  ['green{Tab}', 'lamp ', 0],
  ['green{Enter}', '{Enter}', 1],
  ['{Tab}', ' ', 1],
])('after the text "%s", the keys "%s" give %i answers', async (keys, next, answers, pause) => {
  expect(await pressAfter(keys, next, pause)).toBe(answers);
});

test.each([
  ['the page', '<textarea></textarea>'],
  ['its window', '<dialog class="form" tabindex="-1"><textarea></textarea></dialog>'],
])(
  'typing while a request covers the text, so that keys hit %s, gives no answer',
  async (_, form) => {
    document.body.innerHTML = `${form}<dialog class="question"><button>Yes</button></dialog>`;
    const answer = vi.fn();
    document.querySelector('button')?.addEventListener('click', answer);
    const window = document.querySelector<HTMLDialogElement>('.form');
    window?.showModal();
    const text = document.querySelector('textarea') as HTMLTextAreaElement;
    text.focus();
    await userEvent.keyboard('green');
    // Without the focus, the text no longer gets the next keys. They still renew the time of its
    // last key, so the blank in the question counts as typing in the same field.
    text.inert = true;
    text.blur();
    window?.focus();
    await userEvent.keyboard('er');
    document.querySelector<HTMLDialogElement>('.question')?.showModal();
    await userEvent.keyboard(' lamp ');
    expect(answer).not.toHaveBeenCalled();
  },
);

// The open dialog contains the input as well as the button, so it doesn't count as covering the
// text.
test('beside the text, a button that gets the focus can be pressed at once', async () => {
  document.body.innerHTML = '<dialog open><input><button>Save</button></dialog>';
  const save = vi.fn();
  const button = document.querySelector('button');
  button?.addEventListener('click', save);
  document.querySelector('input')?.focus();
  await userEvent.keyboard('green');
  button?.focus();
  await userEvent.keyboard(' ');
  expect(save).toHaveBeenCalledOnce();
});

// In a choice, only signs count as typing: after `con` the blank is dropped. A blank or Enter ends
// the typing there, so the next key answers.
test.each<[choice: string, keys: string, next: string, answers: number]>([
  ['<select><option>is</option><option>contains</option></select>', 'con', ' ', 0],
  ['<input role="combobox" readonly>', 'con', 'tains {Enter}', 0],
  // Here, the blank only opens the list.
  ['<input role="combobox" readonly>', 'con ', ' ', 1],
  ['<button role="combobox">is</button>', '{Enter}', '{Enter}', 1],
])(
  'after "%s" has heard "%s", the keys "%s" give %i answers',
  async (choice, keys, next, answers) => {
    document.body.innerHTML = `${choice}<dialog><button>Yes</button></dialog>`;
    const answer = vi.fn();
    document.querySelector('dialog button')?.addEventListener('click', answer);
    document.querySelector<HTMLElement>('body > :first-child')?.focus();
    await userEvent.keyboard(keys);
    document.querySelector('dialog')?.showModal();
    await userEvent.keyboard(next);
    expect(answer).toHaveBeenCalledTimes(answers);
  },
);
