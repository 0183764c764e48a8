/*
 * Takes one strip of five tabs through several widths, then removes a tab. Each step starts from
 * what the last one left, so their order matters. Later widths reach the strip through its
 * `ResizeObserver`, while a repeated `gatherTabs` acts at once.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import './dropDowns';
import { gatherTabs } from './overflowTabs';

it('tabs that do not fit stand in a drop-down at the end, and come back in order', async () => {
  const names = ['Orders', 'Claims', 'Reports', 'Payments', 'Contracts'];
  const tabs = names.map((name) => `<li><a href="#" style="width: 100px">${name}</a></li>`);
  document.body.innerHTML = `<ul class="nav-tabs" style="width: 350px">${tabs.join('')}</ul>`;
  const strip = document.querySelector('ul') as HTMLElement;
  const beside = () =>
    [...strip.children].filter((tab) => !tab.matches('.dropdown')).map((tab) => tab.textContent);
  const gathered = () =>
    [...strip.querySelectorAll('.dropdown-menu > li')].map((tab) => tab.textContent);

  // This tab ends up in the menu, so the drop-down has to show as active in its place.
  strip.children[4]?.classList.add('active');
  gatherTabs(strip);
  // The first call only starts the observer, which moves the tabs later, hence the polling.
  await expect.poll(beside).toEqual(['Orders', 'Claims', 'Reports'].slice(0, 3));
  expect(gathered()).toEqual(['Payments', 'Contracts']);
  expect(strip.querySelector('.dropdown.active')).not.toBeNull();
  await userEvent.click(page.getByLabelText('More'));
  expect(page.getByText('Contracts').element().getClientRects().length).toBe(1);

  // Five tabs of 100 pixels fill this width exactly, which still counts as fitting.
  strip.style.width = '500px';
  await expect.poll(beside).toEqual(names);
  expect(strip.querySelector('.dropdown')?.getClientRects().length).toBe(0);
  strip.style.width = '260px';
  await expect.poll(gathered).toEqual(names.slice(2));

  strip.querySelector('li')?.remove();
  gatherTabs(strip);
  expect([beside(), gathered()]).toEqual([
    ['Claims', 'Reports'],
    ['Payments', 'Contracts'],
  ]);
});
