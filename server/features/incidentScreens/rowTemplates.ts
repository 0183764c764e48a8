import { plainColumn, plainList } from '../../builders/plainList';
import { templateFile } from '../../builders/screenTemplates';
import type { View, Widget } from '../../builders/widgets';

/** Names the template that draws each row of a list. */
export const drawnBy = (template: string): View => ({
  TEMPLATE_ID: template,
  TEMPLATE_CONFIG: templateFile(template),
});

/** A row template reads cells by their index, so the order of the ids is a contract with it. */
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
