import type { RequestParams } from '#core/server/requestConfig';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { webRequests } from '#kit/widgets/requests/webRequests';
import type { WebView } from '../shared/webView';

/** These fields say which form, and which part of it, a request is for. A link must not set them. */
const ofFramework = ['FORM_ID', 'ADD_DATA_ITEM_IDS', 'ADD_DATA_ITEM_COUNT'];

/** These members of a widget are objects and functions of the page. */
const ofWidget = ['md', 'viewConf', 'rb', 'callback', 'layoutScope'];

const without = (fields: object = {}, names: string[]): RequestParams =>
  Object.fromEntries(Object.entries(fields).filter(([name]) => !names.includes(name)));

/** Returns the fields of the form's requests. Where both give a field, the address wins over business code. */
export const formParameters = ({ viewConf, uData }: WebView): RequestParams =>
  viewRequest(webRequests.formParameters, { viewConf, uData: without(uData, ofFramework) });

/**
 * Returns the parameters that a widget inside the form takes as its members. Those of the address only go with its
 * requests, since anybody can write a link.
 */
export const widgetParameters = (parameters?: object, uData: object = {}): RequestParams =>
  without(parameters, [...ofWidget, ...Object.keys(uData)]);
