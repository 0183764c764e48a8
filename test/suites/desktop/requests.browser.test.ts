/*
 * Compares the requests that desktop views and lookups send with the shared table of expected
 * ones. The modules without imported names are loaded for their side effects, before any view
 * class is looked up. For each view, `requestSuite` gets a function that draws it and returns
 * another that removes it; the lookup cases hand `requestOf` functions of the same shape.
 */
import '#modules/ext_VQ_VIEW_BASE';
import '#modules/MV_ext_LIST';
import '#modules/MV_ext_PAGING';
import '#modules/MV_ext_ADVGROUP';
import '#modules/MV_ext_CLASSIC_GRID';
import '#modules/MV_ext_CALENDAR';
import '#modules/MV_ext_CHART';
import '#modules/MV_ext_GROUP';
import '#modules/MV_ext_MAP';
import '#modules/MV_ext_ORG';
import '#modules/MV_ext_PROPERTY';
import '#modules/MV_ext_TEMPLATE';
import '#modules/MV_ext_TREE';
import '#modules/MV_ext_TREEGRID';
import { expect, test, vi } from 'vitest';
import { Lifetime } from '#core/components/lifetime';
import type { RequestParams } from '#core/server/requestConfig';
import { RecordSearch } from '#desktop/lookups/recordSearch';
import { EditableLookUp } from '#desktop/olderForms/lookups/editableLookUp';
import { Button } from '#desktop/toolkit/buttons/button';
import { Panel } from '#desktop/toolkit/panel/panel';
import type { ListGrid } from '#desktop/views/list/grid/listGrid';
import { QMM } from '#desktop/widgets/multiView/multiViewModel';
import { findViewClass } from '#workspace/managers/viewClass';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { otherRequests, requestTable } from '../requests/requestTable';
import { answerOfCode, fieldsFrom, requestOf, requestSuite } from '../requests/suite';

/** Only lists have a grid. */
type DesktopView = new (settings: object) => Panel & { grid?: ListGrid };

requestSuite(requestTable.desktop, (viewMd, isContested) => {
  // The class depends on the view type of the case, so its constructor is only known by this cast.
  const View = findViewClass(viewMd.FLD_VIEW_TYPE) as unknown as DesktopView;
  const mvConf = new Panel({ layout: 'fit', height: 300, width: 400, itemId: 'W1' });
  // In a contested case the tools, the filters, the store and the panel's handler each bring
  // fields; otherwise none of them does.
  const tools = isContested ? fieldsFrom('tools') : {};
  const viewConf = { VIEW_MD: viewMd };
  // `Object.assign` ignores a `false` source and spreading `false` adds nothing, so an uncontested
  // view gets neither a handler nor filters.
  const view = new View({
    widgetId: 'W1',
    viewConf,
    mvConf: Object.assign(mvConf, isContested && { extraParamsHandler: answerOfCode }),
    mvh: {
      vmd: viewConf,
      // Changes the given fields in place and also returns them, so a caller can use either.
      alterReqParams: (fields: RequestParams) => Object.assign(fields, tools),
      getViewTitle: () => 'Sales',
    },
    productCode: viewMd.PRODUCT_CODE,
    ...(isContested && { filterparams: fieldsFrom('filters') }),
  });
  // Must come before the view is drawn, so that its first request can carry these fields. A view
  // without a grid writes them into an object that nobody reads.
  if (isContested) Object.assign(view.grid?.store.baseParams ?? {}, fieldsFrom('currency'));
  mvConf.add(view);
  mvConf.render(document.body);
  // The view was added to this panel, so destroying the panel is enough.
  return () => mvConf.destroy();
});

test('a lookup asks for the first records of its list', async () => {
  const VIEW_MD = { VIEW_ID: 'MINE', SYSTEM_VIEW_ID: 'SYSTEM', PRODUCT_CODE: 'P' };
  const definition = new WidgetMetadata({ VIEW_MD });
  // Gives the lookup its view definition directly, with both a view of its own and a system view
  // to choose from.
  vi.spyOn(QMM, 'getViewDefinition').mockReturnValue(definition);
  const request = await requestOf(() => {
    const field = new Lifetime();
    // The search is tied to this lifetime, which the returned function ends.
    new RecordSearch(field).searchWidget(
      'W1',
      (fields) => fields,
      () => {},
    );
    return () => field.end();
  });
  expect(request).toEqual(otherRequests.lookup);
});

test('an older lookup leaves the view to the server', async () => {
  const ask = () => {
    const lookupMetadata = { widgetId: 'W1', filterColumn: 'NO', scope: {} };
    const lookup = new EditableLookUp({ lookupMetadata, buttonTextKey: 'LBL_LOOKUP' });
    // Presses the lookup's button in code, as the lookup is never rendered here.
    lookup.items.find((item) => item instanceof Button)?.press(new MouseEvent('click'));
    return () => lookup.destroy();
  };
  // With a single match, it doesn't open the list.
  expect(await requestOf(ask, { NO: 'A' })).toEqual(otherRequests.olderLookup);
});
