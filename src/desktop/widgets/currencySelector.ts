import { frameworkText } from '#core/texts/frameworkText';
import { getCCYSelectorData } from '#workspace/utilities/currencies';
import { Store } from '../toolkit/data/store';
import { DropDown } from '../toolkit/fields/dropDown';

/** Makes the selector for the currency of a view. It stands in a title bar and is hidden at first. */
export function createCurrencySelector(choose: (currency: string) => void): DropDown {
  const currencies = getCCYSelectorData();
  const noCurrency = frameworkText('LBL_NO_CURRENCY', 'No Currency Available');
  const store = new Store({
    fields: ['rateCurrkey', 'rateCurrValue'],
    data: currencies.length ? currencies : [[noCurrency, noCurrency]],
  });
  const selector = new DropDown({
    cls: 'x-panel-combo',
    name: 'state',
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
