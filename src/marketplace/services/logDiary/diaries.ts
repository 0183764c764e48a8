import type { Side } from '../sides';

export interface Diary {
  side: Side;
  widgetId: string;
  /** The operation for saving, and its field for the list of changed rows. */
  save: { operation: string; field: string };
  /** The operation that submits a week for this side. */
  submission: string;
  questionId: string;
  /** The message for a save without an answer. */
  lostSave: string;
}

/** Both parties edit the same table. These are the differences outside its cells. */
export const diaries: Record<Side, Diary> = {
  Seller: {
    side: 'Seller',
    widgetId: 'LOG_DIARY',
    save: { operation: 'UPDATE_SERVICE_LOGSHEET_SELLER_DATA', field: 'seller_entered_data' },
    submission: 'SUBMIT_SELLER_AGGREGATE_CYCLE',
    questionId: 'logDiaryModal',
    lostSave: 'Error while updating Service Logs',
  },
  Consignee: {
    side: 'Consignee',
    widgetId: 'CONSIGNEE_LOG_DIARY',
    save: {
      operation: 'UPDATE_SERVICE_AGGREGATE_CYCLE_CONSIGNEE_APPROVED_DATA',
      field: 'consignee_approved_data',
    },
    submission: 'SUBMIT_CONSIGNEE_AGGREGATE_CYCLE',
    questionId: 'consigneeLogDiaryModal',
    lostSave: 'Error while updating Comments',
  },
};
