import { currencyOrDefault } from '#core/numbers/currencies';
import { isString } from '#core/values/kinds';
import type { FormModel } from '#forms/model/formModel';
import type { ValueAddress } from '#forms/model/modelData';
import { followCurrency, linkedCurrency } from '#forms/values/numbers/linkedCurrency';
import { selectKey } from '#forms/values/options/optionList';
import type { Emitter } from '../../toolkit/base/emitter';

/** Names the field with the currency, or its place in a row. It may also be a currency itself. */
export type CurrencyLink = string | ValueAddress;

interface LinkedField {
  model: FormModel;
  address: ValueAddress;
  linkedCurrComp?: CurrencyLink;
}

/** Returns where the currency of a field stands. The field's own row counts unless the link names one. */
const currencyPlace = ({
  linkedCurrComp: link,
  address,
}: Omit<LinkedField, 'model'>): Partial<ValueAddress> =>
  isString(link) || !link ? { ...address, itemId: link } : link;

/**
 * Returns the linked currency, or the default one where none is chosen. The default one never stands in for a
 * chosen currency that the server has not listed, or the amount would be one of other money.
 */
export function currencyAt(field: LinkedField): string {
  const { itemId, ...row } = currencyPlace(field);
  const linked = linkedCurrency(field.model.md, itemId, row);
  const isChosen = linked && ![itemId, selectKey].includes(linked);
  return isChosen ? linked : currencyOrDefault(linked);
}

/** Runs the callback whenever the linked currency may have changed, for as long as the field lives. */
export function followLinkedCurrency(
  field: LinkedField & Pick<Emitter, 'own'>,
  callback: (isChosen: boolean) => void,
): void {
  const { itemId } = currencyPlace(field);
  if (itemId) field.own(followCurrency(field.model, itemId, callback));
}
