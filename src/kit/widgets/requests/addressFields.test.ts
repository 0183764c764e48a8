/*
 * Checks that addressFields drops closed names in any case or disguise, and keeps the harmless
 * pairs beside them.
 */
import { expect, it } from 'vitest';
import { addressFields } from './addressFields';

it.each([
  'LOG_API',
  'log_api',
  'LOG_API[]',
  'LOG_API[0]',
  'params.LOG_API',
  'LOG%5FAPI',
  ' LOG_API',
  'SCRIPT_API',
  'Input_Action',
  '_ASYWNMB',
])('no link sets %s', (name) => {
  expect(addressFields({ [name]: 'BOOK', town: 'Pune', WIDGET_ID: 'W2' })).toEqual({
    town: 'Pune',
    WIDGET_ID: 'W2',
  });
});
