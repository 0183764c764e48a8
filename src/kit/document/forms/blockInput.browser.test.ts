/*
 * Checks which edits `blockInput` undoes, with keys and pastes that come through the browser.
 */
import { expect, onTestFinished, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import './blockInput';
import { $ } from '../jquery';

function guarded(value: string, regex: RegExp | string) {
  const area = document.createElement('textarea');
  area.value = value;
  document.body.append(area);
  onTestFinished(() => area.remove());
  const set = $(area as HTMLElement);
  expect(set.blockInput({ regex })).toBe(set);
  return area;
}

/** Replaces the whole text, as a paste does. */
const paste = (area: HTMLTextAreaElement, text: string) => userEvent.fill(area, text);

test('characters that do not fit are refused where they are typed', async () => {
  const area = guarded('12', /\d/g);
  await userEvent.click(area);
  // Each refused letter has to put the caret back: from "12", the 3 and the 4 land in front and
  // the 5 at the end.
  await userEvent.keyboard('{Home}a3b4{End}c5');
  expect(area.value).toBe('34125');
  await userEvent.keyboard('{Backspace}{Backspace}');
  expect(area.value).toBe('341');
});

test('a paste with a wrong character leaves the text as it was, and a removal always counts', async () => {
  const area = guarded('old 7', '[0-9]');
  // Only the inserted "8" is judged, so the letters that were there before do no harm.
  await paste(area, 'old 78');
  expect(area.value).toBe('old 78');
  // "99" is more than one character, so the whole text is judged and fails because of "old".
  for (const refused of ['old 7899', '45x']) {
    await paste(area, refused);
    expect(area.value).toBe('old 78');
  }
  await paste(area, 'old');
  expect(area.value).toBe('old');
  await paste(area, '45');
  expect(area.value).toBe('45');
});
