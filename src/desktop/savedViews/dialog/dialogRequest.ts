import type { RequestParams } from '#core/server/requestConfig';
import { savedViewRequests } from '#kit/views/savedViews/requests';

export type PreferenceAction = 'PREF_SAVE_ACTION' | 'PREF_UPDATE_ACTION' | 'PREF_DELETE_ACTION';

interface Change {
  widgetId: string;
  systemViewId?: string;
  /** The id of the view that is replaced or removed. */
  viewId: string;
  /** The name of a new view. */
  name: string;
  /** The arrangement of the grid. A removal doesn't need it. */
  state?: string;
}

/**
 * Returns the fields of a change. The framework itself stores these views, whatever the product of their records is.
 */
export function dialogRequest(action: PreferenceAction, change: Change): RequestParams {
  const { widgetId, systemViewId: SYSTEM_VIEW_ID, viewId, name, state = '' } = change;
  const framework = {
    PRODUCT_CODE: 'VARNEL',
    SUB_PRODUCT_CODE: 'VARNEL',
    FUNCTION_CODE: 'VSBLTY',
    SYSTEM_VIEW_ID,
  };
  if (action === 'PREF_SAVE_ACTION') {
    return savedViewRequests.save(framework, widgetId, name, state);
  }
  if (action === 'PREF_UPDATE_ACTION') {
    return savedViewRequests.update(framework, widgetId, viewId, state);
  }
  return savedViewRequests.remove(framework, widgetId, viewId, state);
}
