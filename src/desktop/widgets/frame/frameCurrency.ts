import { frameworkText } from '#core/texts/frameworkText';
import { isString } from '#core/values/kinds';
import { preferences } from '#metadata/preferences/preferences';
import { getPreferredCurrency, parseRawData } from '#workspace/utilities/currencies';
import type { DropDown } from '../../toolkit/fields/dropDown';
import { isValidValueInStore } from '../building/partHeights';
import type { Portlet } from './portlet';

/** The server writes a missing rate card in several ways. */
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
    this.place()?.setVisible(isShown);
  }

  /** Is called with nothing when there is no rate card. */
  set(currency?: string): void {
    const selector = this.place();
    if (!selector) return;
    if (isMissing(preferences.getRateCard())) {
      selector.markInvalid(frameworkText('CURRENCY_SELECT'));
      return;
    }
    if (!isString(currency)) return;
    // What was wrong with the currency of the last view says nothing of this one.
    selector.clearInvalid();
    const isKnown = isValidValueInStore(selector.store, currency);
    // The first row has the empty key, so an empty text would choose that.
    selector.setValue(isKnown ? currency : undefined);
    if (!isKnown) selector.markInvalid(frameworkText('CURRENCY_INVALID'));
    else if (!currency.trim() && !isConvertible(getPreferredCurrency())) {
      selector.markInvalid(frameworkText('NO_CURR_CONVERSION'));
    }
  }

  /** Returns the selector, which stands before the tools. A frame without a title bar has none. */
  private place(): DropDown | undefined {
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
