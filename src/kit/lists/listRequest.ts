import { VWEH } from '#core/registries/widgetEventHandlers';
import type { RequestParams } from '#core/server/requestConfig';
import { isEmpty, isFunction } from '#core/values/kinds';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { phoneRequests } from '../widgets/requests/phoneRequests';
import { viewRequest } from '../widgets/requests/viewRequest';
import type { ColumnFilter } from './filters/filterObject';
import type { ListFilters } from './filters/filterState';
import { showFilters } from './filters/requestFields';

interface ListSource {
  widgetId: string;
  viewMd: ViewMetadata;
  viewConf: WidgetOwner;
  filters: ListFilters;
  /** The scope of a lookup's handler. */
  renderer?: unknown;
  /** The additional fields of this kind of list. */
  fields?: RequestParams;
}

/** A lookup field opens its list with what the user has typed. It passes that on only once. */
export function lookupFilter(
  widgetId: string,
  request: RequestParams,
  renderer?: unknown,
): ColumnFilter | undefined {
  const handler = VWEH.getHandler(widgetId, 'LookupParamHandler');
  const filter = isFunction(handler) ? handler.call(renderer, request as never) : undefined;
  return isEmpty(filter) ? undefined : (filter as ColumnFilter);
}

/**
 * Returns the fields of every list's request, with the changes of business code. The list adds
 * page, sort and filters.
 */
export function listRequest(source: ListSource) {
  const { widgetId, viewMd, viewConf, filters, fields, renderer } = source;
  const request = viewRequest(phoneRequests.list, { widgetId, viewMd, viewConf, fields });
  showFilters(request, filters);
  const typed = lookupFilter(widgetId, request, renderer);
  if (typed) filters.doParams(typed);
  return request;
}
