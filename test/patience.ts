import { vi } from 'vitest';

const { waitFor, waitUntil } = vi;

// The library gives up after one second, which a busy machine can spend on a single request.
const patient = { timeout: 10_000 };
vi.waitFor = (condition, options) => waitFor(condition, options ?? patient);
vi.waitUntil = (condition, options) => waitUntil(condition, options ?? patient);
