import '../../../../www/styles/kit.css';
import { commands } from 'vitest/browser';
import { workspaceMetadata } from '../../../metadata/holders/workspaceMetadata';
import type { Column, ViewMetadata } from '../../../workspace/widgets/widgetMetadata';
import { usePrecompiledTemplates, viewSettings } from '../../views/viewFixture';
import { PagingGridView } from './pagingGridView';

export const column = (FLD_COLUMN_ID: string, FLD_DATA_TYPE = 'string', more = {}): Column => ({
  FLD_COLUMN_ID,
  FLD_COLUMN_DISPLAY_NAME_KEY: FLD_COLUMN_ID,
  FLD_DATA_TYPE,
  FLD_SORTABLE_IND: 'Y',
  FLD_FILTER_ENABLE_IND: 'Y',
  ...more,
});

const view = {
  VIEW_ID: 'V1',
  SYSTEM_VIEW_ID: 'V1',
  FLD_VIEW_TYPE: 'PAGING',
  FLD_RECORDS_PER_PAGE: '2',
  FLD_COLUMN_LIST: [column('NO'), column('CITY')],
};

export const parcels = (...numbers: number[]) =>
  numbers.map((number) => ({ NO: `N-${number}`, CITY: number % 2 ? 'Pune' : 'Agra' }));

interface Answer {
  records?: object[];
  total?: number;
  status?: number;
  delay?: number;
}

/** Answers the requests of the list in turn; the last answer stays. */
export async function answerList(...answers: Answer[]): Promise<void> {
  workspaceMetadata.setControllerUrl('/records');
  const replies = answers.map(({ records = [], total = records.length, ...reply }) => {
    const ADDITIONAL_DATA = { TOTAL_NUM_RECORDS: String(total), UNIQUE_COLUMN: 'NO' };
    const value = { ALL_RECORDS: records, ADDITIONAL_DATA };
    return { ...reply, body: JSON.stringify({ response: { value } }) };
  });
  await commands.answerRequests('/records', ...replies);
}

export function openList(more: ViewMetadata = {}, widget: object = {}): PagingGridView {
  usePrecompiledTemplates();
  const settings = viewSettings({ ...view, ...more }, 'L1');
  Object.assign(settings.md.md, widget);
  return new PagingGridView({ ...settings, portlet: { widgetInitialized: true } });
}
