import type { GridModel } from '../grid/recording';
import { clearModel } from '../grid/sentChanges';
import { serviceStore } from '../serviceStore';

/** Returns the unsaved changes. The object stays the same, since a grid may still write into it. */
export function unitModel(): GridModel {
  serviceStore.CONSUMABLE_MODEL_DATA ??= {};
  return serviceStore.CONSUMABLE_MODEL_DATA;
}

export const emptyModel = (): void => clearModel(unitModel());

/** The ids of rows that the user has added begin with this. The server doesn't know them. */
export const NEW_ROW = 'NEW';

/** Returns the rows that a save by the seller sends: the changed and the added ones. */
export const savedUnits = (model: GridModel) =>
  Object.entries(model).map(([rowId, entry]) => {
    const { dataModified: _, is_active, is_approved, slot, ...fields } = entry;
    const isNew = rowId.split('_')[0] === NEW_ROW;
    return {
      consumable_unit_data_id: isNew ? '-1' : rowId,
      is_active: isNew ? 'true' : String(is_active),
      is_approved: isNew ? 'true' : String(is_approved),
      slot: String(slot),
      consumable_unit_fields_data: fields,
    };
  });

/** Returns the rows that a review by the consignee sends, which can only change approvals. */
export const reviewedUnits = (model: GridModel) =>
  savedUnits(model).map(({ consumable_unit_data_id, is_approved, slot }) => ({
    consumable_unit_data_id,
    is_approved,
    slot,
  }));
