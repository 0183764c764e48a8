/*
 * Links the currency chosen for a view with its grid, its requests and the place that shows it. A
 * choice by the user is first noted with the header under the widget and view, then the grid loads
 * again with it. In the other direction, setCurrency takes the currency of the view's metadata, or
 * the one it is handed, to the owner or else to the selector of the selected panel. The metadata
 * decides whether a view has a currency to show.
 */
import { preferences } from '#metadata/preferences/preferences';
import { isValidValueInStore } from '../building/partHeights';
import type { WidgetOwner } from '../owner';
import { type FilterableGrid, loadWith } from './filterableGrid';
import type { HeaderCurrency, MultiViewHeader } from './headerTypes';

/** Lets the user read the amounts of a view in another currency. */
export class CurrencyPart implements HeaderCurrency {
  constructor(private readonly header: MultiViewHeader) {}

  /** Also sets the currency for exports. */
  onCurrChange(currency: string): void {
    const { header } = this;
    const grid = header.getGridCmp() as FilterableGrid | undefined;
    if (!grid) return;
    // The key joins widget and view, such as W1_SYSTEM; export_grid looks the currency up under
    // the same key.
    header.ccySelectHandler(`${header.removeIdSuffix()}_${header.getSelectedViewId()}`, currency);
    loadWith(grid, { CURRENCY_CD: currency, RATECARD: preferences.getRateCard() });
  }

  getCurrencyInd(): boolean {
    return this.header.vmd?.VIEW_MD?.FLD_EQCCY_EXIST_IND === 'Y';
  }

  /** The frame has the selector of the currency, unless the view has a title bar of its own with one. */
  showCurrencyInd(): void {
    const { header, owner } = this;
    const isShown = this.getCurrencyInd();
    if (owner?.showCurrencyInd) {
      owner.showCurrencyInd(isShown);
      return;
    }
    const { ccySelector, headerElement } = header.getSelectedPanel() ?? {};
    if (!ccySelector || header.vmd?.VIEW_MD?.FLD_VIEW_TYPE !== 'LIST') return;
    if (headerElement) ccySelector.render(headerElement);
    ccySelector.setVisible(isShown && headerElement !== undefined);
    this.setCurrency();
  }

  setCurrency(chosen?: string): void {
    const { header, owner } = this;
    const rateCard = preferences.getRateCard() ?? '';
    // Null, an empty text, one space and "null" in upper or lower case all count as no rate card.
    if (['', ' ', 'NULL'].includes(rateCard.toUpperCase())) {
      owner?.setCurrency?.();
      return;
    }
    const ofView = this.getCurrencyValueForView();
    // Undefined stops here, but an empty text goes on and blanks the display.
    if (ofView === undefined) return;
    const currency = chosen ?? ofView;
    const selector = header.getSelectedPanel()?.ccySelector;
    if (owner?.setCurrency) owner.setCurrency(currency);
    else if (selector) {
      // A currency that the selector's store doesn't hold leaves the selector empty.
      selector.setValue(isValidValueInStore(selector.store, currency) ? currency : '');
    }
  }

  getCurrencyValueForView(): string | undefined {
    if (!this.getCurrencyInd()) return undefined;
    const [first] = this.header.vmd?.VIEW_MD?.ADDN_PREFS || [];
    return first?.PREF_REF_CCY ?? '';
  }

  private get owner(): WidgetOwner | undefined {
    return this.header.mvConf.owner as WidgetOwner | undefined;
  }
}
