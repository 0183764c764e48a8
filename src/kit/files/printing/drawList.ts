import { isRightToLeft } from '../../layouts/direction';
import type { PrintedList } from '../../printing/printedList';
import { drawTable } from './drawTable';
import { textBlock } from './textBlock';

const aligned = (block: HTMLElement, textAlign: string): HTMLElement => {
  block.style.textAlign = textAlign;
  return block;
};

export function drawTitle(title: string): HTMLElement {
  const block = aligned(textBlock(title), 'center');
  block.style.fontWeight = 'bold';
  return block;
}

/** Draws a list with all the styles that it needs, because the phone prints it without a style sheet. */
export function drawList({ title, information, table }: PrintedList): HTMLElement {
  const list = textBlock('');
  list.dir = isRightToLeft() ? 'rtl' : 'ltr';
  const lines = information.map((line) => aligned(textBlock(line), 'end'));
  list.append(drawTitle(title), ...lines, drawTable(table));
  return list;
}
