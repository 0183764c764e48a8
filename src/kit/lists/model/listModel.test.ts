/*
 * Checks how a list model loads, pages, sorts and recovers from failed loads, without a server.
 * The request function is mocked, so a test starts loads through the model or its paging helpers,
 * then answers or fails each request by its index, in whatever order it needs. The view has 2
 * records on the first page and 5 on later ones, so pages start at the records 0, 2, 7 and 12. The
 * paging lists go through the loader and its steps, while the classic list prepares its requests
 * without sending them.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Lifetime } from '#core/components/lifetime';
import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import { readListValue, toListValue, totalOf } from '#core/store/listAnswer';
import type { ViewType } from '#workspace/widgets/viewTypes';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { ListFilters } from '../filters/filterState';
import { sortedBy } from '../sorting';
import { type ListHost, ListModel, listPage } from './listModel';
import { PageLoader } from './pageLoader';
import { PageSteps } from './pageSteps';
import { TablePages } from './tablePages';

vi.mock('#core/server/ajax', () => ({ ajax: vi.fn() }));

// Clearing the calls lets each test count its requests from 0. Without `void`, the arrow would
// return the mock, and Vitest would run that function as a clean-up after the test.
beforeEach(() => void vi.mocked(ajax).mockClear());

const requests = () => vi.mocked(ajax).mock.calls.map(([request]) => request);

function answer(index: number, total: number, ...numbers: string[]): void {
  const records = numbers.map((NO) => ({ NO }));
  const value = toListValue({ records, additionalData: { TOTAL_NUM_RECORDS: total } });
  requests()[index]?.success?.({ response: { value } });
}

/**
 * Completes a request without calling `success` first, which the model takes as a failed load.
 */
const fail = (index: number) => requests()[index]?.complete?.({});

function openList(FLD_VIEW_TYPE: ViewType, extraParams?: object) {
  const lifetime = new Lifetime();
  const VIEW_MD = { FLD_VIEW_TYPE, FLD_RECORDS_PER_PAGE: '5', INITIAL_RECORDS_COUNT: '2' };
  const md = Object.assign(new WidgetMetadata({ VIEW_MD }), { WIDGET_ID: 'L1' });
  const masks: string[] = [];
  const cover = () => {
    masks.push('on');
    return () => masks.push('off');
  };
  const seen: unknown[] = [];
  const raiseEvent = (_event: string, request?: unknown) => {
    // Copies the request as it is at this moment, since the model adds the page and order to it
    // afterwards.
    seen.push({ ...(request as object) });
    return [extraParams];
  };
  // The test keeps this object and can change its dates between loads, because the model reads
  // them anew for each load.
  const portlet: Required<ListHost>['portlet'] = {};
  const model = new ListModel(
    { md, viewConf: { raiseEvent }, portlet, own: (cleanUp) => lifetime.own(cleanUp) },
    { filters: new ListFilters(), cover },
  );
  return { model, masks, lifetime, seen, portlet };
}

it('lets only the newest load answer, under one mask', () => {
  const { model, masks } = openList('PAGING');
  const answered = vi.fn();
  model.load({}, { answered });
  model.load({}, { answered });
  answer(1, 7, 'new');
  // The older request is answered last. Its records must not replace the newer ones, nor may the
  // mask be taken away twice.
  answer(0, 9, 'old');
  expect(answered.mock.calls).toMatchObject([[{ records: [{ NO: 'new' }], total: 7 }]]);
  expect([masks, model.isRunning]).toEqual([['on', 'off'], false]);
});

it('takes its mask away and drops the answer when the list ends', () => {
  const { model, masks, lifetime } = openList('PAGING');
  const answered = vi.fn();
  model.load({}, { answered });
  lifetime.end();
  answer(0, 1, 'late');
  expect([masks, answered.mock.calls]).toEqual([['on', 'off'], []]);
});

it('shows the records of an answer without additional data', () => {
  const { model } = openList('PAGING');
  const answered = vi.fn();
  model.load({}, { answered });
  // Built by hand, because `answer` always sends a total. Null must become an empty object, and
  // the total 0.
  const value = { ALL_RECORDS: [{ NO: 'A' }], ADDITIONAL_DATA: null };
  requests()[0]?.success?.({ response: { value } });
  expect(answered.mock.calls).toMatchObject([
    [{ records: [{ NO: 'A' }], additionalData: {}, total: 0 }],
  ]);
});

