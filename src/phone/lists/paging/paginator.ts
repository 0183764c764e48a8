/*
 * Turns taps on the paging controls into steps from the current page: one forward for load_more
 * and load_next, one back for load_prev. A view of the type LIST replaces its rows, so its load
 * goes through replaceRows and then shows the list from the top, while other views load at once.
 */
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { replaceRows } from '#kit/leaving/replaceRows';
import type { ListRenderDataReady } from './renderState';

/** Binds the controls below the rows. They do nothing while records are loading. */
export function bindPaging({ listview }: ListRenderDataReady): void {
  const turn = (selector: string, pages: number) =>
    listview.listen(
      'click',
      selector,
      everyTap((event) => {
        event.preventDefault();
        const { params, model, settings, elem } = listview;
        if (model.isRunning) return;
        const isReplacing = settings.viewType === 'LIST';
        const load = () => {
          params.turnTo(params.actionParams.currentPage + pages);
          listview.load();
          if (isReplacing) listview.showFromTop();
        };
        if (isReplacing) replaceRows(event.originalEvent, elem, load);
        else load();
      }),
    );
  turn('[data-item-id="load_more"] > *', 1);
  turn('[data-item-id="load_next"]', 1);
  turn('[data-item-id="load_prev"]', -1);
}
