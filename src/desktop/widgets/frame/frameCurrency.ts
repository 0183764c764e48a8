import { frameworkText } from '#core/texts/frameworkText';
import { isString } from '#core/values/kinds';
import { preferences } from '#metadata/preferences/preferences';
import { getPreferredCurrency, parseRawData } from '#workspace/utilities/currencies';
import type { DropDown } from '../../toolkit/fields/dropDown';
import { isValidValueInStore } from '../building/partHeights';
import type { Portlet } from './portlet';

/** The server sends a missing rate card in several forms. */
const isMissing = (rateCard: string | null): boolean =>
  ['', ' ', 'NULL'].includes((rateCard ?? '').toUpperCase());

const isConvertible = (currency: string | null): boolean =>
  parseRawData(preferences.getRatecardCurrencies() ?? []).some(([value]) => value === currency);

/** Lets the user choose, in the title bar of a frame, in which currency its widget shows amounts. */
export class FrameCurrency {
  private selector?: DropDown;

  constructor(private readonly frame: Portlet) {}

  show(isShown: boolean): void {
    if (!isShown && !this.selector) return;
    this.findSelector()?.setVisible(isShown);
  }

  /** Sets the currency, or none if there is no rate card. */
  set(currency?: string): void {
    const selector = this.findSelector();
    if (!selector) return;
    if (isMissing(preferences.getRateCard())) {
      selector.markInvalid(frameworkText('CURRENCY_SELECT'));
      return;
    }
    if (!isString(currency)) return;
    // An error with the currency of the last view doesn't concern this one.
    selector.clearInvalid();
    const isKnown = isValidValueInStore(selector.store, currency);
    // The first row has an empty key, so an empty text would choose that.
    selector.setValue(isKnown ? currency : undefined);
    if (!isKnown) selector.markInvalid(frameworkText('CURRENCY_INVALID'));
    else if (!currency.trim() && !isConvertible(getPreferredCurrency())) {
      selector.markInvalid(frameworkText('NO_CURR_CONVERSION'));
    }
  }

  /** Returns the selector, and at first adds it before the tools. A frame without a title bar has none. */
  private findSelector(): DropDown | undefined {
    const { frame } = this;
    const { headerElement } = frame;
    if (!headerElement || frame.isDestroyed) return undefined;
    if (!this.selector) {
      const selector = frame.getCcySelectorComp();
      selector.render(headerElement, headerElement.lastElementChild);
      frame.own(() => selector.destroy());
      this.selector = selector;
    }
    return this.selector;
  }
}
