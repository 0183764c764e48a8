import { runSafely } from '#core/log/runSafely';
import { isString } from '#core/values/kinds';
import { type Content, setText } from '../base/setContent';
import type { Row } from '../data/row';
import type { Column } from './column';
import type { Grid } from './gridTypes';

/**
 * Returns the text that a column shows for a value, for use outside of a cell. Where the column shows a picture, that
 * is the value itself.
 */
export function cellText(
  grid: Grid,
  column: Column,
  record: Row,
  row: number,
  value = record.get(column.dataIndex ?? ''),
): string {
  const index = grid.cm.columns.indexOf(column);
  let content: Content;
  runSafely(() => {
    content = column.draw(value, { css: '' }, record, row, index, grid.getStore(), grid);
  });
  if (isString(content) && content.trim()) return content;
  const cell = document.createElement('span');
  setText(cell, content);
  return cell.textContent.trim() || String(value ?? '');
}
