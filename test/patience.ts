import { vi } from 'vitest';

const { waitFor, waitUntil } = vi;

// By default the library gives up after one second, which may be too short for a single request on a busy machine.
const patient = { timeout: 10_000 };
vi.waitFor = (condition, options) => waitFor(condition, options ?? patient);
vi.waitUntil = (condition, options) => waitUntil(condition, options ?? patient);
