import { $ } from './jquery';

declare global {
  interface JQuery {
    /** Returns whether the first element has more content than it shows. */
    hasScrollBar(): { vertical: boolean; horizontal: boolean };
  }
}

$.fn.hasScrollBar = function () {
  const [element] = this;
  return {
    vertical: !!element && element.scrollHeight > element.clientHeight,
    horizontal: !!element && element.scrollWidth > element.clientWidth,
  };
};
