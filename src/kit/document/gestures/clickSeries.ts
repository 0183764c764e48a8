/*
 * Adds a jQuery method that runs one action for a single click and another for several. Each
 * element gets its own TapSeries, which is fed the clicks and calls back to pick the action.
 */
import { vq } from '#core/root';
import { isFunction } from '#core/values/kinds';
import { TapSeries } from '../../lists/tapSeries';
import '../menus/contextMenu';
import { $ } from '../jquery';

type ClickAction = (this: HTMLElement, event: JQuery.ClickEvent) => void;

declare global {
  interface JQuery {
    /**
     * Runs one action for a single click, and the other for several. The wait is in milliseconds.
     */
    singleDoubleClick(
      selector?: string | null,
      singleClick?: ClickAction | null,
      doubleClick?: ClickAction | null,
      wait?: number,
    ): this;
  }
}

$.fn.singleDoubleClick = function (selector, singleClick, doubleClick, wait) {
  return this.each((_, element) => {
    // A wait of 0 also becomes 300.
    const series = new TapSeries<JQuery.ClickEvent>(wait || 300, (isDouble, event) => {
      const action = isDouble ? doubleClick : singleClick;
      // Even with a selector, "this" is the element the method was called on, not the match.
      if (isFunction(action)) action.call(element, event);
    });
    $(element).on('click', selector || null, (event) => {
      event.stopImmediatePropagation();
      if (series.add(event as JQuery.ClickEvent, event.detail)) vq.util.hideContextMenu();
    });
  });
};
