import type { Feature } from '../../core/feature';
import { baseMetadata } from '../../core/sync/baseMetadata';
import { listData, shownData } from './lists';
import {
  removePreferences,
  removeState,
  saveNewPreferences,
  savePreferences,
  saveState,
} from './savedViews/changes';
import { viewDefinition, widgetMetadata } from './savedViews/savedViews';
import texts from './texts.json';

/** Serves the widgets of all features: metadata, records and saved views. */
export const views: Feature = {
  texts,
  actions: {
    'GET_WIDGET_MD / VDF_CODE': ({ WIDGET_ID = '' }, { widgets }) =>
      baseMetadata(widgets.get(WIDGET_ID)),
    'INIT_HEADER_ACTION / VDF_CODE': widgetMetadata,
    'INIT_MULTI_HEADER_ACTION / VDF_CODE': widgetMetadata,
    'INIT_DATA_ACTION / VDF_CODE': shownData,
    'PRINT_ACTION / VDF_CODE': listData,
    'INIT_VIEW / VDF_CODE': viewDefinition,
    // The sample doesn't cache records for a widget, so there is nothing to clear.
    'CLEAR_EHCACHE_DATA_ACTION / VDF_CODE': () => ({}),
    'PREF_SAVE_ACTION / WIDGET_PREFERENCE': saveState,
    'PREF_DELETE_ACTION / WIDGET_PREFERENCE': removeState,
    'PREF_SAVE_ACTION / VDF_CODE': savePreferences,
    'PREF_SAVE_NEW_ACTION / VDF_CODE': saveNewPreferences,
    'PREF_DELETE_ACTION / VDF_CODE': removePreferences,
  },
};
