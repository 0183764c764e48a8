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
  mustHave: 'response',
});

/**
 * The server's information on a widget apart from its view. It is at the top level of the answer.
 */
export interface BaseMetadata {
  /** With "Y", the header is visible. */
  WIDGET_HEADER_IND?: Flag;
  /** A number as text. */
  WGT_HT_IN_PIXELS?: string;
  /** "Y" for a container widget. */
  CONTAINER_FLAG?: Flag;
  /** The title, or its key in the bundle. */
  WGT_DISPLAY_NM?: string;
  BUNDLE_KEY?: string;
}

/** Requests a widget's base metadata. */
export const baseMetadataRequest = (widgetId: string): RequestConfig => ({
  ...requestFor('GET_WIDGET_MD', widgetId),
  mustHave: 'content',
});

/** Requests the metadata of a single widget's view. */
export const viewMetadataRequest = (widgetId: string) =>
  requestFor('INIT_HEADER_ACTION', widgetId, { __LISTVIEW_REQUEST: 'Y' });

/** Requests a container widget's layout and children. */
export const containerMetadataRequest = (widgetId: string, version: Version, language: string) =>
  requestFor('INIT_MULTI_HEADER_ACTION', widgetId, {
    __LISTVIEW_REQUEST: 'Y',
    INPUT_LANGUAGE_ID: language,
    VER_NO: version,
  });
