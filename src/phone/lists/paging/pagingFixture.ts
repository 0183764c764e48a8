/*
 * Opens small paging lists for browser tests, with two columns and two records per page. Fields
 * that a test passes replace the defaults, and parcels makes records that fit the columns.
 */
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { usePrecompiledTemplates, viewSettings } from '../../views/viewFixture';
import { column } from '../classic/listFixture';
import { PagingGridView } from './pagingGridView';

/** A list changes its metadata, so each needs its own. */
const newView = (): ViewMetadata => ({
  VIEW_ID: 'V1',
  SYSTEM_VIEW_ID: 'V1',
  FLD_VIEW_TYPE: 'PAGING',
  FLD_RECORDS_PER_PAGE: '2',
  FLD_COLUMN_LIST: [column('NO'), column('CITY')],
});

/**
 * Odd numbers get Pune and even ones Agra, so parcels(1, 2) gives N-1 in Pune and N-2 in Agra.
 */
export const parcels = (...numbers: number[]) =>
  numbers.map((number) => ({ NO: `N-${number}`, CITY: number % 2 ? 'Pune' : 'Agra' }));

export function openList(more: ViewMetadata = {}, menu: object[] = []): PagingGridView {
  usePrecompiledTemplates();
  const settings = viewSettings({ ...newView(), ...more }, 'L1');
  Object.assign(settings.md.md, { CONTEXT_MENU_LIST: menu });
  return new PagingGridView({ ...settings, portlet: { widgetInitialized: true } });
}
