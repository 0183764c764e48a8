/*
 * Publishes a table of constants under one global name, so that other code can look up request
 * fields, column types and fixed values. Two filters with seven endings give 14 field names, such
 * as FILTER1_FIELD.
 */
import { publish } from '#core/registries/publish';
import { getController } from '#workspace/utilities/session';

/** The filter form uses these names of request fields and types of columns as ids. */
const filterFields = [1, 2].flatMap((number) =>
  [
    'FIELD',
    'CONSTRAINT',
    'VALUE_TXT',
    'VALUE_DATE',
    'VALUE_DATE2',
    'VALUE_TIME',
    'VALUE_TIME2',
  ].map((ending) => `FILTER${number}_${ending}`),
);

const columnTypes = ['STRING', 'NUMSTR', 'DATE', 'COMBO', 'INT', 'EQCCY', 'RATE', 'TIME', 'FLOAT'];

/**
 * Maps each name to itself: `['DATE', 'INT']` becomes `{ DATE: 'DATE', INT: 'INT' }`.
 */
const named = (names: string[]) => Object.fromEntries(names.map((name) => [name, name]));

publish('vq.listview.listviewconstants', {
  AJAX_URL: getController(),
  LOADING_MSG: 'LOADING_MSG',
  INPUT_ACTION: 'INIT_ACTION',
  PRODUCT_NAME: 'VARNEL',
  INPUT_FUNCTION_CODE: 'VSBLTY',
  INPUT_SUB_PRODUCT: 'VARNEL',
  ...named(filterFields),
  ...named(columnTypes),
  NULL_VALUE_REPLACE: '--',
  BOOLEAN: 'BOOLEAN',
  DT_EQUALS: 'dtEquals',
  RANGE: 'range',
});
