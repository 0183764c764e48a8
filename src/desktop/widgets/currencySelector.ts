import { frameworkText } from '#core/texts/frameworkText';
import { getCCYSelectorData } from '#workspace/utilities/currencies';
import { Store } from '../toolkit/data/store';
import { DropDown } from '../toolkit/fields/dropDown';

/** Offers the currencies in which the user can read a view. It stands in a title bar, hidden at first. */
export function createCurrencySelector(choose: (currency: string) => void): DropDown {
  const store = new Store({
    fields: ['rateCurrkey', 'rateCurrValue'],
    data: getCCYSelectorData(),
  });
  const selector = new DropDown({
    cls: 'x-panel-combo',
    hidden: true,
    width: 180,
    store,
    valueField: 'rateCurrkey',
    displayField: 'rateCurrValue',
    listsAll: true,
    emptyText: frameworkText('SELECT_CURRENCY'),
    selectOnFocus: true,
  });
  selector.own(() => store.destroy());
  selector.on('select', () => choose(String(selector.getValue())));
  return selector;
}
