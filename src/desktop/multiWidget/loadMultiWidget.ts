import { preferences } from '#metadata/preferences/preferences';
import { loadContainer } from '#workspace/widgets/containerLoader';
import { containerMetadataRequest } from '#workspace/widgets/requests';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import { QMM } from '../widgets/multiView/multiViewModel';
import { sendForRecord } from '../widgets/multiView/sendForRecord';

/** In milliseconds. The panel is added to its frame first, as it is during a request. */
const cacheWait = 300;

function requestFor(widgetId: string) {
  const language = preferences.getPrimaryLang() ?? '';
  const { VER_NO, ...params } = containerMetadataRequest(widgetId, '', language).params ?? {};
  return { params };
}

interface Handlers {
  handle(record: WidgetRecord): void;
  handleMissing(): void;
  /** Says whether a child has already begun to load. */
  isLoading(childId: string): boolean;
}

/** Loads the record of a multi-widget, and then the views of the children that are not on show yet. */
export function loadMultiWidget(
  widgetId: string,
  { handle, handleMissing, isLoading }: Handlers,
): void {
  const source = {
    waits: { cache: cacheWait },
    request: requestFor(widgetId),
    send: sendForRecord,
    handleMissing,
    errors: {
      read: 'Error while fetching Multi Widget Metadata cached data',
      store: 'Error while storing Multi Widget Metadata  cache',
    },
  };
  loadContainer(
    widgetId,
    '',
    source,
    ({ md }) => {
      QMM.setMultiWidgetMd(md);
      handle(md);
    },
    (WIDGET_ID) => {
      if (QMM.isWidgetExist(WIDGET_ID) || isLoading(WIDGET_ID)) return;
      QMM.initAjaxReq({ params: { WIDGET_ID } });
    },
  );
}
