import '../../../../www/styles/kit.css';
import { commands } from 'vitest/browser';
import { workspaceMetadata } from '../../../metadata/holders/workspaceMetadata';
import type { Column, ViewMetadata } from '../../../workspace/widgets/widgetMetadata';
import { usePrecompiledTemplates, viewSettings } from '../../views/viewFixture';
import { ListView } from './listView';

export const column = (FLD_COLUMN_ID: string, FLD_DATA_TYPE = 'string', more = {}): Column => ({
  FLD_COLUMN_ID,
  FLD_COLUMN_DISPLAY_NAME_KEY: FLD_COLUMN_ID,
  FLD_DATA_TYPE,
  FLD_SORTABLE_IND: 'Y',
  FLD_FILTER_ENABLE_IND: 'Y',
  FLD_PRIORITY: '1',
  FLD_CHANNEL_ID: 'A',
  ...more,
});

export const records = [
  { NO: 'N-1', CITY: 'Pune', AMT: '10' },
  { NO: 'N-2', CITY: 'Agra', AMT: '200' },
  { NO: 'N-3', CITY: 'Pune', AMT: '30' },
];

const view = {
  VIEW_ID: 'V1',
  SYSTEM_VIEW_ID: 'V1',
  FLD_VIEW_TYPE: 'CLASSIC_GRID',
  FLD_COLUMN_LIST: [column('NO'), column('CITY'), column('AMT', 'float')],
};

/** Answers requests with the given records in turn; the last answer stays. */
export async function answerLists(...lists: object[][]): Promise<void> {
  workspaceMetadata.setControllerUrl('/records');
  const replies = lists.map((ALL_RECORDS) => ({
    body: JSON.stringify({
      response: {
        value: {
          ALL_RECORDS,
          ADDITIONAL_DATA: { TOTAL_NUM_RECORDS: String(ALL_RECORDS.length), UNIQUE_COLUMN: 'NO' },
        },
      },
    }),
  }));
  await commands.answerRequests('/records', ...replies);
}

export function openList(more: ViewMetadata = {}, widget: object = {}): ListView {
  usePrecompiledTemplates();
  const settings = viewSettings({ ...view, ...more }, 'L1');
  Object.assign(settings.md.md, widget);
  return new ListView({ ...settings, portlet: { widgetInitialized: true } });
}
