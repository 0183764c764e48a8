/*
 * Describes a filter that asks for a field to contain a text.
 */
import type { FilterDescription } from '../../common/lists/filterFields';

export const containing = (FILTER_FIELD: string, FILTER_VALUE: string): FilterDescription => ({
  FILTER_FIELD,
  FILTER_CONSTRAINT: 'contains',
  FILTER_VALUE,
});
