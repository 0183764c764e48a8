import { type Answer, answerData } from '#test/answerData';
import type { Column, DataType, ViewMetadata } from '#workspace/widgets/viewRecords';
import { usePrecompiledTemplates, viewSettings } from '../../views/viewFixture';
import { ListView } from './listView';

export const column = (
  FLD_COLUMN_ID: string,
  FLD_DATA_TYPE: DataType = 'string',
  more = {},
): Column => ({
  FLD_COLUMN_ID,
  FLD_COLUMN_DISPLAY_NAME_KEY: FLD_COLUMN_ID,
  FLD_DATA_TYPE,
  FLD_SORTABLE_IND: 'Y',
  FLD_FILTER_ENABLE_IND: 'Y',
  FLD_PRIORITY: '1',
  FLD_CHANNEL_ID: 'A',
  ...more,
});

export const parcels = [
  { NO: 'N-1', CITY: 'Pune', SIZE: '10' },
  { NO: 'N-2', CITY: 'Agra', SIZE: '2' },
  { NO: 'N-3', CITY: 'Pune', SIZE: '10' },
];

/** Answers requests for a list in turn. The last answer is repeated. */
export const answerLists = (...answers: Partial<Answer>[]): Promise<void> =>
  answerData(
    ...answers.map(({ records = parcels, total = records.length, ...more }) => ({
      ...more,
      records,
      total,
      additionalData: { TOTAL_NUM_RECORDS: String(total), UNIQUE_COLUMN: 'NO' },
    })),
  );

export function openList(more: ViewMetadata = {}, menu: object[] = []): ListView {
  usePrecompiledTemplates();
  const view: ViewMetadata = {
    VIEW_ID: 'V1',
    SYSTEM_VIEW_ID: 'V1',
    FLD_VIEW_TYPE: 'CLASSIC_GRID',
    FLD_COLUMN_LIST: [column('NO'), column('CITY'), column('SIZE', 'int')],
    ...more,
  };
  const settings = viewSettings(view, 'L1');
  // At this width the usual columns and their check boxes fit as a table, in any font. Long values
  // still need cards.
  settings.elem.style.minWidth = '450px';
  Object.assign(settings.md.md, { CONTEXT_MENU_LIST: menu });
  return new ListView({ ...settings, portlet: { widgetInitialized: true } });
}
