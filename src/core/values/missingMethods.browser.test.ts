/*
 * Takes built-in methods away, loads the module that fills such gaps, and checks its replacements
 * in a real page.
 */
import { expect, onTestFinished, test } from 'vitest';

/** Takes a method away until the end of the test. */
function without(owner: object, name: string): void {
  // Saved before the deletion, the descriptor later puts the browser's own method back over the
  // replacement.
  const own = Object.getOwnPropertyDescriptor(owner, name) as PropertyDescriptor;
  Reflect.deleteProperty(owner, name);
  onTestFinished(() => void Object.defineProperty(owner, name, own));
}

test('older browsers learn what is in sight, what an address is, and to stop at the first of several signals', async () => {
  without(Element.prototype, 'checkVisibility');
  without(URL, 'canParse');
  without(AbortSignal, 'any');
  // The module adds only what is missing at the time it loads, so this import has to follow the
  // removals.
  await import('./missingMethods');

  document.body.innerHTML =
    '<p></p><p style="visibility: hidden"></p><div hidden><p></p></div><p hidden></p>';
  const inSight = (options?: CheckVisibilityOptions) =>
    [...document.querySelectorAll('p')].map((one) => one.checkVisibility(options));
  // An empty or invisible paragraph still has a box. The last two have none, one of them because
  // of its parent.
  expect(inSight()).toEqual([true, true, false, false]);
  expect(inSight({ visibilityProperty: true })).toEqual([true, false, false, false]);

  const addresses = ['https://example.org', 'https://', 'prices'];
  expect(addresses.map((one) => URL.canParse(one))).toEqual([true, false, false]);

  const [first, second] = [new AbortController(), new AbortController()];
  const joined = AbortSignal.any([first.signal, second.signal]);
  expect(joined.aborted).toBe(false);
  // The first signal to abort gives the reason; the later "late" changes nothing.
  second.abort('left');
  first.abort('late');
  expect([joined.aborted, joined.reason]).toEqual([true, 'left']);
  // This signal has aborted already, so its reason is passed on at once, without an event.
  expect(AbortSignal.any([new AbortController().signal, joined]).reason).toBe('left');
});
