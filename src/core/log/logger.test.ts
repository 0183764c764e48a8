/*
 * Checks what reaches the page's console through `LOGGER` and through the global console, while
 * logging is on and off.
 */
import { afterEach, expect, it, vi } from 'vitest';
import './errorHandler';
import { LOGGER, setLogEnable } from './logger';

/**
 * Kept from the start, because `globalThis.console` may be another object once logging is
 * switched. The spy has to stay on the page's own.
 */
const pageConsole = console;
const info = vi.spyOn(pageConsole, 'info').mockImplementation(() => {});

afterEach(() => {
  // A test may leave logging off, and the calls counted so far would add to those of the next one.
  setLogEnable(true);
  info.mockClear();
});

it('covers the secrets of a request, in itself and in its parameters, without changing it', () => {
  const request = {
    password: 'p',
    url: 'orders',
    params: { _asywnmb: 'T1', GEO_LOCATION: '1,2', a: '1' },
    data: { captcha_math: '7' },
  };
  LOGGER.info('sent', request);
  expect(info).toHaveBeenCalledWith('sent', {
    password: '***',
    url: 'orders',
    params: { _asywnmb: '***', GEO_LOCATION: '***', a: '1' },
    data: { captcha_math: '***' },
  });
  // `params` is nested, so a shallow copy of the request would not be enough to keep this value.
  expect(request.params._asywnmb).toBe('T1');
});

// Only true and the text "true" in any case switch logging on. Other truthy values such as 1
// don't.
it.each([
  [true, 1],
  ['tRuE', 1],
  ['yes', 0],
  [1, 0],
  ['', 0],
  [undefined, 0],
])('setLogEnable(%o) lets %i of one message through', (flag, messages) => {
  setLogEnable(flag);
  const { console: current } = globalThis;
  current.info('x');
  expect(info).toHaveBeenCalledTimes(messages);
  expect(globalThis.LOGGER).toBe(LOGGER);
});

it('stands in for the whole console while it is off', () => {
  setLogEnable(false);
  const { console: current } = globalThis;
  expect(() => {
    for (const level of ['log', 'debug', 'info', 'warn', 'error', 'assert', 'trace'] as const) {
      LOGGER[level]('x');
    }
    current.table([1]);
    new error_handler({}).handle_error('x');
  }).not.toThrow();
});
