import type { ChartKind, SeriesType } from '../chartTypes';
import type { ChartSettings } from './settings';

/** Takes the index of a series among those of the second axis, or -1 for one of the first axis. */
export function seriesTypeOf(kind: ChartKind, settings: ChartSettings, index: number): SeriesType {
  const { primary, secondary } = settings;
  if (index >= 0) return secondary[index]?.type ?? secondary[0]?.type ?? 'line';
  const usual = kind.shape === 'line' || kind.shape === 'area' ? kind.shape : 'column';
  return (kind.category === 'MULTI_SERIES' && primary.type) || usual;
}
