import type { ListRenderDataReady } from './renderState';

/** Binds the controls below the rows. They do nothing while records are loading. */
export function bindPaging({ listview }: ListRenderDataReady): void {
  const turn = (selector: string, pages: number, isGrowing = false) =>
    listview.listen('click', selector, (event) => {
      event.preventDefault();
      const { params, model } = listview;
      const step = params.turnTo(params.actionParams.currentPage + pages);
      if (model.isRunning) return;
      listview.load(step, { isGrowing });
      if (!isGrowing) listview.showFromTop();
    });
  turn('[data-item-id="load_more"] > *', 1, true);
  turn('[data-item-id="load_next"]', 1);
  turn('[data-item-id="load_prev"]', -1);
}
