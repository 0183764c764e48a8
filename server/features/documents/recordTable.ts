import type { column, View } from '../../builders/widgets';
import type { Context } from '../../core/marketplace';
import type { Fields } from '../../core/transport/request';
import { listData } from '../views/lists';
import { viewDefinition } from '../views/savedViews/savedViews';
import { labelOf, shownText, textOf } from './lines';

type Column = ReturnType<typeof column> & { PARENT_ID?: string };

export interface RecordTable {
  /** The title in the user's language. */
  title: string;
  heads: string[];
  cells: string[][];
}

/** Returns the content of a view: its visible columns, and the records that the request selects. */
export function recordTable(fields: Fields, context: Context): RecordTable | undefined {
  const widget = context.widgets.get(fields.WIDGET_ID ?? '');
  if (!widget) return undefined;
  const view: View = viewDefinition(fields, context)?.response.value.VIEW_MD ?? {};
  const { FLD_COLUMN_LIST, FLD_BUNDLE_KEY, VIEW_DISPLAY_NM = widget.id } = view;
  const all = (FLD_COLUMN_LIST || []) as Column[];
  // A header above several columns has no values of its own.
  const shared = new Set(all.map(({ PARENT_ID }) => PARENT_ID));
  const columns = all.filter(
    ({ FLD_COLUMN_ID, FLD_VISIBLE_IND }) => FLD_VISIBLE_IND !== 'N' && !shared.has(FLD_COLUMN_ID),
  );
  const records = listData(fields, context).response.value.ALL_RECORDS;
  return {
    title: textOf(VIEW_DISPLAY_NM, FLD_BUNDLE_KEY, context),
    heads: columns.map((one) => labelOf(one.FLD_COLUMN_DISPLAY_NAME_KEY, FLD_BUNDLE_KEY, context)),
    cells: records.map((record) =>
      columns.map(({ FLD_COLUMN_ID }) => shownText(record[FLD_COLUMN_ID as keyof object])),
    ),
  };
}
