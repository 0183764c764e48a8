import type { ListColumnSettings } from '../settings/columnSettings';
import './listViewPanel.css';

/** The width that a header needs beside its text. */
const headerFrame = 23;

function createLabel({ header = '' }: ListColumnSettings): HTMLElement {
  const label = document.createElement('span');
  label.textContent = header;
  return label;
}

/** Makes each column as wide as its header. All headers are laid out together, since each layout costs time. */
export function withHeaderWidths(columns: ListColumnSettings[]): ListColumnSettings[] {
  const box = document.createElement('div');
  box.className = 'vq-list-header vq-measured';
  const labels = columns.map(createLabel);
  box.append(...labels);
  document.body.append(box);
  const widths = labels.map((label) => Math.ceil(label.getBoundingClientRect().width));
  box.remove();
  return columns.map((column, position) => ({
    ...column,
    width: (widths[position] ?? 0) + headerFrame,
  }));
}
