/*
 * Checks the border layout by the places that its regions really take in the browser. `drawBorder`
 * renders a panel of 900 by 500 pixels, and its `area` gives a region's left, top, width and
 * height within that panel as one text.
 */
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Panel } from '../panel/panel';
import '../styles/sizes.css';
import { dragBy } from '../splitting/dragFixture';
import './borderLayout';

afterEach(() => {
  document.body.replaceChildren();
});

function drawBorder(...items: object[]) {
  const panel = new Panel({
    layout: 'border',
    width: 900,
    height: 500,
    items,
    renderTo: document.body,
  });
  const area = (region: string) => {
    const { element } = panel.find('region', region)[0] ?? {};
    const { left, top, width, height } = element?.getBoundingClientRect() ?? new DOMRect();
    const box = panel.element.getBoundingClientRect();
    return [left - box.left, top - box.top, width, height].join(' ');
  };
  return { panel, area };
}

test('regions stand around the centre, which takes the rest', async () => {
  const { panel, area } = drawBorder(
    { region: 'west', width: 200, minWidth: 150, split: true },
    { region: 'center' },
    { region: 'south', height: 100 },
    { region: 'north', height: 50 },
    { region: 'east', width: 100 },
  );
  // The centre starts at 205, after 200 for the west and 5 for its split bar. Its width is 900 -
  // 205 - 100 = 595, its height 500 - 50 - 100 = 350.
  expect(['north', 'west', 'center', 'east', 'south'].map(area)).toEqual([
    '0 0 900 50',
    '0 50 200 350',
    '205 50 595 350',
    '800 50 100 350',
    '0 400 900 100',
  ]);
  const bar = page.getByRole('separator');
  (bar.element() as HTMLElement).focus();
  await userEvent.keyboard('{ArrowRight}');
  expect([area('west'), area('center')]).toEqual(['0 50 210 350', '215 50 585 350']);
  // From 210 this would lead to 110, but `minWidth` stops it at 150.
  dragBy(bar.element(), -100, 0);
  expect(area('west')).toBe('0 50 150 350');
  panel.items[0]?.hide();
  expect(area('center')).toBe('0 50 800 350');
  panel.remove(0);
  // The layout ends the side of a removed child when it arranges the items again, and the split
  // bar goes with it.
  panel.doLayout();
  expect(bar.query()).toBeNull();
});

test('a collapsed region leaves a thin bar, and only the lower one shows its title', async () => {
  const { area } = drawBorder(
    { region: 'center' },
    { region: 'west', title: 'Sellers', width: 200, collapsible: true, split: true },
    { region: 'south', title: 'Details', height: 100, collapsible: true, collapsed: true },
  );
  const titles = () =>
    [...document.querySelectorAll('.vq-thin-bar')]
      .filter((bar) => bar.checkVisibility())
      .map((bar) => bar.textContent);
  expect(titles()).toEqual(['Details']);
  await userEvent.click(page.getByRole('button', { name: 'Collapse' }));
  expect(titles()).toEqual(['Details', '']);
  // A thin bar takes 26 pixels, and the unseen split bar keeps its 5, so the centre starts at 31.
  expect(area('center')).toBe('31 0 869 474');
  await expect.element(page.getByRole('separator')).not.toBeInTheDocument();
  // Enter reaches the thin bar's button only because collapsing has moved the focus there.
  await userEvent.keyboard('{Enter}');
  expect([area('west'), titles()]).toEqual(['0 0 200 474', ['Details']]);
  expect(document.activeElement?.ariaLabel).toBe('Collapse');
});