/** Opens a paging list. The returned function prepares a step, and then loads as the list does. */
function openPages(viewType: ViewType, extraParams?: object) {
  const list = openList(viewType, extraParams);
  const { model } = list;
  const steps = new PageSteps(model);
  steps.readyParams();
  const loads = new PageLoader(model, steps);
  const load = (prepare: () => void) => {
    prepare();
    // Has to follow `prepare`, since it takes the fields of the request from the step just
    // prepared. `doAjax` then sends them.
    loads.setInitialParams();
    loads.doAjax(({ response: { value } }) => {
      const page = steps.take({ ...readListValue(value), total: totalOf(value) });
      if (page) model.show(page);
    });
    return requests().at(-1)?.params;
  };
  return { ...list, steps, loads, load };
}

describe('a paging list', () => {
  it('reaches the next page only with the answer', () => {
    const { model, steps, load } = openPages('LIST');
    // The request starts at record 2 but still names page 1, as the list stays on that page until
    // the answer arrives.
    expect(load(() => steps.turnTo(2))).toMatchObject({ start: 2, limit: 5, currentPage: 1 });
    fail(0);
    expect(model.paging.currentPage).toBe(1);
    load(() => steps.turnTo(2));
    answer(1, 7, 'C');
    // The 7 records fill exactly two pages, 2 + 5. A third would start at record 7, so there is
    // none.
    expect([model.paging.currentPage, model.pages, model.hasNextPage]).toEqual([2, 2, false]);
  });

  it('shows business code the first page and order, of which it can change only the order', () => {
    const changes = { start: 9, limit: 9, sort: 'CITY', dir: 'ASC' };
    const { steps, seen } = openPages('LIST', changes);
    steps.turnTo(2);
    expect(steps.getParams()).toMatchObject({ start: 2, limit: 5, sort: 'CITY', dir: 'ASC' });
    // Business code is asked once and sees the start 0, although the second page was already
    // prepared.
    expect(seen).toMatchObject([{ start: 0, limit: 2, sort: 'ALL', dir: '' }]);
    // An order that the user chooses goes before the one from business code.
    steps.sortBy('NO', 'DESC');
    expect(steps.getParams()).toMatchObject({ sort: 'NO', dir: 'DESC' });
  });

  it('asks for further pages from the dates of those on the screen', () => {
    const { steps, load, portlet } = openPages('PAGING');
    portlet.dateFilters = { FILTER_DATE_VALUE_DATE: '01/05/2026' };
    load(() => steps.restart());
    answer(0, 50, 'A');
    // Sets a new object instead of changing the old one, which the model still holds as the dates
    // of the records on the screen.
    portlet.dateFilters = { FILTER_DATE_VALUE_DATE: '01/06/2026' };
    load(() => steps.restart());
    fail(1);
    load(() => steps.turnTo(2));
    load(() => steps.restart());
    const dates = requests().map(({ params }) => params?.FILTER_DATE_VALUE_DATE);
    // The load for 01/06 failed, so the records from 01/05 stayed and their next page needs 01/05.
    // Only the restart after it takes the new date.
    expect(dates).toEqual(['01/05/2026', '01/06/2026', '01/05/2026', '01/06/2026']);
  });

  it("takes a caller's limit as the size of its pages, until a caller names none", () => {
    const { model, steps, load } = openPages('PAGING');
    const take = (prepare: () => void) => {
      const params = load(prepare);
      answer(requests().length - 1, 50, 'A');
      return [params, model.hasNextPage];
    };
    const restartWith = (fields: RequestParams) => () => {
      steps.setParams(fields);
      steps.restart();
    };
    expect(take(restartWith({ limit: 30 }))).toMatchObject([{ start: 0, limit: 30 }, true]);
    // With 50 records and a limit of 30, the second page starts at 30 and a third would start at
    // 60, so this is the last.
    expect(take(() => steps.turnTo(2))).toMatchObject([{ start: 30, limit: 30 }, false]);
    expect(take(() => steps.restart())).toMatchObject([{ start: 0, limit: 30 }, true]);
    // Parameters without a limit bring back the sizes of the view, 2 and then 5.
    expect(take(restartWith({}))).toMatchObject([{ start: 0, limit: 2 }, true]);
    expect(take(() => steps.turnTo(2))).toMatchObject([{ start: 2, limit: 5 }, true]);
    expect(take(() => steps.setDefaultActionParams())).toMatchObject([
      { start: 0, limit: 2 },
      true,
    ]);
    // The limit may come as text. It becomes the number 4 and also sets the size of the second
    // page, which starts at 4.
    expect(take(() => steps.updateAddParams('limit', '4'))).toMatchObject([{ limit: 4 }, true]);
    expect(take(() => steps.turnTo(2))).toMatchObject([{ start: 4, limit: 4 }, true]);
  });

  it('goes on as before after a failure, whatever a caller or the user had asked for', () => {
    const { steps, load } = openPages('PAGING', { sort: 'CITY', dir: 'ASC' });
    const nextPage = () => {
      steps.turnTo(2);
      const params = steps.getParams();
      // Begins the step as a load would, but sends nothing, so the next load is still request 2.
      steps.begin();
      return params;
    };
    load(() => steps.setParams({ CITY: 'Pune' }));
    fail(0);
    // No page has been shown yet to go back to, so the caller's field outlives this failure.
    expect(steps.getParams()).toMatchObject({ CITY: 'Pune' });
    load(() => steps.restart());
    answer(1, 50, 'A');
    const before = nextPage();
    expect(before).toMatchObject({ CITY: 'Pune', sort: 'CITY', start: 2, limit: 5 });
    load(() => steps.setParams({ CITY: 'Agra', limit: 30 }));
    fail(2);
    // The failed load asked for another city and a limit of 30. Neither may remain in the request
    // for the next page.
    expect(nextPage()).toEqual(before);
    load(() => steps.sortBy('NO', 'DESC'));
    fail(3);
    expect(nextPage()).toEqual(before);
    steps.restart();
    // The limit of 30 is also forgotten as a page size, or the first page would ask for 30 records
    // here.
    expect(steps.actionParams.limit).toBe(2);
  });

  it.each([
    ['LIST', 2],
    ['PAGING', 0],
  ] as const)('of the type %s sorts from record %i on', (viewType, start) => {
    const { steps, load } = openPages(viewType);
    load(() => steps.turnTo(2));
    answer(0, 50, 'C');
    const request = load(() => steps.sortBy('NO', 'DESC'));
    expect(request).toMatchObject({ start, sort: 'NO', dir: 'DESC' });
  });
});

