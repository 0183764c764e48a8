import { expect, test, vi } from 'vitest';
import { LOGGER } from '../log/logger';
import { vq } from '../root';
import { VMHR } from './contextMenuHandlers';
import { VGH } from './globalHandlers';
import { ACHR, QCCHF, VABR, VACTH, VFLR, VLHFR, VMSHR, VVTR, VWSBHF } from './handlerRegistries';
import { VWMC, VWMH } from './menuHandlers';
import { VWEH } from './widgetEventHandlers';
import { VWEC } from './widgetEvents';
import { VWSH } from './widgetServices';

test.each([
  ['VGH', VGH.registerHandler, VGH.getHandler, ['id'], {}],
  ['VWMH', VWMH.registerHandler, VWMH.getHandler, ['id', VWMC.EVENT_LOAD], {}],
  ['VMSHR', VMSHR.registerHandler, VMSHR.getHandler, [], null],
  ['QCCHF', QCCHF.registerHandler, QCCHF.getHandler, ['id'], undefined],
  ['VFLR', VFLR.registerListener, VFLR.getListener, ['id'], undefined],
  ['VACTH', VACTH.registerHandler, VACTH.getHandler, ['id'], {}],
  ['VWSBHF', VWSBHF.registerHandler, VWSBHF.getHandler, ['id'], undefined],
  ['ACHR', ACHR.registerHandler, ACHR.getHandler, ['id'], null],
  ['VMHR', VMHR.registerHandler, VMHR.getCondition, ['id'], null],
  ['VVTR', VVTR.registerTemplate, VVTR.getTemplate, ['id'], {}],
  [
    'VLHFR',
    VLHFR.registerContent,
    VLHFR.getContent,
    ['jqui', 'header'],
    'The Header or Footer is NOT configured',
  ],
  ['VABR', VABR.registerHandler, VABR.getHandler, ['SAVE', 'FORM'], undefined],
  ['VWEH', VWEH.registerHandler, VWEH.getHandler, ['id', VWEC.ROW_CLICK], null],
])(
  '%s keeps the last entry of a key until nothing is registered',
  (_, register, get, key, none) => {
    const attach = register as (...given: unknown[]) => void;
    const find = get as (...given: unknown[]) => unknown;
    const [first, second] = [() => 1, () => 2];
    expect(find(...key)).toEqual(none);
    attach(...key, first);
    attach(...key, second);
    expect(find(...key)).toBe(second);
    attach(...key, null);
    expect(find(...key)).toEqual(none);
  },
);

test('execution runs functions, gives other entries as they are and never gives nothing', () => {
  VACTH.registerHandler('run', (text: string) => `ran ${text}`);
  VACTH.registerHandler('data', '');
  expect(VACTH.executeHandler('run', 'it')).toBe('ran it');
  expect(VACTH.executeHandler('data', 'it')).toBe('');
  expect(VMSHR.executeHandler({})).toEqual({});
  expect(VABR.executeHandler('NONE', 'FORM', {})).toEqual({});
});

test('the log tells of a handler whose event or function is misspelt', () => {
  const warn = vi.spyOn(LOGGER, 'warn').mockImplementation(() => {});
  const handler = () => true;
  VWEH.registerHandler('ORDERS', VWEC.ROW_CLICK, handler);
  VWEH.registerHandler('ORDERS', VWEC.ROW_CLICK, null);
  expect(warn).not.toHaveBeenCalled();
  VWEH.registerHandler('ORDERS', undefined as never, handler);
  VWEH.registerHandler('ORDERS', VWEC.ROW_CLICK, undefined as never);
  expect(warn).toHaveBeenCalledTimes(2);
  warn.mockRestore();
});

test('a pair of ids is one key, also when the ids hold "_"', () => {
  const handler = () => true;
  VABR.registerHandler('SAVE', 'ADDRESS_FORM', handler);
  expect(VABR.getHandler('SAVE_ADDRESS', 'FORM')).toBeUndefined();
  VWEH.registerHandler('ORDERS', VWEC.BEFORE_TEMPLATE_LOAD, handler);
  expect(VWEH.getHandler('ORDERS', 'beforeload')).toBe(handler);
  expect(VWEH.getHandler('ORDERS', 'beforeLoad')).toBeNull();
  VWEH.unregisterHandler('ORDERS', 'beforeload');
  expect(VWEH.getHandler('ORDERS', 'beforeload')).toBeNull();
});

test('global handlers take a scope and one or more arguments, and keep data as registered', () => {
  const scope = { name: 'view' };
  VGH.registerHandler('join', function (this: unknown, ...given: unknown[]) {
    return [this, ...given];
  });
  expect(VGH.executeHandler('join', ['a', 'b'], scope)).toEqual([scope, 'a', 'b']);
  expect(VGH.executeHandler('join', 'a', scope)).toEqual([scope, 'a']);
  VGH.registerHandler('join', null, true);
  expect(VGH.getData('join')).toBeTypeOf('function');
  VGH.registerHandler('join', null);
  expect([VGH.getData('join'), VGH.getHandler('join'), VGH.getData('other')]).toEqual([
    null,
    {},
    undefined,
  ]);
  VGH.registerHandler('logo', false);
  expect([VGH.getData('logo'), VGH.executeHandler('logo')]).toEqual([false, false]);
});

test('services of one widget stand side by side', () => {
  VWSH.registerHandler('ORDERS', 'print', 1);
  VWSH.registerHandler('ORDERS', 'export', 2);
  expect({ ...VWSH.getServiceList('ORDERS') }).toEqual({ print: 1, export: 2 });
  expect(VWSH.getServiceList('OTHER')).toBeUndefined();
});

test('a second click on any menu within the interval does nothing; loads are never held back', () => {
  vi.useFakeTimers();
  const run = vi.fn(() => 'ran');
  for (const id of ['a', 'b']) {
    VWMH.registerHandler(id, VWMC.EVENT_CLICK, run);
    VWMH.registerHandler(id, VWMC.EVENT_LOAD, run);
  }
  VWMH.registerHandler('data', VWMC.EVENT_CLICK, 'entry');
  const click = (id: string) => VWMH.executeHandler(id, VWMC.EVENT_CLICK);
  const load = (id: string) => VWMH.executeHandler(id, VWMC.EVENT_LOAD);

  expect([load('a'), load('b'), click('a'), click('b')]).toEqual(['ran', 'ran', 'ran', {}]);
  expect(run).toHaveBeenCalledTimes(3);
  expect(click('data')).toBe('entry');
  vi.advanceTimersByTime(1000);
  expect(click('b')).toBe('ran');
  globalThis.MENUCLICKTIMESET = 3;
  vi.advanceTimersByTime(2999);
  expect(click('a')).toEqual({});
  vi.advanceTimersByTime(1);
  expect(click('a')).toBe('ran');
  globalThis.MENUCLICKTIMESET = undefined;
  vi.useRealTimers();
});

test('scripts find the services under their long and short names', () => {
  expect(vq).toMatchObject({
    core: { app: { event: { constants: VWEC } } },
    form: { listeners: { Register: VFLR } },
  });
  const { globalhandlers } = vq as unknown as { globalhandlers: { getInstance(): unknown } };
  expect([globalhandlers.getInstance(), globalThis.VGH]).toEqual([VGH, VGH]);
});
