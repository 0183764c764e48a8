import { everyTap } from '#kit/document/gestures/repeatedTap';
import type { ListRenderDataReady } from './renderState';

/** Binds the controls below the rows. They do nothing while records are loading. */
export function bindPaging({ listview }: ListRenderDataReady): void {
  const turn = (selector: string, pages: number) =>
    listview.listen(
      'click',
      selector,
      everyTap((event) => {
        event.preventDefault();
        const { params, model } = listview;
        if (model.isRunning) return;
        params.turnTo(params.actionParams.currentPage + pages);
        listview.load();
        if (listview.settings.viewType === 'LIST') listview.showFromTop();
      }),
    );
  turn('[data-item-id="load_more"] > *', 1);
  turn('[data-item-id="load_next"]', 1);
  turn('[data-item-id="load_prev"]', -1);
}