describe('a classic list', () => {
  it('changes its page and order at once, and can go back to those on the screen', () => {
    const { model } = openList('CLASSIC_GRID');
    const pages = new TablePages(model);
    // Twelve records make three pages, 2 + 5 + 5, so page 3 starts at 7 and turning to page 4 is
    // refused. Showing this page also sets the state to which `putBack` returns.
    pages.show(listPage([{}], { TOTAL_NUM_RECORDS: 12 }));
    pages.setOrder(sortedBy('NO', 'ASC'));
    pages.keepPage(3);
    expect(pages.request()).toMatchObject({ start: 7, limit: 5, sort: 'NO', currentPage: 3 });
    expect([model.paging.currentPage, pages.turnTo(4)]).toEqual([3, false]);
    pages.putBack();
    expect([model.paging.currentPage, model.sortInfo]).toEqual([1, undefined]);
  });

  it('opens the page that business code names, unless the user has chosen one', () => {
    // Business code names the page as text, and the request must hold it as a number.
    const pages = new TablePages(openList('CLASSIC_GRID', { currentPage: '2' }).model);
    expect(pages.request()).toMatchObject({ start: 2, currentPage: 2 });
    // Choosing page 1 counts as a choice too, although a list starts there anyway, so page 2 from
    // business code no longer applies.
    pages.keepPage(1);
    expect(pages.request()).toMatchObject({ start: 0, currentPage: 1 });
  });
});
