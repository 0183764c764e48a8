import { execFileSync } from 'node:child_process';
import { expect, it } from 'vitest';
import { lock, unlock } from './passphraseCipher';

const openssl = (input: string, ...options: string[]) =>
  execFileSync('openssl', ['enc', '-aes-256-cbc', '-md', 'md5', '-a', '-A', ...options], {
    input,
    encoding: 'utf8',
    stdio: ['pipe', 'pipe', 'ignore'],
  });

const text = `[{"STATUS": "SUCCESS", "name": "Zoë ₹"}]${'x'.repeat(200_000)}`;

it('openssl opens what the app locks, and the app what openssl locks', () => {
  expect(openssl(lock(text, 'uuid-1'), '-d', '-pass', 'pass:uuid-1')).toBe(text);
  expect(unlock(openssl(text, '-pass', 'pass:uuid-1'), 'uuid-1')).toBe(text);
});

it('opens the text that an earlier version stored, with its passphrase only', () => {
  const stored = 'U2FsdGVkX18BAgMEBQYHCFwMjVp5wQket0VUV1a0ie2ZTuzIgqQb7sf2LZ4vY5ys';
  expect(JSON.parse(unlock(stored, 'uuid-1'))).toBeDefined();
  expect(() => unlock(stored, 'uuid-2')).toThrow();
  expect(() => unlock('', 'uuid-1')).toThrow();
  expect(lock('same', 'uuid-1')).not.toBe(lock('same', 'uuid-1'));
});
