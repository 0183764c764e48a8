/*
 * Drives filter chains through `Filters` without sending a request. The first three tests build
 * chains under module names of their own, since registered filters stay in one shared record from
 * test to test. The others use the `ajax` chain, which the bare import of `requestFilters` fills
 * as a side effect, and look at the changed parameters or at the dialog in the page.
 */
import { expect, test, vi } from 'vitest';
import { LOGGER } from '../log/logger';
import { options } from '../options';
import { Filters } from './filterChain';
import type { PreparedRequest } from './requestConfig';
import './requestFilters';

const request = (params = {}) => ({ params }) as PreparedRequest;

test('steps run forwards before and backwards after a request, in the scope of their filter', () => {
  const ran: string[] = [];
  const scope = { owner: 'A' };
  const named = (name: string) =>
    function (this: unknown) {
      return {
        name,
        before(this: unknown) {
          ran.push(`before ${name} ${this === scope}`);
        },
        after: () => ran.push(`after ${name}`),
      };
    };
  Filters.register('steps', named('one'), scope);
  // A filter may lack both steps. The optional calls in `pre` and `post` pass over it.
  Filters.register('steps', () => ({ name: 'silent' }));
  // Without a scope, `add` falls back to `globalThis`, so `this === scope` is false for this
  // filter.
  Filters.register('steps', named('two'));
  // A repeated name replaces nothing: both entries stay and run, and a single `unregister` removes
  // both.
  Filters.register('steps', named('two'));
  Filters.get('steps')?.pre(request());
  Filters.get('steps')?.post({ resp: '' }, request());
  expect(ran).toEqual([
    'before one true',
    'before two false',
    'before two false',
    'after two',
    'after two',
    'after one',
  ]);
  // Emptied in place, because the filters keep pushing to this same array.
  ran.length = 0;
  Filters.unregister('steps', 'two');
  Filters.unregister('unknown', 'two');
  Filters.get('steps')?.pre(request());
  expect(ran).toEqual(['before one true']);
});

test('what is no filter is refused with a log line', () => {
  const error = vi.spyOn(LOGGER, 'error');
  const warn = vi.spyOn(LOGGER, 'warn');
  Filters.register('refused', () => ({ name: '' }));
  Filters.register('refused', 'filter' as never);
  expect(error).toHaveBeenCalledWith('Filter Name is Mandatory. Filter Registation Failed.');
  expect(warn).toHaveBeenCalledWith('filter callback is not an function. This will be ignored...');
});

test('a failing after-step is logged and the others still run', () => {
  const after = vi.fn();
  const error = vi.spyOn(LOGGER, 'error');
  Filters.register('failing', () => ({ name: 'first', after }));
  // Registered last, so its after-step runs first. `first` is thus called only if the loop goes on
  // after the throw.
  Filters.register('failing', () => ({
    name: 'second',
    after() {
      throw new Error('unexpected answer');
    },
  }));
  Filters.get('failing')?.post({ resp: '' }, request());
  expect(after).toHaveBeenCalledOnce();
  expect(error).toHaveBeenLastCalledWith(new Error('unexpected answer'));
});

// `{}` is truthy but empty, so it keeps the token just as `''` and `false` do.
test.each([
  ['Y', false],
  [true, false],
  ['', true],
  [false, true],
  [{}, true],
])('skipCSRF %j: the request proves where it comes from: %j', (skipCSRF, proves) => {
  const config = request({ skipCSRF });
  Filters.get('ajax')?.pre(config);
  expect('_asywnmb' in config.params).toBe(proves);
  expect(config.params.skipCSRF).toBe(skipCSRF);
});

test('the texts of a failed validation show line by line, unless the application does so itself', () => {
  const resp = { response: { VALIDATION_ERROR: ['A', 'B'] } };
  const shown = () => document.querySelector('dialog p')?.textContent;
  options.ajax.enableGlobalValidationHandler = false;
  Filters.get('ajax')?.post({ resp }, request());
  expect(shown()).toBeUndefined();
  options.ajax.enableGlobalValidationHandler = true;
  Filters.get('ajax')?.post({ resp }, request());
  expect(shown()).toBe('Server validation failed!\nA\nB');
  // Closes the dialog, so that the next query can't find this one in place of a new one.
  document.querySelector('button')?.click();
  expect(shown()).toBeUndefined();
  resp.response.VALIDATION_ERROR = 'The name exists' as never;
  Filters.get('ajax')?.post({ resp }, request());
  expect(shown()).toBe('Server validation failed!\nThe name exists');
  document.querySelector('button')?.click();
});
