import { stringToBoolean } from '#core/values/flags';

/**
 * The members of a cell that hold its value. An element has them, and so has the part of a date cell in which the
 * user picks the date.
 */
export interface CellParts {
  value?: string;
  checked?: boolean;
  textContent?: string | null;
}

export const dateTypes = ['date', 'time', 'datetime'];

/** The value for "nothing chosen" in a drop-down. In the model it is an empty text. */
const noChoice = '-1';

/** Reads the value of a cell, according to its `data-item-type`. */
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

function choose(parts: CellParts, text: string): void {
  parts.value = text || noChoice;
  // In a server's own table, the option for it may be an empty one.
  if (!text && parts.value !== noChoice) parts.value = '';
}

export function writeParts(type: string, parts: CellParts, value: unknown): void {
  const text = String(value ?? '');
  if (type === 'checkbox') parts.checked = stringToBoolean(value);
  else if (type === 'label') parts.textContent = text;
  else if (type === 'dropdown') choose(parts, text);
  else parts.value = text;
}
