/*
 * Opens the explorer layout in a real browser and checks where its regions stand and which heights
 * its children are told. The heights come as a list for each child, so a test sees both the first
 * height and each later one. Opening and closing the lower region drives the later heights. Other
 * tests leave positions empty, make one child throw, or nest a widget in a child.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { Panel } from '../../toolkit/panel/panel';
import { openLayout, PlainWidget } from '../layoutFixture';
import { MultiWidgetExplorer } from './explorer';

/**
 * Covers the edge cases of a position: two children share 1, CENTRE has none, RIGHT has a number
 * instead of a string, and no region takes 5.
 */
const children = [
  { WIDGET_ID: 'LEFT', POSITION: '1' },
  { WIDGET_ID: 'SECOND_LEFT', POSITION: '1' },
  { WIDGET_ID: 'CENTRE' },
  { WIDGET_ID: 'RIGHT', POSITION: 3 },
  { WIDGET_ID: 'FOOT', POSITION: '4' },
  { WIDGET_ID: 'NOWHERE', POSITION: '5' },
];

/**
 * The lower region is the fourth item, after left, centre and right.
 */
const toggle = (layout: MultiWidgetExplorer) => (layout.items[3] as Panel).toggleCollapse();

afterEach(() => {
  document.body.replaceChildren();
  document.documentElement.removeAttribute('dir');
  vi.restoreAllMocks();
});

test('the first child of each position stands there, and one without a position in the centre', () => {
  const { heights, areaOf, appMVRegistry, built } = openLayout(MultiWidgetExplorer, children);
  // The layout is 600 high. The upper children are told 75 percent, which is 450, and the lower
  // one 20 percent, which is 120, although its region takes 150.
  expect(heights()).toEqual({ LEFT: [450], CENTRE: [450], RIGHT: [450], FOOT: [120] });
  expect(areaOf('LEFT')).toEqual([0, 0, 175, 445]);
  // The centre starts after the left side and a bar of 5, and keeps 1000 - 180 - 205 = 615.
  expect(areaOf('CENTRE')).toEqual([180, 0, 615, 445]);
  expect(areaOf('RIGHT')).toEqual([800, 0, 200, 445]);
  expect(areaOf('FOOT')).toEqual([0, 450, 1000, 150]);
  expect(appMVRegistry.getWidget('CENTRE')).toBe(built[1]);
});

test('written from right to left, the first position is at the right edge', () => {
  document.documentElement.dir = 'rtl';
  const { areaOf } = openLayout(MultiWidgetExplorer, children);
  expect(areaOf('LEFT')).toEqual([825, 0, 175, 445]);
  expect(areaOf('RIGHT')).toEqual([0, 0, 200, 445]);
});

test('when the lower region closes and opens, all others grow and shrink alike', () => {
  const { layout, heights, areaOf } = openLayout(MultiWidgetExplorer, children);
  toggle(layout);
  // Closed, the upper children get 445 + 150 - 5 = 590. The lower child is told nothing new.
  expect(heights()).toEqual({
    ...{ LEFT: [450, 590], CENTRE: [450, 590], RIGHT: [450, 590] },
    FOOT: [120],
  });
  expect(areaOf('LEFT')[3]).toBe(areaOf('CENTRE')[3]);
  expect(areaOf('CENTRE')[3]).toBeGreaterThan(560);
  toggle(layout);
  expect(heights()).toMatchObject({ RIGHT: [450, 590, 445], FOOT: [120] });
  expect(areaOf('CENTRE')[3]).toBe(445);
});

test('a position without a child is hidden, and nothing is said of it', () => {
  const error = vi.spyOn(LOGGER, 'error');
  const { layout, heights, areaOf } = openLayout(MultiWidgetExplorer, [
    { WIDGET_ID: 'CENTRE', POSITION: '2' },
    { WIDGET_ID: 'FOOT', POSITION: '4' },
  ]);
  expect(areaOf('CENTRE')).toEqual([0, 0, 1000, 445]);
  toggle(layout);
  // The free sides hold plain containers instead of panels, so the resizing passes over them
  // without an error to log.
  expect(heights()).toEqual({ CENTRE: [450, 590], FOOT: [120] });
  expect(error).not.toHaveBeenCalled();
});

test('a child that cannot take its height leaves the others theirs', () => {
  const error = vi.spyOn(LOGGER, 'error').mockReturnValue();
  const { layout, built, heights } = openLayout(MultiWidgetExplorer, children);
  const fault = new Error('no view');
  vi.spyOn(built[0] as PlainWidget, 'updateHeight').mockImplementation(() => {
    throw fault;
  });
  toggle(layout);
  expect(heights()).toMatchObject({ CENTRE: [450, 590], RIGHT: [450, 590] });
  expect(error.mock.calls).toEqual([['issue in Updating the app height', fault]]);
});

test('a child that holds others hands its new height on to them', () => {
  const { layout } = openLayout(MultiWidgetExplorer, children);
  // The height must reach both the box and the widget in its mwc.
  const inner = new PlainWidget();
  const box = Object.assign(new Panel(), { mwc: inner });
  const east = layout.items[2] as Panel;
  east.removeAll();
  east.add(box);
  toggle(layout);
  expect([box.height, inner.heights]).toEqual([590, [590]]);
});
