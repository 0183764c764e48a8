import { isEmpty } from '#core/values/kinds';
import { keepOnPage } from '#forms/submission/standingForms';
import '#kit/leaving/answers';
import type { GridModel } from '../../grid/recording';
import { serviceStore } from '../../serviceStore';
import type { Side } from '../../sides';

/**
 * The unsaved changes of each diary, by the number of their contract. A user may have changed the logs of several
 * contracts, on both sides, and a save must only send those of one.
 */
const changes: Record<Side, Map<unknown, GridModel>> = { Seller: new Map(), Consignee: new Map() };

keepOnPage(() => Object.values(changes).some((models) => ![...models.values()].every(isEmpty)));

/** Returns the unsaved changes to the log of the chosen contract, and also sets them in the store. */
export function changesOf(side: Side): GridModel {
  const contract = serviceStore.SELECTED_ORDER?.contract?.number;
  const model = changes[side].get(contract) ?? {};
  changes[side].set(contract, model);
  serviceStore.LOG_MODEL_DATA = model;
  return model;
}
