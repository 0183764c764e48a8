import type { RequestConfig, RequestParams } from '#core/server/requestConfig';
import type { Flag } from '#core/values/flags';
import type { Version } from './widgetMetadata';

const requestFor = (action: string, widgetId: string, more?: RequestParams): RequestConfig => ({
  params: {
    INPUT_ACTION: action,
    PAGE_CODE_TYPE: 'VDF_CODE',
    PRODUCT_NAME: 'VARNEL',
    INPUT_PRODUCT: 'VARNEL',
    INPUT_SUB_PRODUCT: 'VARNEL',
    INPUT_FUNCTION_CODE: 'VSBLTY',
    WIDGET_ID: widgetId,
    ...more,
  },
  needsBody: true,
});

/** The server sends this about a widget apart from its view, at the top level of the answer. */
export interface BaseMetadata {
  /** "Y" shows the header. */
  WIDGET_HEADER_IND?: Flag;
  /** A number as text. */
  WGT_HT_IN_PIXELS?: string;
  /** "Y" for a widget that holds others. */
  CONTAINER_FLAG?: Flag;
  /** Holds the title or its key in the bundle. */
  WGT_DISPLAY_NM?: string;
  BUNDLE_KEY?: string;
}

/** Asks for a widget's base metadata. */
export const baseMetadataRequest = (widgetId: string) => requestFor('GET_WIDGET_MD', widgetId);

/** Asks how to draw a single widget's view. */
export const viewMetadataRequest = (widgetId: string) =>
  requestFor('INIT_HEADER_ACTION', widgetId, { __LISTVIEW_REQUEST: 'Y' });

/** Asks for a container widget's layout and children. */
export const containerMetadataRequest = (widgetId: string, version: Version, language: string) =>
  requestFor('INIT_MULTI_HEADER_ACTION', widgetId, {
    __LISTVIEW_REQUEST: 'Y',
    INPUT_LANGUAGE_ID: language,
    VER_NO: version,
  });
