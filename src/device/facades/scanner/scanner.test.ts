/*
 * Checks that one scan leads to one call of the callback, whether a code is read, the scan fails
 * or there is no scanner. Swapping container.scanner between the calls chooses the outcome.
 */
import { expect, test, vi } from 'vitest';
import { container } from '../../container/container';
import { scanner } from './scanner';
import { HybridScannerHandler } from './scannerHandler';

test('the caller hears each scan once, whatever comes of it', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const heard = vi.fn();
  expect(scanner.getState()).toBe('INACTIVE');
  scanner.setHandler(new HybridScannerHandler());
  expect(scanner.getState()).toBe('ACTIVE');

  container.scanner = { scan: (ok) => ok({ text: '4711' }) };
  scanner.scanBarCode(heard);
  scanner.scanBarCode();
  container.scanner = { scan: (_ok, fail) => fail('refused') };
  scanner.scanBarCode(heard);
  container.scanner = undefined;
  scanner.scanBarCode(heard);
  expect(heard.mock.calls).toEqual([
    [true, { text: '4711' }],
    [false, 'refused'],
    [false, 'Error message'],
  ]);
  expect(heard.mock.contexts).toEqual([scanner, scanner, scanner]);

  // Taking the scanner away does not change the state by itself, since the handler reports it in
  // init. So a new handler is set.
  scanner.setHandler(new HybridScannerHandler());
  expect(scanner.getState()).toBe('INACTIVE');
});
