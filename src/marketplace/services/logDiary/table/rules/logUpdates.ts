import type { GridModel, ModelEntry } from '../../../grid/recording';
import type { Side } from '../../../sides';

/** The columns that each side sends. Neither sends the comments of the other. */
const columnsOf = {
  Seller: { comments: 'seller_comments', others: 'seller_entered_data' },
  Consignee: { comments: 'consignee_comments', others: 'consignee_approved_data' },
};

/** A column that the row lacks is not sent. */
const flagText = (value: unknown) => (value === undefined ? undefined : String(value));

function logUpdate(side: Side, rowId: string, entry: ModelEntry): Record<string, unknown> {
  const {
    dataModified,
    service_log_id,
    isActive,
    sla_required,
    sla_clause,
    sla_instance,
    sla_amount,
    crac_deduction_amount,
    seller_comments,
    consignee_comments,
    ...others
  } = entry;
  const { comments, others: othersField } = columnsOf[side];
  return {
    crac_deduction_amount,
    sla_clause_id: sla_clause,
    sla_instance,
    sla_amount,
    sla_required: flagText(sla_required),
    is_delivered: flagText(isActive),
    [comments]: entry[comments],
    [othersField]: others,
    service_log_id: rowId,
  };
}

/** Returns the list of changed rows that a save sends. The model stays as it is. */
export const logUpdates = (side: Side, model: GridModel): Record<string, unknown>[] =>
  Object.entries(model)
    .sort(([one], [other]) => Number(one) - Number(other))
    .map(([rowId, entry]) => logUpdate(side, rowId, entry));
