import { currencyOrDefault, knownCurrency } from '#core/numbers/currencies';
import { isEmpty, isObject } from '#core/values/kinds';
import { VFEC } from '../../formEvents';
import type { FormModel } from '../../model/formModel';
import { isInRow, type ModelData, readValue, type ValueAddress } from '../../model/modelData';
import { selectKey } from '../options/optionList';

type RowAddress = Omit<ValueAddress, 'itemId'>;
/** Hears whether the user or code has chosen another currency. Otherwise it was filled in silently, or loaded. */
type Follower = (isChosen: boolean) => void;
type Followers = Map<string, Set<Follower>>;

function valueInRow(data: ModelData, itemId: string, row: RowAddress): unknown {
  if (!isInRow(row)) return undefined;
  const rows = data[row.multiFormId];
  // A read would add a list for an item that the sub-form does not have.
  if (isObject(rows) && !(itemId in rows)) return undefined;
  return readValue(data, { itemId, index: row.index, multiFormId: row.multiFormId });
}

/** The form around a row, by the data of the row's own form. */
const outerModels = new WeakMap<ModelData, FormModel>();

/** Lets the amounts of a row that is shown in a form of its own follow a currency outside the row. */
export function joinOuterForm(row: ModelData, outer: FormModel): void {
  outerModels.set(row, outer);
}

/** Looks in the amount's own row first. Where the model holds nothing, the setting is the code. */
export function linkedCurrency(
  data: ModelData,
  linkedCurrComp: string | undefined,
  row: RowAddress = {},
): string | undefined {
  if (!linkedCurrComp) return undefined;
  const values = [
    valueInRow(data, linkedCurrComp, row),
    data[linkedCurrComp],
    outerModels.get(data)?.md[linkedCurrComp],
  ];
  return String(values.find((value) => !isEmpty(value)) ?? linkedCurrComp);
}

/** Returns the currency that is chosen in the linked field, or that the setting itself names. */
export function chosenCurrency(...given: Parameters<typeof linkedCurrency>): string | undefined {
  const linked = linkedCurrency(...given)?.trim();
  if (!linked || linked === selectKey) return undefined;
  return linked === given[1] ? knownCurrency(linked) : linked;
}

/**
 * Returns the currency of an amount, which is the default one where none is chosen. That one never stands in for
 * a chosen currency that the server has not listed, or the amount would be one of other money.
 */
export const currencyOfAmount = (...given: Parameters<typeof linkedCurrency>): string =>
  chosenCurrency(...given) ?? currencyOrDefault();

const followersByModel = new WeakMap<FormModel, Followers>();

/** Lets the amounts follow a value that was written into the model without an event. */
export function notifyAmounts(model: FormModel, itemId: string, isChosen = false): void {
  for (const callback of followersByModel.get(model)?.get(itemId) ?? []) callback(isChosen);
}

/** One listener serves all amounts of a form, so a change of any other field reaches none of them. */
function listenTo(model: FormModel): Followers {
  const followers: Followers = new Map();
  for (const event of [VFEC.CHANGE, VFEC.APP_CHANGE]) {
    model.on(event, (_event, itemId) => notifyAmounts(model, itemId, true));
  }
  model.on(VFEC.MODEL_DATA_CHANGE, () => {
    for (const itemId of followers.keys()) notifyAmounts(model, itemId);
  });
  followersByModel.set(model, followers);
  return followers;
}

/** Runs the callback whenever the linked field may have changed. Returns the function that stops it. */
export function followCurrency(
  model: FormModel,
  linkedCurrComp: string,
  callback: Follower,
): () => void {
  const followers = followersByModel.get(model) ?? listenTo(model);
  const callbacks = followers.get(linkedCurrComp) ?? new Set();
  followers.set(linkedCurrComp, callbacks.add(callback));
  return () => callbacks.delete(callback);
}
