import { isEmpty } from '#core/values/kinds';
import { keepOnPage } from '#forms/submission/standingForms';
import '#kit/document/formsOnScreen';
import type { GridModel } from '../../grid/recording';
import { serviceStore } from '../../serviceStore';
import type { Side } from '../../sides';

/** The unsaved changes of each diary. A user may have both, and a save must only send those of one. */
const changes: Record<Side, GridModel> = { Seller: {}, Consignee: {} };

keepOnPage(() => !Object.values(changes).every(isEmpty));

/** Returns the unsaved changes of a diary, and also sets them in the store. */
export function changesOf(side: Side): GridModel {
  serviceStore.LOG_MODEL_DATA = changes[side];
  return changes[side];
}
