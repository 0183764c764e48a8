import { expect, it, vi } from 'vitest';
import { Lifetime } from '#core/components/lifetime';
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
  expect([...document.querySelectorAll<HTMLElement>('b')].map(tap)).toEqual([
    ['around', 'around'],
    ['drawn', 'drawn', 'around'],
    [undefined],
  ]);
  expect(controlsIn(document, '.go').map(({ id }) => id)).toEqual(['around', 'drawn']);
  owner.end();
});
