import { id } from '#core/values/ids';

/**
 * Lets screen readers say in which row of a repeated sub-form a field or a button stands. A row without a title has its
 * number.
 */
export function nameRow(row: HTMLElement, index: number, title?: Element | null): void {
  row.role = 'group';
  row.ariaLabel = String(index + 1);
  if (!title) return;
  title.id ||= id();
  row.setAttribute('aria-labelledby', title.id);
}
