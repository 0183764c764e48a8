/*
 * Compares each predicted stop with where a real Tab press leads, forwards and then backwards
 * through one page.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { nextTabStop } from './nextTabStop';

test('the next stop is the one to which the browser goes on Tab', async () => {
  // The scrolling paragraph is a stop because nothing in it takes the focus, while the scrolling
  // `div` gives way to its link.
  document.body.innerHTML = `<input aria-label="Payee"><input disabled><button hidden>Find</button>
    <label><input type="radio" name="speed">Tomorrow</label>
    <label><input type="radio" name="speed" checked>At once</label>
    <p style="height: 20px; overflow: auto">A transfer<br>costs<br>5 rupees.</p>
    <div style="height: 50px; overflow: auto"><p style="height: 90px">Terms</p><a href="#">More</a></div>
    <div inert><button>Refuse</button></div><span tabindex="-1">Paid</span><textarea></textarea>`;
  const active = () => document.activeElement as HTMLElement;
  async function follow(shift: boolean, end: string): Promise<string[]> {
    const reached: string[] = [];
    // The length check forces a first step even if the walk starts on an element named like its
    // end.
    while (active().localName !== end || reached.length === 0) {
      const next = nextTabStop(active(), shift);
      await userEvent.tab({ shift });
      expect(next).toBe(active());
      reached.push(active().localName);
    }
    return reached;
  }
  document.querySelector('input')?.focus();
  expect(nextTabStop(active(), true)).toBeUndefined();
  expect(await follow(false, 'textarea')).toEqual(['input', 'p', 'a', 'textarea']);
  expect(nextTabStop(active())).toBeUndefined();
  // The walk back ends at the checked radio button, which is also an `input`, before it reaches
  // the first field.
  expect(await follow(true, 'input')).toEqual(['a', 'p', 'input']);
});
