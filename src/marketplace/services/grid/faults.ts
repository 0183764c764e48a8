import { ownText } from '../../common/values/ownText';
import { isCellOpen, readCell } from './cells';
import './columnLabel';
import { isNumberText } from './numberText';

export const invalidNumber = (): string => ownText('Please enter valid numbers');

/** This hidden table only has the row that is copied when the user adds one. */
const isInPattern = (cell: Element) => cell.closest('#add_consumable_row_template') !== null;

const holderOf = (cell: Element) =>
  (cell.closest('td, th') ?? cell.parentElement)?.querySelector('.ErrMsg');

/** The user can't correct a closed cell, so it has no fault. */
function faultOf(cell: Element, columnId: string): string {
  if (!isCellOpen(cell) || isInPattern(cell)) return '';
  const text = String(readCell(cell));
  if (cell.hasAttribute('required') && text.trim() === '') {
    return `${ownText('Please Enter')} ${getLogDiaryDispLbl({ target: cell }, columnId)}`;
  }
  // A screen's handler of a column may know more than the column's type.
  if (cell instanceof HTMLInputElement && cell.validity.customError) return cell.validationMessage;
  const vtype = cell.getAttribute('vtype');
  const isInvalid = vtype && !isNumberText(vtype, text, cell.getAttribute('defaultValue'));
  return isInvalid ? invalidNumber() : '';
}

/** Marks a cell whose value has a fault, shows the fault beside it, and returns it. */
export function judgeCell(cell: Element): string {
  const holder = holderOf(cell);
  const fault = faultOf(cell, holder?.getAttribute('data-col-id') ?? '');
  if (holder) holder.textContent = fault;
  if (fault) cell.setAttribute('aria-invalid', 'true');
  else cell.removeAttribute('aria-invalid');
  return fault;
}
