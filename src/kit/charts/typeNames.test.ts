/*
 * Checks how older type names are translated and which types a view then offers for switching.
 */
import { expect, it } from 'vitest';
import { switchList, translateType } from './typeNames';

it('translates the older names of types in one step', () => {
  // The last name is a property that plain objects inherit; the lookup in a Map does not find it.
  const names = ['BAR', 'HSBAR', 'AGAUGE', 'PYRAMID3D', 'MSLINE', 'constructor'];
  expect(names.map(translateType)).toEqual([
    'COLUMN2D',
    'STACKEDBAR2D',
    'ANGULARGAUGE',
    'PYRAMID',
    'MSLINE',
    'constructor',
  ]);
});

// The translated list is reversed before the view's own type is added, and duplicates keep their
// first place.
it.each([
  ['HBAR', 'PIE,BAR', ['COLUMN2D', 'PIE2D', 'BAR2D']],
  ['BAR', 'BAR', ['COLUMN2D']],
  ['PIE', 'FUNNEL2D, FUNNEL3D,', ['FUNNEL', 'PIE2D']],
])('a view of type %s that names "%s" offers %j', (FLD_CHART_TYPE, FLD_SWITCHING_CHARTS, list) => {
  expect(switchList({ FLD_CHART_TYPE, FLD_SWITCHING_CHARTS })).toEqual(list);
});

it('a view that names no types offers the usual twelve', () => {
  expect(switchList({ FLD_CHART_TYPE: 'DUAL', FLD_SWITCHING_CHARTS: '' })).toHaveLength(12);
});
