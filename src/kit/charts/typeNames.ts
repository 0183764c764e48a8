import { isEmpty } from '#core/values/kinds';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';

/** Metadata may name a type in these older ways. */
const rendererTypes = new Map(
  Object.entries({
    AGAUGE: 'ANGULARGAUGE',
    LGAUGE: 'HLINEARGAUGE',
    BAR: 'COLUMN2D',
    HBAR: 'BAR2D',
    PIE: 'PIE2D',
    DONUT: 'DOUGHNUT2D',
    SBAR: 'STACKEDCOLUMN2D',
    HSBAR: 'STACKEDBAR2D',
    DUAL: 'MSCOMBIDY2D',
    // These two look exchanged, but stored metadata relies on them.
    MSBAR: 'MSBAR2D',
    MSHBAR: 'MSCOLUMN2D',
    PYRAMID2D: 'PYRAMID',
    PYRAMID3D: 'PYRAMID',
    FUNNEL2D: 'FUNNEL',
    FUNNEL3D: 'FUNNEL',
  }),
);

const defaultSwitchList = [
  'BAR2D',
  'BAR3D',
  'COLUMN2D',
  'COLUMN3D',
  'PIE2D',
  'PIE3D',
  'DOUGHNUT2D',
  'DOUGHNUT3D',
  'PYRAMID',
  'LINE',
  'AREA2D',
  'FUNNEL',
];

export const translateType = (type: string): string => rendererTypes.get(type) ?? type;

/** Returns the translations with the last type first. */
export const translateTypes = (types: string[]): string[] => types.map(translateType).reverse();

export const configuredType = (view: ViewMetadata): string =>
  translateType(view.FLD_CHART_TYPE ?? '');

/**
 * Returns the types that the user can switch to. A view's own list always includes the type of the
 * view, so that the user can switch back.
 */
export function switchList(view: ViewMetadata): string[] {
  if (isEmpty(view.FLD_SWITCHING_CHARTS)) return [...defaultSwitchList];
  const names = String(view.FLD_SWITCHING_CHARTS).match(/[^\s,]+/g) ?? [];
  return [...new Set([...translateTypes(names), configuredType(view)])];
}
