/*
 * Checks the order in which the touch steps fill a request, by running viewRequest over the real
 * lists with one made-up view. The sources overlap in pairs and carry rising numbers, so the
 * number left in a field tells which source wrote it last.
 */
import { expect, it, vi } from 'vitest';
import { VWEC } from '#core/registries/widgetEvents';
import { touchRequests } from './touchRequests';
import { viewRequest } from './viewRequest';

const scope = { isForm: true };

/** Each source sets the field of the one after it, too, which then has to win. */
const source = () => ({
  widgetId: 'W1',
  viewMd: { VIEW_ID: 'V1_MINE', SYSTEM_VIEW_ID: 'V1', PRODUCT_CODE: 'P' },
  multiView: {
    raiseEvent: vi.fn((_: string, [request]: unknown[]) => {
      Object.assign(request as object, { inPlace: 1 });
      // The handler field loses to the 2 that extraParamsHandler writes later.
      return { event: 1, handler: 1 };
    }),
    getDefaultDateParams: () => ({ dates: 4, additional: 4 }),
  },
  scope,
  extraParamsHandler(this: unknown, request: Record<string, unknown>) {
    // A mismatch throws before the two writes below. The step holds back errors of handlers, so it
    // would show as a missing 2 in the compared request.
    expect(this).toBe(scope);
    request.handler = 2;
    request.extra = 2;
  },
  extraParams: { extra: 3, dates: 3 },
  additionalParams: { additional: 5, start: 5 },
  fields: { start: 0 },
});

/**
 * For example, extra is 2 from the handler, then 3 from extraParams, and no later source touches
 * it.
 */
const added = { handler: 2, extra: 3, dates: 4, additional: 5 };

// Only records has widgetAnswer, hence inPlace and event, and ownFields, whose 0 replaces the 5 in
// start.
it.each([
  ['records', { ...added, inPlace: 1, event: 1, start: 0 }],
  ['group', { ...added, start: 5 }],
] as const)(
  'whatever business code has set adds to the request for %s in a fixed order',
  (kind, fields) => {
    expect(viewRequest(touchRequests[kind], source())).toEqual({
      __LISTVIEW_REQUEST: 'Y',
      PAGE_CODE_TYPE: 'VDF_CODE',
      INPUT_ACTION: 'INIT_DATA_ACTION',
      INPUT_PRODUCT: 'P',
      PRODUCT_NAME: 'P',
      INPUT_SUB_PRODUCT: undefined,
      INPUT_FUNCTION_CODE: undefined,
      WIDGET_ID: 'W1',
      VIEW_ID: 'V1',
      ...fields,
    });
  },
);

it('a handler that fails changes nothing, and the event gets the request', () => {
  const { multiView, ...rest } = source();
  const fail = () => {
    throw new Error('business code');
  };
  const view = { ...rest, multiView, extraParamsHandler: fail };
  // With no 2 from the handler, the 1 of the event's answer remains.
  expect(viewRequest(touchRequests.records, view)).toMatchObject({
    event: 1,
    handler: 1,
    extra: 3,
  });
  expect(multiView.raiseEvent.mock.calls[0]?.[0]).toBe(VWEC.EXTRA_PARAMS_HDLR);
});
