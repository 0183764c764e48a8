/*
 * Checks in a real browser how keys move the focus through a list of five buttons, of which only
 * A, D and E can take it. `drawList` builds the list, focuses A and returns a function that
 * presses keys and tells which entry has the focus then.
 */
import { afterEach, expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { moveFocus } from './moveFocus';

afterEach(() => {
  document.body.replaceChildren();
});

/** Returns a list whose keys move the focus, with one entry hidden and one disabled. */
function drawList(path?: Parameters<typeof moveFocus>[2], direction = 'ltr') {
  document.body.innerHTML = `<div dir="${direction}">
    <button>A</button><button hidden>B</button><button disabled>C</button><button>D</button><button>E</button></div>`;
  const entries = [...document.querySelectorAll('button')];
  const list = document.querySelector('div') as HTMLElement;
  list.addEventListener('keydown', (event) => moveFocus(event, entries, path));
  entries[0]?.focus();
  return async (keys: string) => {
    await userEvent.keyboard(keys);
    return document.activeElement?.textContent;
  };
}

// With wrapping, ArrowUp on A leads from index 0 to (0 - 1 + 3) % 3 = 2, which is E, as B and C
// aren't counted.
it.each([
  ['down', {}, 'ltr', '{ArrowDown}', 'D'],
  ['not past the end', {}, 'ltr', '{End}{ArrowDown}', 'E'],
  ['not by side arrows', {}, 'ltr', '{ArrowRight}', 'A'],
  ['round', { wraps: true }, 'ltr', '{ArrowUp}', 'E'],
  ['back home', {}, 'ltr', '{End}{Home}', 'A'],
  ['along a row', { isRow: true }, 'ltr', '{ArrowRight}{ArrowRight}{ArrowLeft}', 'D'],
  ['along a row from right to left', { isRow: true }, 'rtl', '{ArrowLeft}', 'D'],
])('the focus moves %s', async (_, path, direction, keys, expected) => {
  expect(await drawList(path, direction)(keys)).toBe(expected);
});

it('the entry with the focus is the only tab stop', async () => {
  const press = drawList();
  await press('{ArrowDown}');
  expect(
    [...document.querySelectorAll('[tabindex="0"]')].map((entry) => entry.textContent),
  ).toEqual(['D']);
  // A now has the tab index -1, so going back with Tab must pass it by.
  expect(await press('{Shift>}{Tab}{/Shift}')).not.toBe('A');
});
