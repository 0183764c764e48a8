import 'templates:jqtbs_UITEMPLATES';
import { VWEH } from '../src/core/registries/widgetEventHandlers';
import '../src/kit/viewBase';
import { preferences } from '../src/metadata/preferences/preferences';
import { PagingGridView } from '../src/phone/lists/paging/pagingGridView';
import '../src/workspace/templates/templateManager';
import { vq } from '../src/core/root';
import { WidgetMetadata } from '../src/workspace/widgets/widgetMetadata';
import { columns, pageSize, records } from './records';

preferences.setLoadCompiledTemplate(true);
vq.templateManager.reInitIsJsFile();
Object.assign(globalThis, {
  WUXDOWNLOADMGR: { requestScripts: (_: unknown, callback: () => void) => callback() },
});

const VIEW_MD = {
  VIEW_ID: 'V1',
  FLD_VIEW_TYPE: 'PAGING',
  FLD_RECORDS_PER_PAGE: String(pageSize),
  FLD_COLUMN_LIST: columns.map((id) => ({
    FLD_COLUMN_ID: id,
    FLD_COLUMN_DISPLAY_NAME_KEY: id,
    FLD_DATA_TYPE: 'string',
    FLD_SORTABLE_IND: 'Y',
  })),
};

let isEmptied = false;
let drawn = () => {};

/** Business code may answer in place of the server. */
VWEH.registerHandler('L1', 'beforeDataLoad', (_id, fields, _state, answer) => {
  const { start, limit, sort } = fields;
  const ordered = sort === 'ALL' ? records : [...records].reverse();
  const ALL_RECORDS = isEmptied ? [] : ordered.slice(start, start + limit);
  const ADDITIONAL_DATA = { TOTAL_NUM_RECORDS: isEmptied ? 0 : records.length };
  answer({ response: { value: { ALL_RECORDS, ADDITIONAL_DATA }, cancelLoad: true } });
});
VWEH.registerHandler('L1', 'aftertemplateload', () => drawn());

const viewConf = {
  WIDGET_ID: 'L1',
  raiseEvent(event: string, ...given: unknown[]): unknown[] {
    const handler = VWEH.getHandler('L1', event);
    return handler ? [handler(...given)] : [];
  },
};

let view: PagingGridView;
const whenDrawn = (act: () => void) =>
  new Promise<void>((resolve) => {
    drawn = resolve;
    act();
  });

export const ownList = {
  open: (elem: HTMLElement) =>
    whenDrawn(() => {
      isEmptied = false;
      const md = Object.assign(new WidgetMetadata(structuredClone({ VIEW_MD })), {
        WIDGET_ID: 'L1',
      });
      view = new PagingGridView({ md, viewConf, elem, portlet: {} });
    }),
  more: () =>
    whenDrawn(() =>
      view.elem.querySelector<HTMLElement>('[data-item-id="load_more"] > *')?.click(),
    ),
  sort: () => whenDrawn(() => view.sortColumn('NO', 'DESC')),
  clear: () =>
    whenDrawn(() => {
      isEmptied = true;
      view.refresh();
    }),
  rowCount: () => view.elem.querySelectorAll('[data-grid-records]').length,
  close: () => view.destroy(),
};
