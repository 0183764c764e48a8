import { $ } from './jquery';

const leaving = new WeakSet<object>();
const clean = $.cleanData;

const cleanUps = new WeakMap<Element, Set<() => void>>();

/**
 * Runs a clean-up when an element is removed. It adds no listener, because one for each cell would
 * slow down a long form. Call the returned function if the element may outlast what the clean-up
 * ends: it would keep all of that in memory.
 */
export function whenRemoved(element: Element, cleanUp: () => void): () => void {
  const all = cleanUps.get(element) ?? new Set();
  cleanUps.set(element, all.add(cleanUp));
  return () => all.delete(cleanUp);
}

/**
 * A listener for "destroyed" runs once, when its element is removed from the page for good. It runs
 * before jQuery removes the element's listeners, so it may remove others itself. This works only
 * for elements that are removed through jQuery.
 */
$.cleanData = (elements) => {
  // A long list has thousands of elements, but few of them have listeners or data.
  const known: Element[] = Array.prototype.filter.call(
    elements,
    (element) => cleanUps.has(element) || $.hasData(element),
  );
  for (const element of known) {
    if (leaving.has(element)) continue;
    leaving.add(element);
    for (const cleanUp of cleanUps.get(element) ?? []) cleanUp();
    $(element).triggerHandler('destroyed');
    leaving.delete(element);
  }
  // A clean-up may remove its own element again, while that element's listeners are still waiting
  // to run.
  clean(known.filter((element) => !leaving.has(element)));
};
