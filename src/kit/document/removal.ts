import { $ } from './jquery';

const leaving = new WeakSet<object>();
const clean = $.cleanData;

/**
 * A listener for "destroyed" runs once, when its element leaves the page for good. It hears of that
 * before the document library takes the listeners off, so it may take off others itself. An element
 * has to be removed through the library.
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
