import { $ } from './jquery';

const leaving = new WeakSet<object>();
const clean = $.cleanData;

/**
 * A listener for "destroyed" runs once, when its element leaves the page for good. It runs before
 * jQuery removes the element's listeners, so it may remove others itself. This works only for
 * elements that are removed through jQuery.
 */
$.cleanData = (elements) => {
  for (const element of Array.from(elements)) {
    if (leaving.has(element)) continue;
    leaving.add(element);
    $(element as Element).triggerHandler('destroyed');
    leaving.delete(element);
  }
  clean(elements);
};
