/*
 * Checks, for several kinds of view, which source has the last word on each field of the request.
 * The made-up sources overlap in pairs and carry different numbers, so a wrong order shows as a
 * wrong number and a source that should be absent shows as an extra field.
 */
import { expect, it, vi } from 'vitest';
import { VWEC } from '#core/registries/widgetEvents';
import { type RequestingView, viewRequest } from './viewRequest';

const scope = { isForm: true };

/** Each source sets the field of the one after it, too, which then has to win. */
const source = () => ({
  widgetId: 'W1',
  viewMd: { VIEW_ID: 'V1_MINE', SYSTEM_VIEW_ID: 'V1', PRODUCT_CODE: 'P' },
  multiView: {
    raiseEvent: vi.fn((_: string, [request]: unknown[]) => {
      // This write reaches the result without being returned, which shows that the event was given
      // the request itself.
      Object.assign(request as object, { inPlace: 1 });
      return { event: 1, handler: 1 };
    }),
    getDefaultDateParams: () => ({ dates: 4, additional: 4 }),
  },
  scope,
  extraParamsHandler(this: unknown, request: Record<string, unknown>) {
    expect(this).toBe(scope);
    request.handler = 2;
    request.extra = 2;
  },
  extraParams: { extra: 3, dates: 3 },
  additionalParams: { additional: 5, start: 5 },
  own: { start: 0 },
});

/**
 * What is expected when all sources take part: dates, for example, is 3 from extraParams and then
 * 4 from the default dates.
 */
const all = { inPlace: 1, event: 1, handler: 2, extra: 3, dates: 4, additional: 5, start: 0 };

// A missing source leaves the number of the one before it: additional stays 4 without
// additionalParams, and handler stays 1 without the handler.
it.each([
  ['template', all],
  ['list', { ...all, additional: 4 }],
  ['group', { handler: 2, extra: 3, dates: 4, additional: 5, start: 5 }],
  ['simpleList', { handler: 2, extra: 3, dates: 4, additional: 4 }],
  ['hierarchy', { inPlace: 1, event: 1, handler: 1 }],
  ['map', {}],
] as const)('the request of a %s is completed in the order of its kind', (kind, added) => {
  // toEqual treats a field that is undefined like one that is absent, so the two undefined codes
  // only rule out a real value.
  expect(viewRequest(kind, source())).toEqual({
    ...(kind === 'map' ? {} : { __LISTVIEW_REQUEST: 'Y' }),
    PAGE_CODE_TYPE: 'VDF_CODE',
    INPUT_ACTION: 'INIT_DATA_ACTION',
    INPUT_PRODUCT: 'P',
    PRODUCT_NAME: 'P',
    INPUT_SUB_PRODUCT: undefined,
    INPUT_FUNCTION_CODE: undefined,
    WIDGET_ID: 'W1',
    VIEW_ID: ['hierarchy', 'map'].includes(kind) ? 'V1_MINE' : 'V1',
    ...added,
  });
});

it('a handler that fails changes nothing, and the event gets the request', () => {
  const { multiView, ...rest } = source();
  const fail = () => {
    throw new Error('business code');
  };
  const view: RequestingView = { ...rest, multiView, extraParamsHandler: fail };
  expect(viewRequest('list', view)).toMatchObject({ event: 1, handler: 1, extra: 3 });
  expect(multiView.raiseEvent.mock.calls[0]?.[0]).toBe(VWEC.EXTRA_PARAMS_HDLR);
});
