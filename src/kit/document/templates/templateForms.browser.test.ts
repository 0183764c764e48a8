/*
 * Draws two records whose radio buttons share one name, and checks that both keep their tick.
 */
import { expect, it } from 'vitest';
import { Lifetime } from '#core/components/lifetime';
import { keepChoicesApart } from './templateForms';

it('each record keeps the radio button that its template has ticked', () => {
  const owner = new Lifetime();
  const row = (index: number) => `<p data-row-index="${index}">
    <input type="radio" name="WAY" value="ROAD"><input type="radio" name="WAY" value="RAIL" checked></p>`;
  document.body.innerHTML = [0, 1].map(row).join('');
  // By now the second RAIL has cleared the first; only the `checked` attribute still tells which
  // button to tick again.
  keepChoicesApart(owner, document.body);
  const ticked = [...document.querySelectorAll<HTMLInputElement>('input:checked')];
  expect(ticked.map(({ value }) => value)).toEqual(['RAIL', 'RAIL']);
  owner.end();
});
