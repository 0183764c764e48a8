import { expect, test } from 'vitest';
import { plainValues } from './plainValues';

test('functions, instances and cycles are left out at every depth, and the rest is copied', () => {
  class Widget {}
  const row: Record<string, unknown> = { NO: 0, open: () => {} };
  const config = { NAME: 'Asha', NONE: null, ROWS: [row, row], widget: new Widget() };
  row.owner = config;

  const copy = plainValues(config);
  row.NO = 1;
  expect(copy).toStrictEqual({ NAME: 'Asha', NONE: null, ROWS: [{ NO: 0 }, { NO: 0 }] });
});
