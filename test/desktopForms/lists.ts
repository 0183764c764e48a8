import '#modules/MV_ext_CLASSIC_GRID';
import { page } from 'vitest/browser';

/** Returns the fields by which the requests of a widget differ from others for records. */
export const requestOf = (WIDGET_ID: string) => ({
  PAGE_CODE_TYPE: 'VDF_CODE',
  INPUT_ACTION: 'INIT_DATA_ACTION',
  WIDGET_ID,
});

/** Locates a cell of a list by its text. */
export const cell = (text: string) => page.getByRole('gridcell', { name: text, exact: true });
