/*
 * Checks which clicks reach the handlers given to `listen`. The tests build small pieces of
 * markup, register handlers for a `Lifetime`, and compare what was recorded after clicks by code,
 * mouse or keyboard. A listener on the body has to end with its test, because the body outlasts
 * the markup that is replaced in it.
 */
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Lifetime } from '#core/components/lifetime';
import { everyTap } from './gestures/repeatedTap';
import { listen } from './listen';
import { cleanMarkup } from './markup/cleanMarkup';
import { controlAt, controlsIn } from './markup/controls';

it('stops listening when the owner ends, and leaves the listeners of other owners', () => {
  const list = document.createElement('ul');
  const row = list.appendChild(document.createElement('li'));
  const [first, second] = [new Lifetime(), new Lifetime()];
  const tapped = vi.fn();
  listen(first, list, 'click', tapped);
  listen(first, list, 'click', 'li', tapped);
  listen(second, list, 'click', 'li', tapped);
  listen(second, list, 'click', 'button', tapped);
  // Three of the four listeners hear this: the one without a selector and the two for `li`. After
  // `first.end()` only the `li` listener of `second` is left, which makes four calls in all.
  row.click();
  expect(tapped).toHaveBeenCalledTimes(3);
  first.end();
  row.click();
  expect(tapped).toHaveBeenCalledTimes(4);
});

it('a text has no controls, but what a script draws into it has', () => {
  const text = '<b class="go">a</b><i id="place"></i>';
  document.body.innerHTML = `<p class="go" id="around">${cleanMarkup(text)}</p><p contenteditable><b class="go">a</b></p>`;
  const place = document.getElementById('place') as HTMLElement;
  place.innerHTML = '<b class="go" id="drawn">a</b>';
  const found: string[] = [];
  const owner = new Lifetime();
  listen(owner, document.body, 'click', '.go', ({ currentTarget }) => found.push(currentTarget.id));
  const tap = (element: HTMLElement) => {
    found.length = 0;
    element.click();
    return [controlAt(element, '.go')?.id, ...found];
  };
  // The first `b` came with the text, so its tap counts for the paragraph around it. The drawn one
  // is a control itself, and the click then bubbles to the paragraph. The last stands in an editor
  // with no `.go` around it.
  expect([...document.querySelectorAll<HTMLElement>('b')].map(tap)).toEqual([
    ['around', 'around'],
    ['drawn', 'drawn', 'around'],
    [undefined],
  ]);
  expect(controlsIn(document, '.go').map(({ id }) => id)).toEqual(['around', 'drawn']);
  owner.end();
});

it('the second tap of a hasty user reaches only fields, scripts, and listeners for each tap', async () => {
  document.body.innerHTML = `<ul><li>
    <button>Pay</button> <b>N-001</b> <label><input type="checkbox"> Mark</label>
    <label>Day <i class="icon">Open</i></label>
  </li></ul>`;
  const [list] = document.body.children;
  const owner = new Lifetime();
  const heard: string[] = [];
  const hear = (name: string) => () => {
    heard.push(name);
  };
  const on = (selector: string, handler: () => void) =>
    listen(owner, list as Element, 'click', selector, handler);
  on('li', everyTap(hear('row')));
  on('button', hear('button'));
  on('.icon', hear('icon'));
  on('input', hear('box'));
  list?.addEventListener('click', hear('script'));

  const heardAt = async (text: string) => {
    heard.length = 0;
    await userEvent.dblClick(page.getByText(text));
    return heard.toSorted();
  };
  // The row hears both taps on plain text, but just one on a button or an icon within it. The
  // plain DOM listener hears both in these three places.
  expect(await heardAt('N-001')).toEqual(['row', 'row', 'script', 'script']);
  expect(await heardAt('Pay')).toEqual(['button', 'row', 'script', 'script']);
  expect(await heardAt('Open')).toEqual(['icon', 'row', 'script', 'script']);
  // A click on the label makes the browser click the checkbox too, and that click also bubbles to
  // the row, so just the entries of the box are counted.
  expect((await heardAt('Mark')).filter((name) => name === 'box')).toHaveLength(2);
  heard.length = 0;
  document.querySelector('button')?.focus();
  await userEvent.keyboard('{Enter}{Enter}');
  expect(heard.toSorted()).toEqual(['button', 'row', 'script', 'script']);
  heard.length = 0;
  // Clicks by code have no count.
  for (const _ of ['first', 'second']) document.querySelector('button')?.click();
  expect(heard.filter((name) => name === 'button')).toHaveLength(2);
  owner.end();
});
