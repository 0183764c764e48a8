/*
 * Checks which cache records `recordsOf` makes of one entry of a sync answer. The table rows give
 * a type, its data and the expected records in order, while a separate test stubs a global that
 * keeps the script record out.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { recordsOf } from './entryRecords';

afterEach(() => vi.unstubAllGlobals());

const json = JSON.stringify;
/**
 * Without tools, `stringify` drops FLD_TOOLS_LIST, and `x` alone keeps VIEW_MD from being empty.
 * So W1 still gives a record, while W4 gives none.
 */
const widget = (tools?: string | string[]) => json({ VIEW_MD: { FLD_TOOLS_LIST: tools, x: 1 } });
const child = { type: 'WIDGET_MD', data: [{ id: 'W1', value: '{}' }] };

test.each<[string, object, object[]]>([
  [
    'FORM',
    [{ id: 'F', value: json([{ f1: 'F1' }, {}, { f1: 'F2' }]), addData: '{"a3": {}}' }],
    [
      { type: 'FORM_ADD_DATA', id: 'F', value: '{"additionalData":{}}' },
      { type: 'FORM', id: 'F1', value: '{"formId":"F1"}' },
      { type: 'FORM', id: 'F2', value: '{"formId":"F2"}' },
    ],
  ],
  [
    'WIDGET',
    [
      { id: 'W1', value: widget() },
      { id: 'W2', value: widget('help,gear') },
      { id: 'W3', value: widget(['gear']) },
      { id: 'W4', value: '{}' },
    ],
    [
      { type: 'WIDGET', id: 'W1', value: widget(), isOutdated: false },
      { type: 'WIDGET', id: 'W2', value: widget('help,gear'), isOutdated: true },
      { type: 'WIDGET', id: 'W3', value: widget(['gear']), isOutdated: true },
    ],
  ],
  [
    'MULTI_WIDGET',
    [
      {
        id: 'M1',
        value: '{}',
        child_widget: { type: 'NEW_KIND', data: [{}] },
        child_widget_md: child,
      },
    ],
    [
      { type: 'WIDGET_MD', id: 'W1', value: '{}' },
      { type: 'MULTI_WIDGET', id: 'M1', value: '{}' },
    ],
  ],
  ['APP_', [{ id: 'x', value: 1 }], [{ type: 'APP_CONTAINER', id: 'APP_CONTAINER', value: 1 }]],
  ['JSRBL', [{ id: 'x', value: 's' }, { value: {} }], [{ type: 'JSRBL', id: 'JSRBL', value: 's' }]],
  ['toString', [{ id: 'x', value: 's' }], []],
  ['MENU', {}, []],
])('%s', (type, data, records) => {
  // Some store functions are generators, which do nothing until the spread iterates them.
  expect([...recordsOf({ type, data } as never)]).toEqual(records);
});

test('with checked certificates no script comes from the sync', () => {
  // The JSRBL row above gets a record for the same value, so only this stub makes the difference.
  vi.stubGlobal('varnelHybridUtil', { getHybridAjaxInd: () => 'true' });
  expect([...recordsOf({ type: 'JSRBL', data: [{ id: 'JSRBL', value: 's' }] })]).toEqual([]);
});
