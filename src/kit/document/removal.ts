import { $ } from './jquery';

const leaving = new WeakSet<object>();
const clean = $.cleanData;

/**
 * A listener for "destroyed" runs once, when its element leaves the page for good. It runs before
 * jQuery removes the element's listeners, so it may remove others itself. This works only for
 * elements that are removed through jQuery.
 */
$.cleanData = (elements) => {
  // A long list has thousands of elements, and hardly any has listeners or data.
  const known: Element[] = Array.prototype.filter.call(elements, $.hasData);
  for (const element of known) {
    if (leaving.has(element)) continue;
    leaving.add(element);
    $(element).triggerHandler('destroyed');
    leaving.delete(element);
  }
  clean(known);
};
