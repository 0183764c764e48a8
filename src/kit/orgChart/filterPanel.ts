/**
 * Passes the text of the filter field to the view on a click or Enter, and cancelling to its
 * clearFilterResult.
 */
interface FilteredView {
  filterNodes(keyword: string): void;
  clearFilterResult(): void;
}

/** Connects the panel above a chart with its view. */
export function bindFilterPanel(content: JQuery, view: FilteredView): void {
  const keyword = content.find<HTMLInputElement>('.filter-text');
  // Reads the field when called, so the view gets its current text.
  const filter = () => view.filterNodes(String(keyword.val()));
  content.find('#btn-filter-node').on('click', filter);
  content.find('#btn-cancel').on('click', () => view.clearFilterResult());
  keyword.on('keydown', ({ key }) => {
    if (key === 'Enter') filter();
  });
}
