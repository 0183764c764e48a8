import { frameworkText } from '#core/texts/frameworkText';
import { getCCYSelectorData } from '#workspace/utilities/currencies';
import { Store } from '../toolkit/data/store';
import { DropDown } from '../toolkit/fields/dropDown';
import type { MultiViewHeader } from './header/headerTypes';

/** Makes the selector for the currency of the view that a header shows. It stands in a title bar and is hidden at first. */
export function createCurrencySelector(
  shownHeader: () => Pick<MultiViewHeader, 'replaceRecords'> | undefined,
  choose: (currency: string) => void,
): DropDown {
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
  let standing: unknown;
  selector.on('beforeselect', () => {
    standing = selector.getValue();
  });
  selector.on('select', () => {
    const chosen = selector.getValue();
    // The amounts stay as they are until the user agrees to lose what they have entered beside them.
    selector.setValue(standing);
    shownHeader()?.replaceRecords(() => {
      selector.setValue(chosen);
      choose(String(chosen));
    });
  });
  return selector;
}
