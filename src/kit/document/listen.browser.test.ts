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

it('a control around a text gets its taps, and so does one that is added to the text later', () => {
  document.body.innerHTML = `<p data-do="own">${cleanMarkup('<b class="bait" data-do="bait">a</b>')}</p>`;
  const text = document.querySelector('.bait') as HTMLElement;
  const tapped: (string | undefined)[] = [];
  const owner = new Lifetime();
  listen(owner, document.body, 'click', '[data-do]', ({ currentTarget, target }) => {
    tapped.push(currentTarget.dataset.do, controlAt(target, '[data-do]')?.dataset.do);
  });
  text.click();
  expect(tapped).toEqual(['own', 'own']);
  text.innerHTML = '<i data-do="later">b</i>';
  (text.firstChild as HTMLElement).click();
  owner.end();
  expect(tapped.slice(2)).toEqual(['later', 'later', 'own', 'later']);
  expect(controlsIn(document, '[data-do]').map(({ dataset }) => dataset.do)).toEqual([
    'own',
    'later',
  ]);
});
