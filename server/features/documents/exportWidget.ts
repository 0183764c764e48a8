import { forOwnPages } from '../../core/sessions/signedOn';
import { perUser } from '../../core/state';
import { json } from '../../core/transport/answer';
import { notFound } from '../../core/transport/page';
import type { Line } from './lines';
import { recordTable } from './recordTable';

/** The lines of each exported widget, by path, for the export of the form that follows. */
export const widgetExportsOf = perUser(() => new Map<string, Line[]>());

/** Makes a line from each record. The first column is the label. */
export const exportWidget = forOwnPages(({ fields }, context) => {
  const table = recordTable(fields, context);
  if (!table) return notFound();
  const { heads, cells } = table;
  const lineOf = ([label = '', ...others]: string[]) => ({ label, value: others.join(', ') });
  const made = widgetExportsOf(context);
  const FilePath = `exports/${fields.WIDGET_ID}-${made.size + 1}.html`;
  made.set(FilePath, heads.length > 0 ? [heads, ...cells].map(lineOf) : []);
  return json({ FilePath });
});
