import { expect, it } from 'vitest';
import { publishLater, publishOperations } from './publishOperations';

const globals = globalThis as unknown as Record<string, (value: number) => unknown>;

it('the app runs the operation of a script, whether that comes before its own or after', () => {
  globals.early = (value) => -value;
  const { early, late } = publishOperations({
    early: (value: number) => value,
    late: (value: number) => value,
  });
  expect([early(1), late(1)]).toEqual([-1, 1]);
  const before = globals.late;
  // The returned `late` looks up the global at each call, so it runs this wrapper.
  globals.late = (value) => [before?.(value)];
  expect(late(1)).toEqual([1]);
});

it('a script can call and wrap an operation whose code has not loaded yet', async () => {
  let published = { double: (value: number): unknown => value };
  const load = async () => {
    published = publishOperations({ double: (value: number) => value * 2 });
  };
  publishLater(['double'], load);
  const { double } = globals;
  globals.double = async (value) => [await double?.(value)];
  expect(await globals.double(2)).toEqual([4]);
  // Publishing leaves the wrapper in place, so this call passes through it too: 3 becomes 6, then
  // [6].
  expect(await published.double(3)).toEqual([6]);
});
