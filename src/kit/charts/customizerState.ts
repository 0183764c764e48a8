import { vq } from '#core/root';

/** Says how the user has sorted and filtered one column. */
export interface ColumnSettings {
  ID: string;
  SO: 'ASC' | 'DESC';
  /** The filter's operator. A column without a filter has none. */
  FO?: string;
  /** The operator "BTW" takes a range. */
  FV?: string | { From: string; To: string };
}

/** Holds the settings of each customized column, beside the flag. */
export interface CustomizerState {
  isStateSaved: boolean;
  [key: string]: ColumnSettings | boolean;
}

declare global {
  interface VqEnv {
    /** Comes with the customizer's module. A destroyed panel leaves the empty text. */
    customizer?: { state: Record<string, CustomizerState | ''> };
  }
}

export const stateKeyOf = (baseId: string): string => `${baseId}_customizer`;

function filtersOf({ ID, FO, FV = '' }: ColumnSettings) {
  const filter = (_constraint: string, _value_txt: string) => ({
    _constraint,
    _field: ID,
    _value_txt,
  });
  if (!FO) return [];
  if (typeof FV === 'string') return [filter(FO, FV)];
  // A range with one end left empty is open on that side.
  return [filter('>', FV.From), filter('<', FV.To)].filter(({ _value_txt }) => _value_txt !== '');
}

/** Returns the settings in the form that a saved view and the customizer's request need. */
export const sortAndFilterLists = (columns: ColumnSettings[]) => ({
  _sortInfo: columns.map(({ ID, SO }, index) => ({
    field: ID,
    direction: SO,
    position: index + 1,
  })),
  _colFilters: columns.flatMap(filtersOf),
});

/** Returns the lists that the user has last applied to a chart view. */
export function customizedLists(baseId: string) {
  const state: Partial<CustomizerState> = vq.env.customizer?.state[stateKeyOf(baseId)] || {};
  return sortAndFilterLists(Object.values(state).filter((entry) => typeof entry === 'object'));
}
