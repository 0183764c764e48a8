/*
 * Drives the queues of the request modeler through the registries that importing './modeler'
 * fills: the ajax filters, the menu handlers and the message bus. Mocked widget managers take the
 * place of real ones, and a load runs a request and then its answer through the filters. The
 * module is imported once, so its handlers stay attached from one test to the next; only the mocks
 * and the page are reset in between.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { MessageBus } from '#core/bus/messageBus';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { vq } from '#core/root';
import { Filters } from '#core/server/filterChain';
import type { PreparedRequest } from '#core/server/requestConfig';
import type { WidgetManager } from '#workspace/widgets/widgetManager';
import { widgets } from '#workspace/widgets/widgets';
import { $ } from '../document/jquery';
import './modeler';

const { enquiryWidgetHandler: handler } = vq.modeler;

afterEach(() => {
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

const showWidgets = (managers: Record<string, object>) =>
  vi.spyOn(widgets, 'getWidget').mockImplementation((id) => managers[id] as WidgetManager);

function tabs(widgetId: string, childIds: string[]) {
  const tab = (id: string) =>
    `<li data-item-id="childApp_${widgetId}_${id}_TabStrip"><a><span class="tabs-count"></span></a></li>`;
  const widgetDOM = $(`<ul>${childIds.map(tab).join('')}</ul>`).appendTo(document.body);
  const getChildWidgetIds = () => childIds.map((WIDGET_ID) => ({ WIDGET_ID }));
  return { widgetId, widgetObject: { widgetDOM }, getChildWidgetIds };
}

/** Passes a request and its answer through the filters. */
function load(queue: string, value?: object, VIEW_ID = `RM_ACTSUM_${queue}_VIEW`) {
  // The same object goes through both filters and back to the caller, so a test can see the flag
  // that a filter sets on it.
  const params = { VIEW_ID, WIDGET_ID: `RM_ACTSUM_${queue}_APP`, parentId: 'PRICES' };
  const request = { params } as unknown as PreparedRequest;
  Filters.get('ajax')?.pre(request);
  // Without a value, `resp` is undefined, which plays the failed request.
  Filters.get('ajax')?.post({ resp: value && { response: { value } } }, request);
  return params;
}

const counts = () => [...document.querySelectorAll('.tabs-count')].map((one) => one.textContent);

it('a queue shows its count and its category the sum, which a failed request leaves alone', () => {
  showWidgets({
    RM_ACTSUM_LIB_APP: tabs('RM_ACTSUM_LIB_APP', ['PRICES', 'STOCK']),
    PRICES: tabs('PRICES', ['RM_ACTSUM_DRAFT_APP', 'RM_ACTSUM_PENDING_APP']),
  });
  expect(load('PENDING', { TOTAL_COUNT: '3' })).toHaveProperty('IS_REQUEST_MODELER', true);
  expect(document.querySelectorAll('.count-inner')).toHaveLength(2);
  load('DRAFT', { TOTAL_COUNT: 2 });
  load('DRAFT');
  // The tabs come in document order: PRICES, STOCK, DRAFT, PENDING. PRICES shows 3 + 2 = 5, and
  // the DRAFT load without an answer leaves the 2 in place.
  expect(counts()).toEqual(['5', '', '2', '3']);
});

it('another view of the same widget passes untouched', () => {
  const ALL_RECORDS = [{ STATUS: 'RA' }];
  expect(load('DRAFT', { ALL_RECORDS }, 'OTHER')).not.toHaveProperty('IS_REQUEST_MODELER');
  expect(ALL_RECORDS).toEqual([{ STATUS: 'RA' }]);
});

it('attaching again rewrites an answer once and refreshes the alerts once', () => {
  const refresh = vi.fn();
  showWidgets({ WGT_ALERT: { refresh } });
  expect(handler.attachEnquiryWidgetHandlers({})).toBe(false);
  // The import has attached this menu already. A second subscription would call `refresh` twice.
  handler.attachEnquiryWidgetHandlers({ view: 'RM_VIEW_MENU' });
  const ALL_RECORDS = [{ STATUS: 'RJ' }];
  load('REJECTED', { ALL_RECORDS });
  MessageBus.publish('ReqMdlrEventRaised');
  expect(ALL_RECORDS[0]?.STATUS).toEqual({ RJ: 'Rejected' });
  expect(refresh).toHaveBeenCalledOnce();
});

const data = { RM_MODEL_ID: 'M', RM_SM_REF_NUMBER: 'R-1', VERSION: '2' };
const reference = { REFERENCE_NUMBER: 'R-1', VERSION: '2' };
const live = { ...reference, WIDGET_ID: 'STOCK_APP', IS_LIVE_WIDGET: true, RECORD_DATA: data };

// The RM_ menus launch the record's own model 'M' with a bare reference. EDIT and DELETE take the
// model from the widget id, so 'STOCK_APP' gives 'STOCK', and pass the record's data along.
it.each([
  ['RM_APPROVE_MENU', [['M', 'VIEW', reference]]],
  ['RM_EDIT_MENU', [['M', 'VIEW', reference]]],
  ['EDIT', [['STOCK', 'VIEW', { ...live, LIVE_MODE: 'EDIT' }]]],
  ['DELETE', [['STOCK', 'VIEW', { ...live, LIVE_MODE: 'DELETE' }]]],
  ['APPROVE', []],
])('the menu %s launches %j', (menuId, launches) => {
  // The spy takes effect because the handler looks up `vq.modeler.launch` at each call.
  const launch = vi.spyOn(vq.modeler, 'launch').mockImplementation(() => {});
  VMHR.executeHandler(menuId, { record: { data }, scope: { widgetId: 'STOCK_APP' } });
  // On the desktop the record has its widget.
  VMHR.executeHandler(menuId, { record: { data, widObj: { itemId: 'STOCK_APP' } } });
  expect(launch.mock.calls).toEqual([...launches, ...launches]);
});

it('a general menu id keeps the handler that business code has given it', () => {
  const own = vi.fn();
  // The import has attached 'VIEW' as well, so this replaces that handler before the ids are
  // attached again.
  VMHR.registerHandler('VIEW', own);
  handler.attachLiveWidgetHandlers({ liveview: 'VIEW' });
  expect(VMHR.getHandler('VIEW')).toBe(own);
});
