import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { Row } from '../../../toolkit/data/row';
import type { PreparedLoad } from '../../../toolkit/data/store';
import { activeState, callHandler } from './callHandler';
import { emptyTextFor, refusalIn } from './emptyText';
import type { ListGrid } from './listGrid';

/**
 * The steps before and after each load of a list: the fields of the widget, the handlers of business code, the mask,
 * and the text if there are no records.
 */
export class LoadSteps {
  /** The text of the last answer. */
  private shownText = '';
  /** The newest load shows no mask. If a script reloads all the time, the user could never click on a row. */
  private isQuiet = false;

  constructor(private readonly grid: ListGrid) {
    const { store } = grid;
    grid.listen(store, 'beforeload', (_store, options: PreparedLoad, answer: unknown) =>
      this.prepare(options, answer),
    );
    grid.listen(store, 'loadstart', () => {
      this.isQuiet = grid.isFollowingUp === true;
      if (!this.isQuiet) grid.lmask.show();
    });
    grid.listen(store, 'load', (_store, rows: Row[], options: PreparedLoad) =>
      this.finish(rows, options),
    );
    // An answer without records may contain the reason.
    grid.listen(store, 'loadexception', (_store, options: PreparedLoad) =>
      this.finish([], options, !store.reader.lastAnswer),
    );
  }

  private prepare(options: PreparedLoad, answer: unknown): boolean {
    const { grid } = this;
    const { store, widgetId } = grid;
    grid.completeRequest(options.params);
    if (VWEH.getHandler(widgetId, VWEC.BEFORE_DATA_LOAD)) {
      grid.autoLoadStore = false;
      callHandler(grid, VWEC.BEFORE_DATA_LOAD, widgetId, store, activeState, answer);
    }
    return !store.cancelLoad;
  }

  private finish(rows: Row[], options: PreparedLoad, hasFailed = false): void {
    const { grid } = this;
    const { store, widgetId, owner, settling, tellsDrawing } = grid;
    // The frame of the widget fits its height to the records.
    owner?.mvConf?.fireEvent('resizeafterdatacall', store.getCount());
    callHandler(grid, VWEC.AFTER_DATA_LOAD, widgetId, options, activeState, rows);
    if (hasFailed) this.tellFailure();
    else this.showText();
    grid.later(settling, () => {
      if (!store.isLoading || this.isQuiet) grid.lmask.hide();
      if (tellsDrawing)
        callHandler(grid, VWEC.AFTER_TEMPLATE_LOAD, owner?.body, store, activeState);
    });
    delete store.baseParams.REFRESH_DATA;
    if (tellsDrawing) callHandler(grid, VWEC.BEFORE_TEMPLATE_LOAD, widgetId, store, activeState);
    owner?.mvConf?.loadHandler?.();
  }

  /** An empty list keeps the text of the last answer, if there was one. */
  private tellFailure(): void {
    const { view, failedLoad } = this.grid;
    view.showEmptyText(this.shownText);
    failedLoad.tell();
  }

  private showText(): void {
    const { store, widgetId, bundle, systemViewId, emptyText, view, failedLoad } = this.grid;
    const answer = store.reader.lastAnswer;
    failedLoad.end();
    // After a refusal, the user may not see the earlier records either.
    if (refusalIn(answer) && store.getCount()) store.removeAll();
    this.shownText = emptyTextFor({
      answer,
      isFiltered: Boolean(store.baseParams.IS_FILTER_FORM),
      widgetId,
      bundle,
      systemViewId,
      emptyText,
    });
    // The text also shows if the list loses its last record later.
    view.showEmptyText(this.shownText);
  }
}
