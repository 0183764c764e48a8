declare global {
  /** Returns the heading of a column in the table of the event's target. */
  function getLogDiaryDispLbl(event: { target: unknown }, columnId: string): string;
}

export function columnLabel(cell: Element, columnId: string): string {
  const selector = `[data-header-col-id="${CSS.escape(columnId)}"]`;
  const heading =
    cell.closest('table')?.querySelector(selector) ?? document.querySelector(selector);
  return (heading?.textContent ?? cell.closest('[data-title]')?.getAttribute('data-title') ?? '')
    .replace(/\s+/g, ' ')
    .trim();
}

globalThis.getLogDiaryDispLbl = ({ target }, columnId) => columnLabel(target as Element, columnId);
