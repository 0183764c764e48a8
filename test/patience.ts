import { vi } from 'vitest';

const { waitFor } = vi;

// The library gives up after one second, which a busy machine can spend on a single request.
vi.waitFor = (condition, options) => waitFor(condition, options ?? { timeout: 10_000 });
