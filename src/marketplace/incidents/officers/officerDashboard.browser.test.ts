import { beforeEach, expect, it, vi } from 'vitest';
import { MessageBus } from '#core/bus/messageBus';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { zavUserDetails } from '#device/startUp/appDetails';
import { $ } from '#kit/document/jquery';
import '#kit/document/elements/removal';
import { standIn } from '#test/standIn';
import { widgets } from '#workspace/widgets/widgets';
import { forgetOfficer } from './officerHandlers';

/**
 * The encoded apostrophe lets a later test see that the title shows the decoded name.
 */
const officer = { DCEO_ID: 'dceo2', FIRST_NAME: 'Leela', LAST_NAME: 'D&#39;Souza' };
const [counters, grid, chart, recommendations] = [
  'DCEO_VIEW_VQTPL_APP',
  'DCEO_STATUS_GRID_VIEW_APP',
  'INCIDENT_STATUS_COUNT_CHART_APP',
  'INCIDENT_RECOMMENDATION_APP',
];

/** Returns what the widget would add to its request now. */
function requestOf(widgetId = ''): object {
  // The handler fills the object it is given. A widget without a handler yields an empty object.
  const params = {};
  VWEH.getHandler(widgetId, VWEC.EXTRA_PARAMS_HDLR)?.(params);
  return params;
}

/** The fields that each widget sent when it started. */
let firstRequests: Record<string, object>;
let titles: Record<string, string>;
const refreshed: string[] = [];

/**
 * The tests vary only the column, which decides between the officer's queue and the
 * recommendations.
 */
const tap = (columnId: string) =>
  VWEH.getHandler('DCEO_LISTING_GRID_VIEW_WGT', VWEC.CELL_CLICK)?.(columnId, '7', officer);

function tapCounter(id: string): void {
  const elem = document.createElement('div');
  elem.innerHTML = `<button id="${id}"></button>`;
  VWEH.getHandler(counters ?? '', VWEC.AFTER_TEMPLATE_LOAD)?.({ elem });
  elem.querySelector('button')?.click();
}

/** Taps on a row of a list whose second page is filtered. */
function tapRow(widgetId = '', record: object = { INCIDENT_ID: '7' }): void {
  // After such a tap the list's next request should carry currentPage 2, FILTER1_FIELD
  // 'INCIDENT_ID' and FILTER1_VALUE_TXT '5'.
  const filter = { _field: 'INCIDENT_ID', _constraint: 'contains', _value_txt: '5' };
  const getListState = () => ({ saveAsColFilters: [filter] });
  const app = { renderer: { getCurrentPage: () => 2, getListState } };
  VWEH.getHandler(widgetId, VWEC.ROW_CLICK)?.call(app, 0, record);
}

const slotsOnPage = () =>
  [...document.querySelectorAll<HTMLElement>('[data-item-id]')].map(
    ({ dataset }) => dataset.itemId,
  );

beforeEach(() => {
  firstRequests = {};
  titles = {};
  refreshed.length = 0;
  document.body.innerHTML = '<div class="DCEO_EMPTY_APP"><div id="DCEO_MUL_APP0"></div></div>';
  // Recording in the constructor catches the order of steps: an officer chosen only after the
  // widget had started would be missing from its first request.
  vq.lib.app = standIn(
    class {
      constructor({ WIDGET_ID }: { WIDGET_ID: string }) {
        firstRequests[WIDGET_ID] = requestOf(WIDGET_ID);
      }
    },
  );
  vi.spyOn(widgets, 'getWidget').mockImplementation(
    (id) =>
      ({
        refresh: () => refreshed.push(id),
        setTitle: (title: string) => {
          titles[id] = title;
        },
        widgetObject: {},
      }) as never,
  );
  // The choices live in globals, so without this reset one test's officer and status would reach
  // the next.
  vq.zav.decoIncidentStatus = undefined;
  forgetOfficer();
  zavUserDetails({
    userDetails: { userId: 'aceo1', groupName: 'ACEO,INCIDENT ACTION APPROVER' },
  });
});

