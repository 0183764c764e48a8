/*
 * Defines a list grid that draws its rows through `PagingGridView` and has a paging footer, and a
 * variant without locked columns. Importing the module registers both grid types, ties the view
 * type PAGING to the panel that creates the grid, and publishes both classes.
 */
import { publish } from '#core/registries/publish';
import { registerType } from '../../../toolkit/base/component';
import { registerView } from '../../registerView';
import '../footer/pagingFooter';
import { ListGrid } from '../grid/listGrid';
import type { ListGridSettings } from '../grid/listGridTypes';
import { ListViewPanel } from '../panel/listViewPanel';
import { PagingGridView } from './pagingGridView';

/** A list that grows as the user scrolls to its end. Its leading columns can be locked. */
export class PagingGrid extends ListGrid {
  protected override derive(settings: ListGridSettings): object {
    return {
      ...super.derive(settings),
      locksColumns: true,
      viewSettings: { fitting: { hasShares: true } },
      bbar: { xtype: 'pagingfooter', displayInfo: true, refreshButton: true },
    };
  }

  override initComponent(): void {
    // A view that is already set is kept. The superclass runs afterwards, so it finds this view in
    // place.
    this.view ??= new PagingGridView(this.viewSettings);
    super.initComponent();
  }
}

/** The same list without locked columns. */
class SimplePagingGrid extends PagingGrid {
  protected override derive(settings: ListGridSettings): object {
    // The override has to follow the spread, which brings `locksColumns: true` from the parent.
    return { ...super.derive(settings), locksColumns: false };
  }
}

registerType('paginggrid', PagingGrid);
registerType('simplepaginggrid', SimplePagingGrid);
registerView('PAGING', ListViewPanel);
publish('vq.listview.paginggrid', PagingGrid);
publish('varnel.listview.simplepaginggrid', SimplePagingGrid);
