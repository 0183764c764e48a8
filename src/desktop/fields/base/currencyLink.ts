import { isString } from '#core/values/kinds';
import type { FormModel } from '#forms/model/formModel';
import type { ValueAddress } from '#forms/model/modelData';
import { currencyOfAmount, followCurrency } from '#forms/values/numbers/linkedCurrency';
import type { Emitter } from '../../toolkit/base/emitter';

/** The id of the field with the currency, or its address in a row. It may also be a currency itself. */
export type CurrencyLink = string | ValueAddress;

interface LinkedField {
  model: FormModel;
  address: ValueAddress;
  linkedCurrComp?: CurrencyLink;
}

/** Returns where the currency of a field stands. The field's own row counts unless the link names one. */
const currencyAddress = ({
  linkedCurrComp: link,
  address,
}: Omit<LinkedField, 'model'>): Partial<ValueAddress> =>
  isString(link) || !link ? { ...address, itemId: link } : link;

/** Returns the linked currency, or the default one where none is chosen. */
export function currencyAt(field: LinkedField): string {
  const { itemId, ...row } = currencyAddress(field);
  return currencyOfAmount(field.model.md, itemId, row);
}

/** Runs the callback whenever the linked currency may have changed, for as long as the field lives. */
export function followLinkedCurrency(
  field: LinkedField & Pick<Emitter, 'own'>,
  callback: (isChosen: boolean) => void,
): void {
  const { itemId } = currencyAddress(field);
  if (itemId) field.own(followCurrency(field.model, itemId, callback));
}
