import { showErrorWin } from '#core/dialogs/errorWindow';
import { needs } from '#core/needs';
import type { RequestParams } from '#core/server/requestConfig';
import { encode, urlEncode } from '#core/values/encoding';
import type { ColumnState } from '#workspace/contract/listView';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { leaveForPrint } from '../../printing/printModels';
import { printRequest } from '../../printing/printRequest';

interface ShownList {
  widgetId: string;
  md: WidgetMetadata;
  /** Holds the fields of the list's last request. */
  request: RequestParams;
  /** Holds the columns as the user has arranged them. */
  states?: ColumnState[];
}

/** In a browser the rows come in a window of their own. The phone prints them at once. */
export function printList({ widgetId, md, request, states = [] }: ShownList): void {
  const params = { ...printRequest(request), _colProperties: encode(states) };
  const view = { md: md.md, viewId: md.getViewId(), states };
  if (needs.isHybrid) {
    import('./printOwnRows')
      .then(({ printOwnRows }) => printOwnRows(view, params))
      .catch(() => showErrorWin());
    return;
  }
  leaveForPrint({ params, [widgetId]: view });
  const query = urlEncode({ elementIdForConfirmationMsg: widgetId, VIEW_ID: view.viewId });
  open(`JqtbsPrint.html?${query}`, 'print', 'width=1000,height=700')?.focus();
}
