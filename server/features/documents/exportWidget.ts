import { type column, viewOf } from '../../builders/widgets';
import { forSignedOn } from '../../core/sessions/signedOn';
import { perUser } from '../../core/state';
import { json } from '../../core/transport/answer';
import { notFound } from '../../core/transport/page';
import { listData } from '../views/lists';
import { type Line, labelOf, shownText } from './lines';

/** Holds what each export of a widget has made, by its path, for the form's export that follows. */
export const widgetExportsOf = perUser(() => new Map<string, Line[]>());

type Column = ReturnType<typeof column>;

/** Makes one line of each record. The first column is its label. */
export const exportWidget = forSignedOn(({ fields }, context) => {
  const widget = context.widgets.get(fields.WIDGET_ID ?? '');
  if (!widget) return notFound();
  const { FLD_COLUMN_LIST, FLD_BUNDLE_KEY } = viewOf(widget) ?? {};
  const columns = ((FLD_COLUMN_LIST || []) as Column[]).filter(
    ({ FLD_VISIBLE_IND }) => FLD_VISIBLE_IND !== 'N',
  );
  const lineOf = ([label = '', ...others]: string[]) => ({ label, value: others.join(', ') });
  const heads = columns.map((one) =>
    labelOf(one.FLD_COLUMN_DISPLAY_NAME_KEY, FLD_BUNDLE_KEY, context),
  );
  const cells = listData(fields, context).response.value.ALL_RECORDS.map((record) =>
    columns.map(({ FLD_COLUMN_ID }) => shownText(record[FLD_COLUMN_ID as keyof object])),
  );
  const made = widgetExportsOf(context);
  const FilePath = `exports/${widget.id}-${made.size + 1}.html`;
  made.set(FilePath, columns.length > 0 ? [heads, ...cells].map(lineOf) : []);
  return json({ FilePath });
});
