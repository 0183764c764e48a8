import type { ListColumnSettings } from '../settings/columnSettings';
import './listViewPanel.css';

/** A header needs so much beside its text. */
const headerFrame = 23;

function createLabel({ header = '' }: ListColumnSettings): HTMLElement {
  const label = document.createElement('span');
  label.textContent = header;
  return label;
}

/** Makes each column as wide as its header. All headers are laid out together, since each layout costs time. */
export function withHeaderWidths(columns: ListColumnSettings[]): ListColumnSettings[] {
  const place = document.createElement('div');
  place.className = 'vq-list-header vq-measured';
  const labels = columns.map(createLabel);
  place.append(...labels);
  document.body.append(place);
  const widths = labels.map((label) => Math.ceil(label.getBoundingClientRect().width));
  place.remove();
  return columns.map((column, position) => ({
    ...column,
    width: (widths[position] ?? 0) + headerFrame,
  }));
}