it("an officer's figure shows the queue behind it, and no other screen hears of the choice", () => {
  const heard = vi.fn();
  MessageBus.subscribe('groupclick', 'test', null, heard);
  tap('OPEN_COUNT');
  expect(firstRequests).toMatchObject({
    [counters ?? '']: { DCEO_ID: 'dceo2' },
    [grid ?? '']: { DCEO_ID: 'dceo2', CURRENT_VIEW: '' },
  });
  expect(requestOf(chart)).toMatchObject({ FILTER1_FIELD: 'DCEO_ID', FILTER1_VALUE_TXT: 'dceo2' });
  // Only the chart is refreshed. Counters and grid have just started, and their first requests
  // already name the officer.
  expect(refreshed).toEqual([chart]);
  expect(heard.mock.calls[0]?.[0]).toEqual(officer);

  const ended = vi.fn();
  // Listens on the grid's slot before the next tap, which must take that slot away exactly once.
  $('[data-item-id="filtered-dceoGridApp"]').on('destroyed', ended);
  tap('PENDING_RECOMMENDED_COUNT');
  expect(ended).toHaveBeenCalledTimes(1);
  expect(slotsOnPage()).toEqual(['filtered-recommendation']);
  const pending = { DCEO_ID: 'dceo2', STATUS_TYPE: 'RECOMMEND' };
  expect(firstRequests[recommendations ?? '']).toMatchObject(pending);

  // Takes the dashboard's marker element off the page. The officer is still stored, but the
  // requests must no longer mention one.
  document.body.innerHTML = '';
  expect(requestOf(recommendations)).toMatchObject({ VERSION: '3.0' });
  expect(requestOf(recommendations)).not.toHaveProperty('DCEO_ID');
  expect(requestOf(chart)).toEqual({});
});

it("neither the next officer's recommendations nor all of them open at the page of the last ones", () => {
  tap('PENDING_RECOMMENDED_COUNT');
  tapRow(recommendations);
  // Replaces the recommendations slot, so the saved page 2 must be forgotten before the new widget
  // makes its first request.
  tap('PENDING_RECOMMENDED_COUNT');
  expect(firstRequests[recommendations ?? '']).not.toHaveProperty('currentPage');
  tapRow(recommendations);
  $(document.body).empty();
  expect(requestOf(recommendations)).not.toHaveProperty('FILTER1_FIELD');
  // No slot is on the page now, so this tap's state has nothing to clear it and must survive.
  tapRow(recommendations);
  expect(requestOf(recommendations)).toMatchObject({ currentPage: 2, FILTER1_VALUE_TXT: '5' });
});

it('a tap on an empty list keeps no filter for the next request', () => {
  // The `noData` record stands for an empty list, so there is no row whose place is worth keeping.
  tapRow(grid, { noData: true });
  expect(requestOf(grid)).not.toHaveProperty('FILTER1_FIELD');
  tapRow(grid);
  expect(requestOf(grid)).toMatchObject({ currentPage: 2, FILTER1_FIELD: 'INCIDENT_ID' });
});

it('an approving officer gets the counted incidents below the counters, with their title', () => {
  tap('OPEN_COUNT');
  tapCounter('CLOSED_COUNT');
  expect(firstRequests[grid ?? '']).toMatchObject({ DCEO_ID: 'dceo2', CURRENT_VIEW: 'CLOSED' });
  // The grid's slot has to move inside the counters' slot. Two slots in total prove that the
  // earlier grid did not stay beside it.
  const inCounters = '[data-item-id="filtered-dceoTmplApp"] [data-item-id="filtered-dceoGridApp"]';
  expect(document.querySelectorAll(inCounters)).toHaveLength(1);
  expect(slotsOnPage()).toHaveLength(2);
  // The title is set when the widget has been drawn, so the test reports the drawing itself.
  VWEH.getHandler(grid ?? '', VWEC.WIDGET_RENDERED)?.({});
  expect(titles[grid ?? '']).toBe("Closed Incidents - Leela D'Souza");
});

// Neither group alone is enough for the nested grid, and here the pair in the other order, with a
// space, also gets the plain reload.
it.each(['DCEO', 'ACEO', 'INCIDENT ACTION APPROVER, ACEO'])(
  'in the groups "%s" a counter reloads the list that is there',
  (groupName) => {
    zavUserDetails({ userDetails: { userId: 'dceo1', groupName } });
    tapCounter('CLOSED_COUNT');
    expect([titles[grid ?? ''], refreshed]).toEqual(['Closed Incidents', [grid]]);
    expect(requestOf(grid)).toMatchObject({ CURRENT_VIEW: 'CLOSED' });
    // No officer has been chosen, so the grid names none, while the counters fall back to the
    // user's own id.
    expect(requestOf(grid)).not.toHaveProperty('DCEO_ID');
    expect(requestOf(counters)).toEqual({ DCEO_ID: 'dceo1' });
  },
);
