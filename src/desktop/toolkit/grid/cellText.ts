import { runSafely } from '#core/log/runSafely';
import { isString } from '#core/values/kinds';
import { type Content, setText } from '../base/setContent';
import type { Row } from '../data/row';
import type { Column } from './column';
import type { Grid } from './gridTypes';

/** Returns what a column shows of a value, for places without room for a cell. A picture has no text, but a value. */
export function cellText(
  grid: Grid,
  column: Column,
  record: Row,
  row: number,
  value = record.get(column.dataIndex ?? ''),
): string {
  const place = grid.cm.columns.indexOf(column);
  let content: Content;
  runSafely(() => {
    content = column.draw(value, { css: '' }, record, row, place, grid.getStore(), grid);
  });
  if (isString(content) && content.trim()) return content;
  const cell = document.createElement('span');
  setText(cell, content);
  return cell.textContent.trim() || String(value ?? '');
}
