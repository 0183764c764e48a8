/*
 * Draws real containers in a browser and compares where their children end up, since the layouts
 * only write classes and custom properties and the styles do the arranging. One table of cases
 * covers the layouts that place all children; separate tests cover right-to-left text, nesting and
 * cards. Drawing goes into the body, which is emptied after each test.
 */
import { afterEach, expect, it, test } from 'vitest';
import type { Component } from '../base/component';
import { Container, type ContainerSettings } from '../base/container';
import type { CardLayout } from './cardLayout';
import './cardLayout';
import './flowLayouts';

/**
 * A case can replace the type and width given here, but not the place of drawing, which comes
 * last.
 */
const draw = (settings: ContainerSettings) =>
  new Container({ childType: 'component', width: 900, ...settings, renderTo: document.body });

/** Returns the areas of the children: start, top, width and height. */
const areasIn = ({ element, items }: Container) => {
  // Positions are taken relative to the container, so margins of the page don't count.
  const box = element.getBoundingClientRect();
  return items.map((child: Component) => {
    const { left, top, width, height } = child.element.getBoundingClientRect();
    return [left - box.left, top - box.top, width, height].map(Math.round).join(' ');
  });
};

/**
 * Gives each child a height of 10 unless it has its own, so that a second row shows as a top of
 * 10.
 */
const items = (...given: object[]) => given.map((settings) => ({ height: 10, ...settings }));

// A direction left on the body would mirror the layouts of the tests that follow.
afterEach(() => {
  document.body.replaceChildren();
  document.body.removeAttribute('dir');
});

it.each<[string, ContainerSettings, string[]]>([
  ['plain', { items: items({ width: 50 }, {}) }, ['0 0 50 10', '0 10 900 10']],
  ['fit', { height: 40, items: [{}] }, ['0 0 900 40']],
  [
    'anchor',
    { items: items({}, { anchor: '60%' }, { anchor: '-20' }, { width: 80 }) },
    ['0 0 900 10', '0 10 540 10', '0 20 880 10', '0 30 80 10'],
  ],
  [
    'row',
    { items: items({ width: 100 }, { flex: 1 }, { flex: 3 }) },
    ['0 0 100 10', '100 0 200 10', '300 0 600 10'],
  ],
  [
    'row',
    { layoutConfig: { pack: 'end' }, items: items({ width: 100 }, { width: 50 }) },
    ['750 0 100 10', '850 0 50 10'],
  ],
  ['pile', { height: 100, items: [{ height: 20 }, { flex: 1 }] }, ['0 0 900 20', '0 20 900 80']],
  [
    'column',
    { items: items({ width: 100 }, { columnWidth: 0.25 }, { columnWidth: 0.75 }) },
    ['0 0 100 10', '100 0 200 10', '300 0 600 10'],
  ],
  [
    'column',
    { items: items({ columnWidth: 0.25 }, { columnWidth: 0.25 }) },
    ['0 0 225 10', '225 0 225 10'],
  ],
  [
    'column',
    { items: items({ width: 100 }, { columnWidth: 0.5 }, { columnWidth: 0.75 }) },
    ['0 0 100 10', '100 0 400 10', '0 10 600 10'],
  ],
  ['column', { items: items({ width: 500 }, { width: 500 }) }, ['0 0 500 10', '0 10 500 10']],
  [
    'table',
    {
      layoutConfig: { columns: 2 },
      items: items({ width: 50, rowspan: 2 }, { width: 60 }, { width: 70 }, { colspan: 2 }),
    },
    ['0 0 50 10', '50 0 60 10', '50 10 70 10', '0 20 120 10'],
  ],
  ['table', { items: items({ width: 50 }, { width: 60 }) }, ['0 0 50 10', '50 0 60 10']],
])('the layout "%s" gives %j the areas %j', (layout, settings, expected) => {
  expect(areasIn(draw({ layout, ...settings }))).toEqual(expected);
});

test('from right to left, the first column stands at the right edge', () => {
  document.body.dir = 'rtl';
  const shares = items({ width: 100 }, { columnWidth: 0.25 }, { columnWidth: 0.75 });
  // The numbers still count from the left edge: 900 - 100 = 800, then 800 - 200 = 600.
  expect(areasIn(draw({ layout: 'column', items: shares }))).toEqual([
    '800 0 100 10',
    '600 0 200 10',
    '0 0 600 10',
  ]);
});

// The inner children have no flex of their own. If the layout didn't write "none" for them, they
// would inherit the flex of the container around them and not keep 30 and 40 pixels.
test('a nested layout keeps to its own shares', () => {
  const outer = draw({
    layout: 'row',
    items: [
      {
        xtype: 'container',
        childType: 'component',
        layout: 'row',
        flex: 1,
        items: items({ width: 30 }, { width: 40 }),
      },
    ],
  });
  expect(areasIn(outer.items[0] as Container)).toEqual(['0 0 30 10', '30 0 40 10']);
});

test('cards show one at a time, draw late, and hear of it one after the other', () => {
  const heard: string[] = [];
  const note = (name: string) => (card: Component) => void heard.push(`${name} ${card.itemId}`);
  const card = (itemId: string) => ({
    itemId,
    html: itemId,
    listeners: {
      activate: note('activate'),
      deactivate: note('deactivate'),
      render: note('render'),
    },
  });
  const cards = draw({
    layout: 'card',
    layoutConfig: { activeChild: 'B' },
    items: [card('A'), card('B'), card('C')],
  });
  const layout = cards.layout as CardLayout;
  // A card that was never drawn has no element, and a hidden one has a height of 0.
  const shown = () =>
    cards.items.filter(({ element }) => element?.offsetHeight).map(({ itemId }) => itemId);
  expect(shown()).toEqual(['B']);
  layout.showChild('A');
  // Position 0 is A, which shows already, so this call fires no event.
  layout.showChild(0);
  expect(shown()).toEqual(['A']);
  // The active card is gone from the container, so the next pass falls back to the first item, B.
  // B was drawn before and is only activated, and A hears no "deactivate".
  cards.remove('A');
  cards.doLayout();
  expect(shown()).toEqual(['B']);
  expect(heard).toEqual([
    'render B',
    'activate B',
    'deactivate B',
    'render A',
    'activate A',
    'activate B',
  ]);
  // A child that was hidden here is visible in any other container.
  layout.showChild('C');
  const other = draw({ layout: 'fit', items: cards.items[0] });
  expect(other.element.textContent).toBe('B');
  expect(other.items[0]?.element.checkVisibility()).toBe(true);
});
