import { stringToBoolean } from '#core/values/flags';

/** Elements have these members, and so has the part of a cell in which the user picks a date. */
export interface CellParts {
  value?: string;
  checked?: boolean;
  textContent?: string | null;
}

export const dateTypes = ['date', 'time', 'datetime'];

/** Stands in a drop-down for "nothing chosen". The model has an empty text instead. */
const noChoice = '-1';

/** Reads a cell by its `data-item-type`. */
export function readParts(type: string, parts: CellParts): string | boolean {
  switch (type) {
    case 'input':
    case 'date':
    case 'time':
    case 'datetime':
      return parts.value ?? '';
    case 'checkbox':
      return parts.checked === true;
    case 'label':
      return parts.textContent ?? '';
    case 'dropdown':
      return parts.value === noChoice ? '' : (parts.value ?? '');
    default:
      return '';
  }
}

export function writeParts(type: string, parts: CellParts, value: unknown): void {
  const text = String(value ?? '');
  if (type === 'checkbox') parts.checked = stringToBoolean(value);
  else if (type === 'label') parts.textContent = text;
  else if (type === 'dropdown') parts.value = text || noChoice;
  else parts.value = text;
}
