import { $ } from './jquery';

/**
 * A listener for "destroyed" runs once, when its element leaves the page for good: the document
 * library then takes the listeners off, so an element has to be removed through the library.
 */
$.event.special.destroyed = {
  remove: ({ handler }) => (handler as () => void)(),
};
