/*
 * Draws each chart type with short, long and many names and measures the result in the page. A
 * drawing passes if no text leaves the element, no two level texts overlap, enough marks are there
 * and the console stays quiet. Names that are also members of objects, and legends with several
 * pages, have tests of their own.
 */
import { describe, expect, it, onTestFinished, vi } from 'vitest';
import { chartTypes } from '../chartTypes';
import { cities, xColumn, yColumn } from '../fixtures';
import { show, textsIn } from './fixtures';

const longNames = [
  'Ministry of Road Transport and Highways',
  'Thiruvananthapuram',
  'Office furniture and fittings',
  'Desktop computers',
  'Andaman and Nicobar Islands',
  'Goa',
];

/**
 * Spreads the amounts without chance, so each run draws the same: the factors for the first three
 * records are 1, 5 and 9, which gives 213456, 1067280 and 1921104. QTY starts at zero.
 */
const recordsOf = (names: string[]) =>
  names.map((CITY, index) => ({
    CITY,
    AMT: (((index * 37) % 11) + 1) * 213456,
    QTY: index * 98765,
  }));

const cases = [
  ['three records', cities, 328],
  ['long names', recordsOf(longNames), 328],
  ['long names', recordsOf(longNames), 1160],
  ['many records', recordsOf(Array.from({ length: 40 }, (_, index) => `No. ${index}`)), 328],
] as const;

/**
 * The prefix and the reference line add texts that could run into others.
 */
const additionalData = {
  chartProperties: { formatNumberScale: 1, numberPrefix: '₹' },
  CHART_ADDITIONAL_PROPERTIES: [
    { VIEW_ID: 'VC1', CUSTOM_LABEL_POSITION: 6, REFLINE_VALUE: 'Target' },
  ],
};

/** The box of a text is higher than its letters. */
const slack = 3;

/**
 * Boxes must share more than 1 px across and more than 3 px down. Two lines of text whose boxes
 * share exactly 3 px down still pass.
 */
const overlap = (one: DOMRect, other: DOMRect) =>
  Math.min(one.right, other.right) - Math.max(one.left, other.left) > 1 &&
  Math.min(one.bottom, other.bottom) - Math.max(one.top, other.top) > slack;

/** Names the texts that reach out of the element, and the horizontal ones that overlap. */
function faultsIn(el: HTMLElement): string[] {
  const frame = el.getBoundingClientRect();
  // A legend with pages clips the entries that it does not show.
  const texts = [...el.querySelectorAll('text')]
    .filter((text) => text.textContent && !text.closest('[clip-path]'))
    .map((text) => ({
      name: text.textContent,
      box: text.getBoundingClientRect(),
      isLevel: text.getCTM()?.b === 0,
    }));
  const outside = texts.filter(
    ({ box }) =>
      box.left < frame.left ||
      box.right > frame.right ||
      box.top < frame.top ||
      box.bottom > frame.bottom,
  );
  // The box around a turned text is larger than the text, so neighbours would seem to overlap.
  // Only texts without rotation are compared.
  const level = texts.filter(({ isLevel }) => isLevel);
  // Comparing each text with the earlier ones alone reports a pair once.
  const covered = level.flatMap((one, index) =>
    level
      .slice(0, index)
      .filter((other) => overlap(one.box, other.box))
      .map((other) => `${one.name} lies on ${other.name}`),
  );
  return [...outside.map(({ name }) => `${name} is cut off`), ...covered];
}

describe.each(chartTypes)('%s', (type) => {
  it.each(cases)('draws %s readably, case %#', (_name, records, width) => {
    // The spies start before the drawing, or its messages would be missed.
    const complaints = [vi.spyOn(console, 'error'), vi.spyOn(console, 'warn')];
    onTestFinished(() => void vi.restoreAllMocks());
    const { el } = show({ type, records: [...records], additionalData }, width);

    const { width: drawnWidth, height } = (
      el.querySelector('svg') as SVGElement
    ).getBoundingClientRect();
    expect([drawnWidth, height, el.scrollWidth]).toEqual([width, 300, width]);
    // Gauges have a fill of their own.
    const marks = el.querySelectorAll('path:is([fill="#14508c"], [fill="#0075c2"])');
    // Types with several series or slices must show at least two marks, the others at least one.
    expect(marks.length).toBeGreaterThan(type.match(/^(MS|STACKED|PIE|DOUGH)|COMBI/) ? 1 : 0);
    expect(textsIn(el).length).toBeGreaterThan(2);
    expect(faultsIn(el)).toEqual([]);
    expect(complaints.flatMap(({ mock }) => mock.calls)).toEqual([]);
  });

  it('shows the names of members as texts, and changes no object of the page', () => {
    // Used as a key on a plain object, '__proto__' reaches the shared prototype and 'constructor'
    // reaches `Object`. The names are noted first, so that anything written there shows up below.
    const members = Object.getOwnPropertyNames(Object.prototype);
    const columns = [xColumn('CITY'), yColumn('AMT', { FLD_COLUMN_DISPLAY_NAME_KEY: 'valueOf' })];
    const REFLINE_VALUE = '__proto__ constructor';
    const line = { VIEW_ID: 'VC1', CUSTOM_LABEL_POSITION: 6, REFLINE_VALUE };
    const { el } = show(
      {
        type,
        columns,
        records: recordsOf(['__proto__', 'constructor', 'toString']),
        additionalData: { CHART_ADDITIONAL_PROPERTIES: [line] },
      },
      800,
    );
    expect(Object.getOwnPropertyNames(Object.prototype)).toEqual(members);
    expect(Object.keys(Object)).toEqual([]);
    // Zero-width characters in the drawn text would hide the match, so they are taken out first.
    expect(textsIn(el).join().replaceAll('\u200c', '')).toContain('__proto__');
  });
});

it.each([
  [296, 'City'],
  [328, 'The district of'],
  [500, 'A rather long name of a city'],
])('a paged legend at %i px cuts off no entry like "%s"', (width, name) => {
  // Sixty entries do not fit at once, so the legend is split into pages.
  const records = Array.from({ length: 60 }, (_, index) => ({ CITY: `${name} ${index}`, AMT: 1 }));
  const { el } = show({ type: 'PIE2D', records }, width);
  const page = el.querySelector('g[clip-path]') as SVGGElement;
  const clip = el.querySelector('clipPath path') as SVGPathElement;
  const { x, width: pageWidth } = clip.getBBox();
  const shift = clip.transform.baseVal.consolidate()?.matrix.e ?? 0;
  // The right edge of the visible page in window coordinates: the element's left edge, plus the
  // clip's shift, its own x and its width.
  const end = el.getBoundingClientRect().left + shift + x + pageWidth;
  const parts = [...page.querySelectorAll('text, path[fill^="#"]')].map((part) => ({
    isText: part.matches('text'),
    box: part.getBoundingClientRect(),
  }));
  // Whatever begins before that edge is at least partly visible. The last such part must be a
  // name, not a lone symbol, and must end before the edge.
  const inSight = parts.filter(({ box }) => box.left < end);
  expect(inSight.at(-1)?.isText).toBe(true);
  expect(inSight.at(-1)?.box.right).toBeLessThanOrEqual(end);
});
