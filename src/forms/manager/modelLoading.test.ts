import { afterEach, expect, it, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { ajax } from '#core/server/ajax';
import { VFEC } from '../formEvents';
import { startForm } from './fixtures';
import type { FormManager } from './formManager';

vi.mock('#core/server/ajax', () => ({ ajax: vi.fn() }));

afterEach(() => {
  vi.restoreAllMocks();
  vi.mocked(ajax).mockClear();
});

const fields = () => ({ INPUT_ACTION: 'LOAD', FORM_ID: 'OTHER' });
const values = () => vi.fn((..._given: unknown[]) => ({ CITY: 'Agra', NAME: '' }));

/** Notes whether the user is told that the data is missing. */
const failedPart = () => ({
  isTold: false,
  hasEnded: false,
  tell() {
    this.isTold = !this.hasEnded;
  },
  end() {
    Object.assign(this, { isTold: false, hasEnded: true });
  },
});

function load(
  before?: () => unknown,
  after?: (form: FormManager) => unknown,
  networkState = 'ACTIVE',
) {
  vi.spyOn(needs, 'networkState', 'get').mockReturnValue(networkState as 'ACTIVE');
  const form = startForm({
    modelData: { NAME: 'Asha' },
    wrapper: { createFailedLoad: failedPart },
  });
  if (before) form.registerHandler(VFEC.PRE_MODEL_LOAD, before);
  if (after) form.registerHandler(VFEC.POST_MODEL_LOAD, after);
  const continuation = vi.fn();
  form.initiateModel(continuation);
  const [request] = vi.mocked(ajax).mock.calls[0] ?? [];
  const outcome = () => [form.model.initModel, continuation.mock.calls.length];
  return { form, request, outcome };
}

it.each([
  ['no handler', undefined, { NAME: 'Asha' }],
  ['a handler that returns nothing', () => {}, {}],
  ['a handler that returns false', () => false, {}],
])('with %s nothing is asked for', (_, before, snapshot) => {
  const { request, outcome } = load(before);
  expect([request, outcome()]).toEqual([undefined, [snapshot, 1]]);
});

it('merges what the handler makes of the answer, without its empty values', () => {
  const after = values();
  const { form, request, outcome } = load(fields, after);
  expect(request?.params).toEqual({ INPUT_ACTION: 'LOAD', FORM_ID: 'OTHER', forceCallbacks: true });
  expect(outcome()).toEqual([{}, 1]);
  request?.success?.('answer');
  request?.complete?.('answer');
  expect(after.mock.calls).toEqual([[form, 'answer', { NetworkState: 'ACTIVE' }]]);
  expect(outcome()).toEqual([{ NAME: 'Asha', CITY: 'Agra' }, 2]);
  expect(form.model.dataChanged).toBe(false);
});

it('drops an answer that no handler takes', () => {
  const { request, outcome } = load(fields);
  request?.success?.({ CITY: 'Agra' });
  request?.complete?.({});
  expect(outcome()).toEqual([{ NAME: 'Asha' }, 2]);
});

it('tells the handler of a failure, and keeps the values', () => {
  const after = values();
  const { request, outcome } = load(fields, after);
  const failed = { status: 500 } as XMLHttpRequest;
  request?.failure?.(failed);
  request?.complete?.(failed);
  expect([after.mock.calls[0]?.[1], outcome()]).toEqual([failed, [{ NAME: 'Asha' }, 2]]);
});

it.each([
  ['returns values', values(), true],
  [
    'fills the form itself',
    (form: FormManager) => form.model.applyModelData({ CITY: 'Agra' }),
    false,
  ],
])('after a failed load and a handler that %s, the form lacks data: %s', (_, after, lacksData) => {
  const { form, request } = load(fields, after);
  request?.failure?.({ status: 500 } as XMLHttpRequest);
  request?.complete?.({});
  expect(form.lacksData).toBe(lacksData);
});

it('offline the handler fills the model without an answer', () => {
  const after = values();
  const { form, request, outcome } = load(fields, after, 'INACTIVE');
  expect(after.mock.calls).toEqual([[form, undefined, { NetworkState: 'INACTIVE' }]]);
  expect([request, outcome()]).toEqual([undefined, [{ NAME: 'Asha', CITY: 'Agra' }, 2]]);
  const empty = load(fields, () => undefined, 'INACTIVE');
  expect([form.lacksData, empty.form.lacksData]).toEqual([false, true]);
});

it.each([
  ['its fields', fields, [true, 'LOAD']],
  ['none, since it needs no data', () => false, [false, undefined]],
])(
  'without the fields of its request, because a script has failed, its data is missing until that returns %s',
  (_, returned, outcome) => {
    vi.spyOn(LOGGER, 'error').mockReturnValue();
    const before = vi
      .fn((): unknown => returned())
      .mockImplementationOnce(() => {
        throw new Error('A mistake');
      });
    const createFailedLoad = vi.fn((_start: () => void) => failedPart());
    const form = startForm({ wrapper: { createFailedLoad } });
    form.registerHandler(VFEC.PRE_MODEL_LOAD, before);
    form.registerHandler(VFEC.POST_MODEL_LOAD, values());
    form.initiateModel();
    const seen = () => [form.lacksData, vi.mocked(ajax).mock.lastCall?.[0].params?.INPUT_ACTION];
    expect(seen()).toEqual([true, undefined]);
    createFailedLoad.mock.lastCall?.[0]();
    expect(seen()).toEqual(outcome);
  },
);
