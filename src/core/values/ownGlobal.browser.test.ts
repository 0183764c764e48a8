/*
 * Compares globals that the browser derives from elements with those that code defines under the
 * same names.
 */
import { expect, it } from 'vitest';
import { publish } from '../registries/publish';
import { ownGlobal } from './ownGlobal';

it("what a text from outside names is no global, and gives way to the app's and a script's", () => {
  document.body.innerHTML = '<i id="namedTown"></i><img name="namedRiver"><i id="namedRoad"></i>';
  // The window finds the element through its prototype chain, so ownGlobal, which asks for own
  // members, does not.
  expect(Reflect.get(window, 'namedTown')).toBeInstanceOf(Element);
  const named = () => ['namedTown', 'namedRiver', 'namedRoad'].map((name) => ownGlobal(name));
  expect(named()).toEqual([undefined, undefined, undefined]);

  publish('namedTown.square', 'Market');
  const script = document.createElement('script');
  script.text = 'var namedRiver = 7; function namedRoad() {}';
  // The inline script runs as it is inserted, and its top-level declarations become the window's
  // own members.
  document.head.append(script);
  expect(named()).toEqual([{ square: 'Market' }, 7, expect.any(Function)]);
});
