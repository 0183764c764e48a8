import { type Outcome, outcomeOf } from '#core/server/outcome';
import type { RequestParams } from '#core/server/requestConfig';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { dataAction } from '../../widgets/requests/dataAction';

const change = (view: ViewMetadata, action: string, more: RequestParams): RequestParams => ({
  ...dataAction(view),
  PAGE_CODE_TYPE: 'WIDGET_PREFERENCE',
  INPUT_ACTION: action,
  SYSTEM_VIEW_ID: view.SYSTEM_VIEW_ID,
  ...more,
});

/** Each request includes the product and the function of the current view. */
export const savedViewRequests = {
  save: (view: ViewMetadata, WIDGET_ID: string, VIEW_DISPLAY_NM: string, JSON_DATA: string) =>
    change(view, 'PREF_SAVE_ACTION', { WIDGET_ID, VIEW_DISPLAY_NM, JSON_DATA }),

  update: (view: ViewMetadata, WIDGET_ID: string, VIEW_ID: string, JSON_DATA: string) =>
    change(view, 'PREF_SAVE_ACTION', { PRODUCT_NAME: 'VARNEL', WIDGET_ID, VIEW_ID, JSON_DATA }),

  /** The arrangement of the view is optional. */
  remove: (view: ViewMetadata, WIDGET_ID: string, VIEW_ID: string, JSON_DATA?: string) =>
    change(view, 'PREF_DELETE_ACTION', {
      PRODUCT_NAME: 'VARNEL',
      WIDGET_ID,
      VIEW_ID,
      ...(JSON_DATA && { JSON_DATA }),
    }),

  /** Asks how to draw a view that has been saved. */
  load: (view: ViewMetadata, WIDGET_ID: string, VIEW_ID: string): RequestParams => ({
    ...dataAction(view),
    INPUT_ACTION: 'INIT_VIEW',
    WIDGET_ID,
    VIEW_ID,
    __LISTVIEW_REQUEST: 'Y',
    __PIGGYBACKREQUEST: 'Y',
    INPUT_LANGUAGE_ID: 'en_US',
  }),
};

/** The server answers with this when a view is saved, updated or removed. */
export interface ChangeAnswer {
  success?: unknown;
  VIEW_ID?: string;
  WIDGET_ID?: string;
  SYSTEM_VIEW_ID?: string;
  /** The reason of a refusal. */
  ERR_MESS?: string;
}

/** An answer with the id of a view is a success, even without the flag. */
export const changeOutcome = ({ success, VIEW_ID, ERR_MESS }: ChangeAnswer): Outcome =>
  outcomeOf({ code: VIEW_ID ? 'SUCCESS' : success, reason: ERR_MESS });
