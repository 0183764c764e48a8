import { $ } from '../jquery';

declare global {
  interface JQuery {
    /** Returns whether the content of the first element is larger than the element. */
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
