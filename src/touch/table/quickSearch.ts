import type { Owner } from '#core/components/lifetime';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import { listen } from '#kit/document/listen';
import type { ResponsiveTable } from './responsiveTable';
import './quickSearch.css';

const allColumns = 'all';

/** Adds a line above a table with which the user searches the rows on show, in all columns or in one. */
export function addQuickSearch(
  owner: Owner,
  table: ResponsiveTable,
  /** The prefix of the view's ids. */
  parentId: string,
): HTMLElement {
  const label = frameworkText('LBL_SEARCH', 'Search');
  const choice = element('select', { id: `COLUMNS_${parentId}`, 'aria-label': label });
  choice.add(new Option(frameworkText('LBL_ALL_COLUMNS', '-- ALL --'), allColumns));
  for (const [index, { title, isHidden }] of table.columns.entries()) {
    if (!isHidden) choice.add(new Option(title, String(index)));
  }
  const input = element('input', { type: 'search', id: `FILTER_${parentId}`, placeholder: label });
  const bar = element('div', { class: 'tblFilter' }, choice, input);
  listen(owner, bar, 'input change', () => {
    const column = choice.value === allColumns ? undefined : table.columns[Number(choice.value)];
    table.search(input.value, column?.id);
  });
  table.element.before(bar);
  return bar;
}
