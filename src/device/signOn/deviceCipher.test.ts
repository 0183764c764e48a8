import { afterEach, expect, it, vi } from 'vitest';
import { container } from '../container/container';
import { lock, unlock } from '../login/passphraseCipher';
import { lockForDevice, unlockOnDevice } from './deviceCipher';

afterEach(() => vi.unstubAllGlobals());

const uuid = container.device?.uuid ?? '';
const text = '[{"orderPaymentStatus":"PAID ₹"}]';

it.each([
  ['the cipher of the browser', {}],
  ['that of the app, on a page without a certificate', { subtle: undefined }],
])('reads and writes the same form with %s', async (_name, lacking) => {
  const getRandomValues = crypto.getRandomValues.bind(crypto);
  vi.stubGlobal('crypto', { subtle: crypto.subtle, getRandomValues, ...lacking });
  expect(unlock(await lockForDevice(text), uuid)).toBe(text);
  expect(await unlockOnDevice(lock(text, uuid))).toBe(text);
  await expect(unlockOnDevice(lock(text, `${uuid}0`))).rejects.toThrow();
  await expect(unlockOnDevice('')).rejects.toThrow();
});
