/*
 * Operates our phone lists through their own controls, with records from fetchPage in place of a
 * server. One handler answers the requests for data, and another learns when the rows are drawn.
 * Both are registered once under a fixed widget id and share one callback, so only one list may be
 * in use, and one step must end before the next begins.
 */
import 'templates:jqtbs_UITEMPLATES';
import { VWEH } from '../src/core/registries/widgetEventHandlers';
import { VWEC } from '../src/core/registries/widgetEvents';
import { vq } from '../src/core/root';
import { preferences } from '../src/metadata/preferences/preferences';
import { ListView } from '../src/phone/lists/classic/listView';
import { PagingGridView } from '../src/phone/lists/paging/pagingGridView';
import '../src/workspace/templates/templateManager';
import { WidgetMetadata } from '../src/workspace/widgets/widgetMetadata';
import { cardFile } from './card';
import type { Contender, Shape } from './contender';
import { columns, fetchPage, total } from './records';

preferences.setLoadCompiledTemplate(true);
vq.templateManager.reInitIsJsFile();
// Calls back at once without loading a script.
Object.assign(globalThis, {
  WUXDOWNLOADMGR: { requestScripts: (_: unknown, callback: () => void) => callback() },
});

const WIDGET_ID = 'L1';

/**
 * Describes the same columns for both shapes. For cards it adds the row template, whose id is the
 * name under which the card is registered.
 */
function metadata({ pageSize, isCards }: Shape): WidgetMetadata {
  const VIEW_MD = {
    VIEW_ID: 'V1',
    FLD_VIEW_TYPE: isCards ? 'CLASSIC_GRID' : 'PAGING',
    FLD_RECORDS_PER_PAGE: String(pageSize),
    FLD_COLUMN_LIST: columns.map((id) => ({
      FLD_COLUMN_ID: id,
      FLD_COLUMN_DISPLAY_NAME_KEY: id,
      FLD_DATA_TYPE: 'string',
      FLD_SORTABLE_IND: 'Y',
    })),
    ...(isCards && { TEMPLATE_ID: 'parcelCard', TEMPLATE_CONFIG: cardFile }),
  };
  // The id must be the one under which the handlers are registered.
  return Object.assign(new WidgetMetadata({ VIEW_MD }), { WIDGET_ID });
}

const viewConf = {
  WIDGET_ID,
  // Returns the handler's result in an array, or an empty array if the event has no handler.
  raiseEvent(event: string, ...given: unknown[]): unknown[] {
    const handler = VWEH.getHandler(WIDGET_ID, event);
    return handler ? [handler(...given)] : [];
  },
};

// Business code may answer in place of the server.
VWEH.registerHandler(WIDGET_ID, 'beforeDataLoad', (_id, fields, _state, answer) => {
  const ALL_RECORDS = fetchPage(fields.start, fields.limit, fields.dir === 'DESC');
  const ADDITIONAL_DATA = { TOTAL_NUM_RECORDS: total };
  answer({ response: { value: { ALL_RECORDS, ADDITIONAL_DATA }, cancelLoad: true } });
});

let drawn = () => {};
// A list with a row template raises the event after each row.
VWEH.registerHandler(WIDGET_ID, VWEC.AFTER_TEMPLATE_LOAD, ({ isLastRecord = true }) => {
  // An event that doesn't tell whether its record is the last counts as the last one.
  if (isLastRecord) drawn();
});

const whenDrawn = (act: () => void) =>
  new Promise<void>((resolve) => {
    // Set before acting, since a list that draws at once would otherwise call the callback of the
    // step before.
    drawn = resolve;
    act();
  });

export const ownList: Contender = (elem, shape) => {
  const { isCards } = shape;
  // Each view has its own control for going on: a link to the next page for cards, a button that
  // loads more for the table.
  const View = isCards ? ListView : PagingGridView;
  const nextControl = isCards ? '.next > a' : '[data-item-id="load_more"] > *';
  let view: ListView | PagingGridView;
  return {
    open: () =>
      whenDrawn(() => {
        // Even if the rows are drawn within the constructor, the view is assigned before the code
        // that awaits open continues.
        view = new View({ md: metadata(shape), viewConf, elem, portlet: {} });
      }),
    nextPage: () => whenDrawn(() => elem.querySelector<HTMLElement>(nextControl)?.click()),
    scrollToLastRow() {
      // The browser returns a promise for the end of the scrolling, which comes a frame after the rows.
      elem.scrollIntoView({ block: 'end' });
    },
    sort: () => whenDrawn(() => view.sortColumn('NO', 'DESC')),
    numbers: () => view.model.records.map(({ NO }) => NO as string),
    rows: () => [...elem.querySelectorAll('[data-grid-records], .ws-list-row')],
    close: () => view.destroy(),
  };
};
