import { column, type WidgetParts, widget } from '../../builders/widgets';

const numbers = Array.from({ length: 120 }, (_, index) => index + 1);

export const parcels = numbers.map((number) => ({
  NO: `N-${String(number).padStart(3, '0')}`,
  CITY: number % 2 === 1 ? 'Pune' : 'Agra',
  AMT: String(number * 10),
  DUE: '05/06/2026',
}));

export const parcelColumns = [
  // Some windows first search the framework's texts, where "NO" is an answer.
  column('NO', 'string', { FLD_COLUMN_DISPLAY_NAME_KEY: 'PARCEL_NO' }),
  column('CITY'),
  column('AMT', 'float'),
  column('DUE', 'date'),
];

/** Builds a list of the parcels, as the gallery and the journeys show it. */
export const parcelList = (id: string, viewType: string, parts: WidgetParts = {}) =>
  widget(id, viewType, {
    additionalData: { UNIQUE_COLUMN: 'NO' },
    ...parts,
    records: parts.records ?? parcels,
    view: {
      PRODUCT_CODE: 'P',
      SUB_PRODUCT_CODE: 'S',
      FUNCTION_CODE: 'F',
      INITIAL_RECORDS_COUNT: '10',
      FLD_RECORDS_PER_PAGE: '45',
      FLD_FILTER_IND: 'Y',
      FLD_TOTAL_RESULT_IND: 'Y',
      TEMPLATE_ID: 'NONE',
      FLD_COLUMN_LIST: parcelColumns,
      ...parts.view,
    },
  });
