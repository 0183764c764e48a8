import { expect, onTestFinished, test, vi } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { answerData, requestsSent } from '../../answerData';
import type { RequestRow } from './requestTable';

/**
 * Opens the view of the widget W1, and returns the function that ends it. If the request is contested, all sources
 * add the same fields to it.
 */
export type OpenView = (view: ViewMetadata, isContested: boolean) => () => void;

/**
 * All sources that can add fields to a request: business code, the form around the widget, the launch that opened it,
 * and so on.
 */
const sources = [
  'code',
  'form',
  'launch',
  'dates',
  'tools',
  'filters',
  'currency',
  'address',
] as const;
type Source = (typeof sources)[number];

/** Each source sets these fields. */
const claimedFields = [
  '__LISTVIEW_REQUEST',
  'INPUT_ACTION',
  'INPUT_SUB_PRODUCT',
  'WIDGET_ID',
  'VIEW_ID',
  'LAYOUT_ID',
  'forceCallbacks',
  'sort',
];

const contestOf = (...pair: [Source, Source]) => pair.sort().join('_or_');

/** Returns fields that show afterwards which other sources this one has overridden. */
export const fieldsFrom = (source: Source): RequestParams =>
  Object.fromEntries(
    [...sources.map((other) => contestOf(source, other)), ...claimedFields].map((field) => [
      field,
      source,
    ]),
  );

/** Answers like business code that returns only its own fields. One of them tells what it was given. */
export const answerOfCode = ({ INPUT_ACTION, PRODUCT_NAME }: RequestParams): RequestParams => ({
  ...fieldsFrom('code'),
  heard: `${INPUT_ACTION} ${PRODUCT_NAME}`,
});

type SentFields = Record<string, string | undefined>;

/** Returns the fields of the one request that the opened view sends, without those that all requests have. */
export async function requestOf(open: () => () => void, ...records: object[]): Promise<SentFields> {
  vi.spyOn(workspaceMetadata, 'getCurrentLayoutId').mockReturnValue('L1');
  vi.spyOn(workspaceMetadata, 'getCurrentWorkspaceId').mockReturnValue('WS1');
  await answerData({ records });
  const end = open();
  await expect.poll(requestsSent).toHaveLength(1);
  end();
  const [request = {}] = await requestsSent();
  const { GEO_LOCATION: _, [systemPreferences.getCSRFKeyName()]: _token, ...fields } = request;
  return fields;
}

/** Returns in which order the sources have overridden one another, and what else the table says of a request. */
function outcomeOf(fields: SentFields): Omit<RequestRow, 'types' | 'fields'> {
  const ranked = sources.filter((one) => fields[contestOf(one, one)]);
  ranked.sort((one, other) => (fields[contestOf(one, other)] === one ? 1 : -1));
  const kept = claimedFields.filter((field) => fields[field] !== ranked.at(-1));
  return {
    order: ranked.join(' < '),
    heard: fields.heard,
    kept: Object.fromEntries(kept.map((field) => [field, fields[field]])),
    isReplaced: fields.PAGE_CODE_TYPE === undefined,
  };
}

/** Tests that every view of a binding sends what the table says. */
export function requestSuite(rows: RequestRow[], open: OpenView): void {
  const cases = rows.flatMap(({ types, ...row }) => types.map((type) => ({ type, ...row })));

  test.each(cases)(
    'a $type sends its fields, and those who add to them win in the order of the table',
    async ({ type, fields, ...outcome }) => {
      const view: ViewMetadata = {
        VIEW_ID: 'MINE',
        SYSTEM_VIEW_ID: 'SYSTEM',
        FLD_VIEW_TYPE: type,
        FLD_COLUMN_LIST: [{ FLD_COLUMN_ID: 'NO', FLD_SORT_POSITION: '1', FLD_SORT_ORDER: 'ASC' }],
      };
      expect(await requestOf(() => open({ ...view, PRODUCT_CODE: 'P' }, false))).toEqual(fields);
      VWEH.registerHandler('W1', VWEC.EXTRA_PARAMS_HDLR, answerOfCode);
      onTestFinished(() => VWEH.unregisterHandler('W1', VWEC.EXTRA_PARAMS_HDLR));
      const contested = await requestOf(() => open(view, true));
      expect(outcomeOf(contested)).toEqual({ kept: {}, isReplaced: false, ...outcome });
    },
  );
}
