import type { Side } from '../sides';

export interface Diary {
  side: Side;
  widgetId: string;
  /** Saves the list of changed rows, which travels in the field. */
  save: { operation: string; field: string };
  /** Ends the side's work on a week. */
  submission: string;
  questionId: string;
  /** Is shown when a save got no answer. */
  lostSave: string;
}

/** Both parties work on the same table. This is what differs outside its cells. */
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
