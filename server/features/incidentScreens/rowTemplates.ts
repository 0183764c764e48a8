import { plainColumn, plainList } from '../../builders/plainList';
import { templateFile } from '../../builders/screenTemplates';
import type { View, Widget } from '../../builders/widgets';

/** Returns the fields of a view whose rows are drawn by this template. */
export const drawnBy = (template: string): View => ({
  TEMPLATE_ID: template,
  TEMPLATE_CONFIG: templateFile(template),
});

/** Builds a list. Its row template reads cells by index, so the order of the ids must not change. */
export const rowList = (
  id: string,
  columnIds: string,
  { records, ownFilters }: Pick<Widget, 'records' | 'ownFilters'>,
  view: View,
) => ({
  ...plainList(
    id,
    columnIds
      .trim()
      .split(/\s+/)
      .map((columnId) => plainColumn(columnId)),
    records,
    view,
  ),
  ownFilters,
});
