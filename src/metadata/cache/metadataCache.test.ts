/*
 * Runs a fresh cache over small fake providers on a fake clock, and checks how reads and writes
 * reach them. Ordinary reads go from one provider to the next, priority reads let the providers
 * race, and writes go to each provider that has the operation.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { MetadataPersistence } from './metadataCache';
import type { MetadataProvider } from './provider';

beforeEach(() => {
  vi.useFakeTimers();
  // The cases below rely on this limit: 10_000 is well past it for the silent provider, and an
  // answer after 12_000 comes too late.
  vq.metaDataLoadCallBackTimer = 5000;
});
afterEach(() => vi.useRealTimers());

const answering = (value: string | null, wait = 0): MetadataProvider => ({
  // Even a wait of 0 goes through setTimeout, so an answer arrives only when the test advances the
  // clock.
  getMetaData: (_type, _id, answer) => setTimeout(() => answer(value), wait),
});
const silent: MetadataProvider = { getMetaData: () => {} };
const broken: MetadataProvider = {
  getMetaData() {
    throw new Error('Broken');
  },
};

function cacheOver(...providers: MetadataProvider[]) {
  const cache = new MetadataPersistence();
  cache.providerClass.push(...providers);
  return cache;
}

test.each<[string, MetadataProvider[], number, string]>([
  ['no provider', [], 0, ''],
  ['the first one that has it', [answering(null), {}, answering('b'), answering('c')], 10, 'b'],
  ['a broken one is passed over', [broken, answering('b')], 10, 'b'],
  ['a silent one ends the wait', [answering(''), silent, answering('c')], 10_000, ''],
  ['a late answer is ignored', [answering('a', 12_000)], 20_000, ''],
])('%s', (_, providers, wait, value) => {
  vi.spyOn(LOGGER, 'error').mockReturnValue();
  const callback = vi.fn();
  cacheOver(...providers).getMetaData('FORM', 'F1', callback);
  vi.advanceTimersByTime(wait);
  // Comparing the whole list of calls also proves that the callback ran exactly once.
  expect(callback.mock.calls).toEqual([[value]]);
});

test('on priority the first answer counts, an empty one too', () => {
  const callback = vi.fn();
  // Both are asked at once. The null after 10 ms beats "late" after 20 ms and is delivered as
  // empty text.
  const cache = cacheOver(answering('late', 20), answering(null, 10));
  cache.getMetaDataOnPriority('FORM', 'F1', callback);
  vi.advanceTimersByTime(30);
  // An empty id asks no provider and is answered synchronously, so the clock need not advance
  // again.
  cache.getMetaDataOnPriority('FORM', '', callback);
  expect(callback.mock.calls).toEqual([[''], ['']]);
});

test('every provider takes what is written, and each report is passed on', () => {
  const storeMetaData = vi.fn((_type, _record, done) => done(true, 'kept'));
  const cache = cacheOver({ storeMetaData }, {}, { storeMetaData });
  const [callback, scope] = [vi.fn(), {}];
  const record = { id: 'F1', value: 'x', serverdatetime: 'now' };
  cache.storeMetaData('FORM', record, callback, scope, 'N');
  // Providers get the cache as their scope. The caller's scope is applied by the function that
  // wraps its callback.
  expect(storeMetaData).toHaveBeenCalledWith('FORM', record, expect.any(Function), cache, 'N');
  expect(callback.mock.calls).toEqual([
    [true, 'kept'],
    [true, 'kept'],
  ]);
  expect(callback.mock.contexts).toEqual([scope, scope]);
});
