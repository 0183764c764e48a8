import { $ } from '../jquery';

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

/** Runs what waits for the end of an element. */
function tellEnd(element: Element): void {
  if (leaving.has(element)) return;
  leaving.add(element);
  const own = cleanUps.get(element) ?? [];
  cleanUps.delete(element);
  for (const cleanUp of own) cleanUp();
  $(element).triggerHandler('destroyed');
  leaving.delete(element);
}

/** A long list has thousands of elements, but few of them have listeners or data. */
const knownAmong = (elements: ArrayLike<unknown>): Element[] =>
  Array.prototype.filter.call(elements, (one) => cleanUps.has(one) || $.hasData(one));

/**
 * A listener for "destroyed" runs once, when its element is removed from the page for good. With
 * jQuery it runs before the element's other listeners are removed, so it may remove them itself.
 */
$.cleanData = (elements) => {
  const known = knownAmong(elements);
  for (const element of known) tellEnd(element);
  // A clean-up may remove its own element again, while that element's listeners are still waiting
  // to run.
  clean(known.filter((element) => !leaving.has(element)));
};

const detached = new WeakSet<Node>();
const { detach } = $.fn;

/** Whoever detaches elements keeps them for later. */
$.fn.detach = function (this: JQuery, selector?: string) {
  for (const element of selector ? this.filter(selector) : this) {
    if (element.isConnected) detached.add(element);
  }
  return detach.call(this, selector);
};

/**
 * Scripts also remove elements without jQuery, by `remove()` or with new markup for their parent.
 * One that stands elsewhere by now has only been moved.
 */
function followRemovals(changes: MutationRecord[]): void {
  const removed = new Set(changes.flatMap(({ removedNodes }) => [...removedNodes]));
  for (const node of removed) {
    const isKept = detached.delete(node) || node.parentNode !== null;
    if (isKept || !(node instanceof Element)) continue;
    for (const element of knownAmong([node, ...node.querySelectorAll('*')])) {
      tellEnd(element);
      $(element).off('destroyed');
    }
  }
}

new MutationObserver(followRemovals).observe(document, { childList: true, subtree: true });
