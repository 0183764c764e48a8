/*
 * Checks how members are copied onto plain objects and onto classes, including which source wins
 * and which names are left out.
 */
import { expect, it } from 'vitest';
import { extend } from './extend';

it('copies records; of a list the first source that has a member wins', () => {
  const target = { a: 0, b: 0 };
  extend(target, [{ a: 1 }, { a: 2, b: 2 }]);
  expect(target).toEqual({ a: 1, b: 2 });
  // The third argument replaces the default list of skipped names. So `b` keeps its 2, while
  // `constructor`, otherwise skipped, is copied.
  extend(target, { a: 3, b: 3, constructor: 'x' }, { b: true });
  expect(target).toEqual({ a: 3, b: 2, constructor: 'x' });
  extend(target, 'text');
  extend(undefined, { a: 1 });
  expect(Object.keys(target)).toEqual(['a', 'b', 'constructor']);
});

it('gives the instances of a class what the class gets, and operations of another class', () => {
  class Target {}
  class Base {
    base() {
      return 'base';
    }
  }
  class Source extends Base {
    static limit = 5;
    own() {
      return 'own';
    }
  }
  // Created before the copying, so it gets the members through its prototype.
  const instance = new Target() as Target & { flag: boolean; limit: number } & Source;
  extend(Target, { flag: true });
  extend(Target, Source);
  expect([instance.flag, instance.limit, instance.own(), instance.base()]).toEqual([
    true,
    5,
    'own',
    'base',
  ]);
  expect([Target, instance.constructor]).toEqual([expect.objectContaining({ flag: true }), Target]);
});
