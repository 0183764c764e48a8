import { frameworkText } from '#core/texts/frameworkText';

/** The kind of value with which a condition compares. */
type Comparison = 'text' | 'date' | 'range' | 'period' | 'nothing';

interface Constraint {
  /** Users choose this type in the filter menu. */
  searchType: string;
  /** Names its text in the framework's bundle. */
  word: string;
  comparison: Comparison;
}

const constraints = new Map<unknown, Constraint>([
  ['contains', { searchType: 'contains', word: 'CONTAINS', comparison: 'text' }],
  ['strEquals', { searchType: 'strEquals', word: 'strEquals', comparison: 'text' }],
  ['=', { searchType: 'equals', word: 'NUM_EQUALS', comparison: 'text' }],
  ['>', { searchType: 'greater', word: 'NUM_GT', comparison: 'text' }],
  ['<', { searchType: 'lesser', word: 'NUM_LT', comparison: 'text' }],
  // Only views that were saved on the desktop have these. The phone's menus offer none of them.
  ['M', { searchType: 'most', word: 'NUM_MOST', comparison: 'text' }],
  ['L', { searchType: 'least', word: 'NUM_LEAST', comparison: 'text' }],
  ['<=', { searchType: 'lesser-equals', word: 'NUM_MOST', comparison: 'text' }],
  ['>=', { searchType: 'greater-equals', word: 'NUM_LEAST', comparison: 'text' }],
  ['<>', { searchType: 'differs', word: 'NUM_DIFFERS', comparison: 'text' }],
  ['startsWith', { searchType: 'startsWith', word: 'STARTS_WITH', comparison: 'text' }],
  ['endsWith', { searchType: 'endsWith', word: 'ENDS_WITH', comparison: 'text' }],
  ['dtEquals', { searchType: 'on', word: 'DT_EQUALS', comparison: 'date' }],
  ['lt', { searchType: 'before', word: 'BEFORE', comparison: 'date' }],
  ['gt', { searchType: 'after', word: 'AFTER', comparison: 'date' }],
  ['range', { searchType: 'between', word: 'BETWEEN', comparison: 'range' }],
  [
    'PREVIOUS_MONTH',
    { searchType: 'previous-month', word: 'PREVIOUS_MONTH', comparison: 'nothing' },
  ],
  ['LAST_N_DAY', { searchType: 'last-n-days', word: 'LAST_N_DAY', comparison: 'period' }],
  ['LAST_N_MONTH', { searchType: 'last-n-months', word: 'LAST_N_MONTH', comparison: 'period' }],
]);

/** The menus of a list write two comparisons as letters. */
const signs = new Map([
  ['M', '<='],
  ['L', '>='],
]);

/**
 * Returns the sign of a comparison that may be written as a letter, and any other constraint
 * unchanged.
 */
export const signOf = (constraint: string): string => signs.get(constraint) ?? constraint;

export const comparisonOf = (constraint: unknown): Comparison | undefined =>
  constraints.get(constraint)?.comparison;

export const isDateConstraint = (constraint: unknown): boolean =>
  !['text', undefined].includes(comparisonOf(constraint));

export const searchTypeOf = (constraint: unknown): string =>
  constraints.get(constraint)?.searchType ?? '';

/** The constraint that a search type sends. */
export const constraintOf = (searchType: string): string =>
  String([...constraints].find(([, one]) => one.searchType === searchType)?.[0] ?? '');

/** Returns the text that users read for a condition. */
export function constraintText(constraint: unknown): string {
  const word = constraints.get(constraint)?.word;
  return word ? frameworkText(`LBL_${word}`) : '';
}
