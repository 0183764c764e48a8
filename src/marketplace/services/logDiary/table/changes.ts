import type { GridModel } from '../../grid/recording';
import { serviceStore } from '../../serviceStore';
import type { Side } from '../../sides';

/** A user may have both diaries. What was changed in one must not go into a save of the other. */
const changes: Record<Side, GridModel> = { Seller: {}, Consignee: {} };

/** Returns the unsaved changes of a diary, and puts them into the store. */
export function changesOf(side: Side): GridModel {
  serviceStore.LOG_MODEL_DATA = changes[side];
  return changes[side];
}
