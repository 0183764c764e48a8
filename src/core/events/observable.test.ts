/*
 * Checks the life of an observable: registering, raising, purging and ending. Where the plain
 * class and its subclass for events should agree, one loop runs the same steps on both. Elsewhere
 * the tests pin down how they differ, namely in failures and in configured listeners.
 */
import { expect, it, vi } from 'vitest';
import { CoreEvent } from './coreEvent';
import { Observable } from './observable';

const fail = () => {
  throw new Error('A listener failed.');
};

it('calls listeners in order, on their scopes, and gives their results', () => {
  const observable = new Observable();
  const scope = { factor: 3 };
  observable.on('sum', (a: number, b: number) => a + b);
  observable.on(
    'sum',
    function (this: typeof scope, a: number) {
      return a * this.factor;
    },
    scope,
  );
  observable.on('sum', function (this: unknown) {
    return this === observable;
  });
  // The results are 2 + 5 and 2 * 3, the latter with the factor of the scope. Without a scope,
  // `this` is the observable itself.
  expect(observable.raiseEvent('sum', 2, 5)).toEqual([7, 6, true]);
  expect(observable.raiseEvent('unheard')).toEqual([]);
});

it('ends a raise at a failing listener; only the event class passes the failure on', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  for (const observable of [new Observable(), new CoreEvent()]) {
    const last = vi.fn();
    observable.on('x', () => 1);
    observable.on('x', fail);
    observable.on('x', last);
    if (observable instanceof CoreEvent) {
      // The subclass lets the exception through, while the plain class logs it and returns the
      // results gathered so far. That is why the log has one entry after both rounds.
      expect(() => observable.raiseEvent('x')).toThrow('A listener failed.');
    } else expect(observable.raiseEvent('x')).toEqual([1]);
    expect(last).not.toHaveBeenCalled();
  }
  expect(log).toHaveBeenCalledOnce();
});

it('calls a listener that came during a raise only in later raises', () => {
  for (const observable of [new Observable(), new CoreEvent()]) {
    const late = vi.fn();
    // Each raise registers `late` once more. The second raise calls it once, for the registration
    // made during the first.
    observable.on('x', () => observable.on('x', late));
    observable.raiseEvent('x');
    expect(late).not.toHaveBeenCalled();
    observable.raiseEvent('x');
    expect(late).toHaveBeenCalledOnce();
  }
});

it('purges one listener of a scope, all of an event, or all', () => {
  const observable = new Observable();
  const scope = {};
  const counts = () => ['a', 'b'].map((event) => observable.raiseEvent(event).length);
  for (const given of [scope, scope, undefined]) observable.on('a', () => 1, given);
  observable.on('b', () => 1);
  // Scopes are compared by identity, so another empty object removes nothing.
  observable.purgeListeners('a', {});
  expect(counts()).toEqual([3, 1]);
  // The scope was registered twice, and one call removes one of the two, which leaves 2 of 3.
  observable.purgeListeners('a', scope);
  expect(counts()).toEqual([2, 1]);
  observable.purgeListeners('a');
  expect(counts()).toEqual([0, 1]);
  observable.purgeListeners();
  expect(counts()).toEqual([0, 0]);
});

it('takes configured entries: a function in one class, a record in the other', () => {
  const observable = new Observable();
  const configured = { x: () => 'configured' };
  observable.listeners = configured;
  expect(observable.raiseEvent('x')).toEqual(['configured']);
  // In the plain class, the first registration takes the place of the configured function. The
  // configuration object itself must stay unchanged.
  observable.on('x', () => 'registered');
  expect(observable.raiseEvent('x')).toEqual(['registered']);
  expect(configured.x()).toBe('configured');

  const event = new CoreEvent();
  const scope = {};
  event.listeners = { x: { fn: () => 'record', scope }, y: () => 'function' };
  // The subclass runs a configured record but passes over a bare function, which gives an empty
  // list. This raise also turns the record into a list, so the next listener joins it instead of
  // replacing it.
  expect([event.raiseEvent('x'), event.raiseEvent('y')]).toEqual([['record'], []]);
  event.on('x', () => 'registered');
  expect(event.raiseEvent('x')).toEqual(['record', 'registered']);
  event.purgeListeners('x', scope);
  expect(event.raiseEvent('x')).toEqual(['registered']);
});

it('declares events by table, list or names', () => {
  const observable = new Observable();
  // From a table, only the names marked true are declared. Further calls add to the list.
  observable.addEvents({ first: true, second: false });
  observable.addEvents(['third'], 'fourth');
  expect(observable.events).toEqual(['first', 'third', 'fourth']);
});

it('ends what it owns and tells its end, then holds nothing but an empty listener table', () => {
  const observable = Object.assign(new Observable(), { data: [1] });
  const ended = vi.fn();
  const seen: unknown[] = [];
  observable.on('destroy', ended);
  // The owned step still sees the data, so it has to run before the fields are cleared.
  observable.own(() => seen.push(...observable.data));
  observable.destroy();
  observable.raiseEvent('destroy');
  expect(ended).toHaveBeenCalledOnce();
  expect([seen, observable.hasEnded]).toEqual([[1], true]);
  // `toEqual` ignores keys whose value is undefined, so `data` may be either deleted or just
  // emptied that way.
  expect({ ...observable }).toEqual({ listeners: {}, events: [] });
});
