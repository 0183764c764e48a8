import { isCellOpen, readCell } from './cells';
import './columnLabel';
import { isNumberText } from './numberText';

export const invalidNumber = 'Please enter valid numbers';

/** This table is hidden: its row is copied when the user adds one. */
const isInPattern = (cell: Element) => cell.closest('#add_consumable_row_template') !== null;

const holderOf = (cell: Element) =>
  (cell.closest('td, th') ?? cell.parentElement)?.querySelector('.ErrMsg');

/** Says beside the cell what is wrong with its value, and returns it. */
export function judgeCell(cell: Element): string {
  if (!isCellOpen(cell) || isInPattern(cell)) return '';
  const value = readCell(cell);
  const holder = holderOf(cell);
  let fault = '';
  if (cell.hasAttribute('required') && value === '') {
    const columnId = holder?.getAttribute('data-col-id') ?? '';
    fault = `Please Enter ${getLogDiaryDispLbl({ target: cell }, columnId)}`;
  } else if (cell.hasAttribute('vtype') && !isNumberText(String(value))) {
    fault = invalidNumber;
  }
  if (holder) holder.textContent = fault;
  return fault;
}
