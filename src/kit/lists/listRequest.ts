import { VWEH } from '#core/registries/widgetEventHandlers';
import type { RequestParams } from '#core/server/requestConfig';
import { stringToBoolean } from '#core/values/flags';
import { isEmpty, isFunction } from '#core/values/kinds';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { widgetRequest } from '../widgets/widgetRequest';
import type { ColumnFilter } from './filters/filterObject';
import type { ListFilters } from './filters/filterState';
import { takeFilters } from './filters/requestFields';

interface ListSource {
  widgetId: string;
  viewMd: ViewMetadata;
  viewConf: WidgetOwner;
  filters: ListFilters;
  /** This kind of list sends these fields beside the common ones. */
  fields?: RequestParams;
}

/** A lookup field opens its list with what the user has typed. */
function takeLookupFilter(widgetId: string, request: RequestParams, filters: ListFilters): void {
  const handler = VWEH.getHandler(widgetId, 'LookupParamHandler');
  const filter = isFunction(handler) ? handler(request as never) : undefined;
  if (!isEmpty(filter)) filters.doParams(filter as ColumnFilter);
}

/**
 * Returns what every list sends, with the changes of business code. The list adds page, sort and
 * filters.
 */
export function listRequest({ widgetId, viewMd, viewConf, filters, fields }: ListSource) {
  const request = widgetRequest({
    widgetId,
    viewMd,
    viewConf,
    fields: { VIEW_ID: viewMd.VIEW_ID, ...fields },
  });
  if (stringToBoolean(request.showFilterBadge)) takeFilters(request, filters);
  takeLookupFilter(widgetId, request, filters);
  return request;
}
