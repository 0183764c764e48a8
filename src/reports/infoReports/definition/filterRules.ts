import { frameworkText } from '#core/texts/frameworkText';
import { isDate, isEmpty } from '#core/values/kinds';
import type { ModelData } from '#forms/model/modelData';
import { readAmount } from '#forms/values/numbers/plainAmount';
import { isNoChoice } from '#forms/values/options/optionList';
import { convertStringToDateObject } from '#workspace/utilities/dates';
import { textOf } from '../dialogs';

export const editor = {
  column: 'REPORT_FILTER_COLUMN',
  criterion: 'REPORT_FILTER_CRITERIA',
  text: 'REPORT_FILTER_VALUE',
  date: 'REPORT_FILTER_VALUE_DT',
  secondDate: 'REPORT_FILTER_VALUE_DT2',
  lookup: 'REPORT_FILTER_VALUE_LOOKUP',
  dataType: 'DATA_TYPE',
} as const;

const range = 'DT_RANGE';
const maxValueLength = 200;

/** The criteria of each data type: the keys of their names by code. */
const criteria: Record<string, Record<string, string> | undefined> = {
  string: { equals: 'LBL_strEquals', contains: 'LBL_CONTAINS' },
  float: { '=': 'LBL_NUM_EQUALS', '<': 'LBL_NUM_LT', '>': 'LBL_NUM_GT' },
  date: {
    DT_ON: 'LBL_DT_EQUALS',
    DT_BEFORE: 'LBL_BEFORE',
    DT_AFTER: 'LBL_AFTER',
    [range]: 'LBL_BETWEEN',
  },
};

/** Returns the names of a type's criteria by code. Any other type is compared as text. */
export function criteriaOf(dataType: unknown): Map<string, string> {
  const keys = isEmpty(dataType) ? {} : { ...(criteria[String(dataType)] ?? criteria.string) };
  return new Map(Object.entries(keys).map(([code, key]) => [code, frameworkText(key, code)]));
}

/** Returns the fields in which the user enters the value, in the order of its parts. */
export function valueFieldsOf(dataType: unknown, criterion: unknown): string[] {
  if (dataType !== 'date') return [editor.text];
  return criterion === range ? [editor.date, editor.secondDate] : [editor.date];
}

const trimmed = (value: unknown) => String(value ?? '').trim();

export const validateString = (text: string): boolean => /^[0-9A-Za-z]*$/.test(text);

export const validateFloat = (text: string): boolean => /^-?\d+(\.\d+)?$/.test(text);

/** Returns NaN for a text that is no date, so that no comparison with it is true. */
function dayOf(text: unknown): number {
  const date = convertStringToDateObject(text);
  return isDate(date) ? date.setHours(0, 0, 0, 0) : Number.NaN;
}

export const isDateRangeValid = (from: unknown, to: unknown): boolean => dayOf(to) > dayOf(from);

export interface EnteredFilter {
  column: string;
  criterion: string;
  criterionName: string;
  value: string;
}

function faultOfValue(parts: string[], dataType: unknown): string | undefined {
  const [value = '', to] = parts;
  if (to !== undefined && !isDateRangeValid(value, to)) {
    const fault = 'FROM or TO Date may be left blank of TO is smaller than FROM date';
    return frameworkText('MSG_INVALID_DATE_RANGE', fault);
  }
  if (!value) return textOf('MSG_EMPTY_VALUE');
  if (dataType === 'float' && !validateFloat(value)) return textOf('MSG_INVALID_VALUE');
  if (dataType === 'string' && !validateString(value)) return textOf('MSG_INVALID_VALUE');
  if (parts.join().length > maxValueLength) return textOf('MSG_FILTER_VALUE_LENGTH_EXCEEDED');
}

/** Returns the filter that the editor's values describe, or the message with which it is refused. */
export function readFilter(values: ModelData): EnteredFilter | { refusal: string } {
  const column = trimmed(values[editor.column]);
  if (isNoChoice(column)) return { refusal: textOf('MSG_SEL_FILTER_COLUMN') };
  const dataType = values[editor.dataType];
  const criterion = trimmed(values[editor.criterion]);
  const criterionName = criteriaOf(dataType).get(criterion);
  if (!criterionName) return { refusal: textOf('MSG_SEL_FILTER_CRITERIA') };
  const typed = valueFieldsOf(dataType, criterion).map((itemId) => trimmed(values[itemId]));
  const parts = dataType === 'float' ? typed.map((text) => readAmount(text)) : typed;
  const refusal = faultOfValue(parts, dataType);
  if (refusal !== undefined) return { refusal };
  return { column, criterion, criterionName, value: parts.join() };
}
