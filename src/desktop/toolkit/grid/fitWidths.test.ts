/*
 * Runs fitWidths over a table of column settings and compares the widths it returns for a box of
 * 800 pixels.
 */
import { expect, it } from 'vitest';
import { Column } from './column';
import { type Fitting, fitWidths } from './fitWidths';

const make = (settings: object[]) =>
  settings.map((given, index) => new Column({ id: `C${index}`, width: 98, ...given }));

// Three free columns of 98 + 2 pixels make up the natural 300. In the first case each gets 800 / 3
// - 2 = 264.67, which is floored to 264, while the fill column C2 gets 263.67.
it.each<[string, object[], Partial<Fitting>, Record<string, number>]>([
  [
    'evenly, and the last one takes what rounding leaves',
    [{}, {}, {}],
    {},
    { C0: 264, C1: 264, C2: 263.67 },
  ],
  ['without the fixed ones', [{ fixed: true }, {}, {}], {}, { C1: 348, C2: 347 }],
  ['without the hidden ones', [{ hidden: true, fixed: true }, {}, {}], {}, { C1: 398, C2: 397 }],
  ['with shares', [{ colWidth: '25' }, {}, {}], { hasShares: true }, { C0: 198, C1: 298, C2: 297 }],
  ['without the shares', [{ colWidth: 25 }, {}], {}, { C0: 398, C1: 398 }],
  ['with spare room', [{}, {}, {}], { spare: 200 }, { C0: 198, C1: 198, C2: 197 }],
  ['over more than the box', [{}, {}, {}], { natural: 900 }, { C0: 298, C1: 298, C2: 298 }],
  ['with none to share it', [{ fixed: true }], {}, {}],
  ['with no room left', [{ fixed: true, width: 798 }, {}], {}, {}],
])('shares out the width %s', (_, settings, fitting, expected) => {
  const given = { natural: 300, available: 800, fillColumn: 'C2', ...fitting };
  const widths = [...fitWidths(make(settings), given)];
  // The fill column keeps its fraction, so two decimals are compared. A column that gets no new
  // width is absent from the map, hence the empty results.
  const rounded = widths.map(([{ id }, width]) => [id, Math.round(width * 100) / 100]);
  expect(Object.fromEntries(rounded)).toEqual(expected);
});
