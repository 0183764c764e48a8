/*
 * Draws one narrow page per text direction and saves a screenshot of each to be judged by eye. The
 * page combines a tab strip, a responsive table, an open and a closed section, and slides. The
 * table takes the place of the first tab's panel before it gets its rows, so it is laid out at the
 * width that it has inside the tabs.
 */
import { it } from 'vitest';
import { page } from 'vitest/browser';
import { Lifetime } from '#core/components/lifetime';
import '#core/styles/tokens.css';
import '#kit/styles/styles';
import { createSection } from '#kit/responsive/collapsible';
import { showSlides } from '#kit/responsive/slides';
import { TabStrip } from '#kit/responsive/tabStrip';
import { ResponsiveTable } from './responsiveTable';

it.each(['ltr', 'rtl'])('%s', async (dir) => {
  await page.viewport(360, 780);
  document.documentElement.dir = dir;
  document.body.style.cssText = 'margin:0;font-family:sans-serif;background:#fff';
  const life = new Lifetime();
  document.body.innerHTML = `<div id="h"><div class="respTabListLayer" style="overflow:hidden;width:100%"><ul class="resp-tabs-list"><li>Payments</li><li>Orders</li><li>Incidents</li><li>Deliveries</li></ul></div><div class="resp-tabs-container"><p>first</p><p>second</p><p>third</p><p>4</p></div></div>`;
  new TabStrip(life, document.querySelector('#h') as HTMLElement);
  (document.querySelector('li') as HTMLElement).click();
  const check = () => Object.assign(document.createElement('input'), { type: 'checkbox' });
  const t = new ResponsiveTable(life, {
    columns: [
      { id: 'NO', title: 'Number' },
      { id: 'CITY', title: 'City' },
      { id: 'AMT', title: 'Amount', type: 'amount' },
      { id: 'NOTE', title: 'Note' },
    ],
    lead: check(),
  });
  // The first paragraph of the document is still the first tab's panel here, because the sections
  // and slides, which bring paragraphs of their own, are added later.
  document.querySelector('p')?.replaceWith(t.element);
  t.element.classList.add('resp-tab-content-active');
  t.showRows(
    ['Oslo', 'Reykjavik and its surroundings', 'Bonn'].map((city, index) => ({
      index,
      lead: check(),
      cells: [
        { content: `P-00${index}` },
        { content: city },
        { content: '1,000.00' },
        { content: 'A note of some length that wraps' },
      ],
    })),
  );
  // Details open only for columns that the computed style hides, so the table must already stand
  // in the page, with its styles loaded and the narrow viewport set.
  t.toggle(t.rowAt(1) as HTMLTableRowElement);
  // Sorting after opening puts the moved details in the picture: the row of Reykjavik goes last
  // and takes its details along.
  t.sort({ columnId: 'CITY', direction: 'ASC' });
  const s = createSection({ title: 'Open section' });
  s.append(Object.assign(document.createElement('p'), { textContent: 'Text' }));
  const c = createSection({ title: 'Closed section', isOpen: false });
  const car = document.createElement('div');
  car.innerHTML = '<p>Slide 1</p><p>Slide 2</p><p>Slide 3</p>';
  document.body.append(s, c, car);
  showSlides(car);
  await new Promise((r) => setTimeout(r, 600));
  await page.screenshot({ path: `/tmp/look-${dir}.png` });
});
