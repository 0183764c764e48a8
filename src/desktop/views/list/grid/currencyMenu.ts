import { takeStep } from '#core/leaving/leaving';
import { isString } from '#core/values/kinds';
import { controlsIn } from '#kit/document/markup/controls';
import { preferences } from '#metadata/preferences/preferences';
import { getPreferredCurrency, parseRawData } from '#workspace/utilities/currencies';
import type { Component } from '../../../toolkit/base/component';
import { Menu } from '../../../toolkit/menu/menu';
import type { MenuItem } from '../../../toolkit/menu/menuItem';
import type { MenuLike } from '../../../toolkit/menu/menuTypes';
import { ownMenu } from '../../../toolkit/menu/ownMenu';
import { type CurrencyColumn, currencyText, equivalentId } from '../panel/currencyHeader';
import type { ListGrid } from './listGrid';

/**
 * Passes the currency of the list to the title bar and the exports of the widget. Without one, they use that of the
 * view.
 */
export function tellCurrency(grid: ListGrid, currency?: string): void {
  grid.fireEvent('currencychange', `${grid.widgetId}_${grid.view_id}`, currency);
}

/** Sets the currency in which the server returns the amounts. It converts them by the user's rate card. */
export function setCurrency({ store }: ListGrid, currency: string | null): void {
  store.baseParams.CURRENCY_CD = currency;
  if (currency) store.baseParams.RATECARD = preferences.getRateCard();
}

/** Lets the user choose another currency for the column with the amounts in their own one. */
export class CurrencyMenu {
  private menu?: MenuLike;
  private readonly usual = preferences.getEquivalentCurrency() ?? '';
  /** The currency of the amounts on show. Until the user chooses another, it is their own. */
  private held = this.usual;
  /** The currency in the request for these amounts, if it had one. */
  private heldCode?: string;
  /** True if the load with the last chosen currency has failed. The next load requests it again. */
  private hasFailed = false;

  constructor(private readonly grid: ListGrid) {
    grid.on('headerclick', (_grid, _column, event: Event) => {
      const isOurs = this.button?.contains(event.target as Node);
      if (isOurs) grid.eqlCcyhandler();
      return !isOurs;
    });
    // The user can also choose the currency in the widget's header.
    grid.listen(grid.store, 'load', () => {
      this.heldCode = this.chosenCode;
      if (this.hasFailed) tellCurrency(grid, this.heldCode);
      this.hasFailed = false;
      // There the user can also return to their own currency, for which requests have no code.
      const currency = this.heldCode || (this.held !== this.usual && getPreferredCurrency());
      if (!currency) return;
      this.held = currency;
      this.show(this.held);
    });
    // The amounts haven't changed. Nothing may be returned here, since that could stop the event.
    grid.listen(grid.store, 'loadexception', () => {
      this.show(this.held);
      if (this.chosenCode === this.heldCode) return;
      this.hasFailed = true;
      tellCurrency(grid, this.heldCode);
    });
  }

  open(): void {
    const { button, grid } = this;
    const currencies = parseRawData(preferences.getRatecardCurrencies() ?? []);
    if (!button || !currencies.length) return;
    const handler = (item: Component, event: Event) =>
      takeStep(() => grid.eqvtHeaderClicked(item as MenuItem, event), grid.element, true);
    const items = currencies.map(([text]) => ({ text, handler }));
    this.menu ??= ownMenu(grid, new Menu({ minWidth: 50, items }));
    this.menu?.showAt(button);
  }

  choose(currency: string): void {
    const { grid } = this;
    tellCurrency(grid, currency);
    setCurrency(grid, currency);
    grid.selectedCcy = currency;
    if (grid.updateCcyInHeader(currency)) grid.refresh();
    grid.fireEvent('statechange', grid);
  }

  /** Shows the currency in the header. Says whether it has changed. */
  show(currency: string): boolean {
    const { cm } = this.grid;
    const column = cm.columnById(equivalentId) as CurrencyColumn | undefined;
    const label = this.find('SPAN');
    if (!column || (label?.textContent ?? currencyText(column)).includes(currency)) return false;
    column.currency = currency;
    if (label) label.textContent = currencyText(column);
    // A narrow list has no such header, but shows it in the tips of its rows.
    else cm.fireEvent('headerchange', cm, cm.columns.indexOf(column), column.header);
    return true;
  }

  /** The currency that goes with each load. */
  private get chosenCode(): string | undefined {
    const { CURRENCY_CD } = this.grid.store.baseParams;
    return isString(CURRENCY_CD) ? CURRENCY_CD : undefined;
  }

  private get button(): HTMLElement | undefined {
    return this.find('IMG');
  }

  /** Searches only in this grid, since a window may show the same widget with the same ids. */
  private find(part: 'SPAN' | 'IMG'): HTMLElement | undefined {
    const { id, element } = this.grid;
    return element && controlsIn(element, `#${CSS.escape(`${id}_${part}_$$$`)}`)[0];
  }
}
