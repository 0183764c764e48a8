import { expect } from 'vitest';
import { loadCleaner } from '#kit/document/markup/cleaner';
import { loadPlacing } from '#kit/responsive/placing';
import { loadCompiler } from '#workspace/templates/engine';

// In the app they load after the first screen. The files `*.cold.browser.test.ts` test the time before that.
if (!expect.getState().testPath?.endsWith('.cold.browser.test.ts')) {
  await Promise.all([loadPlacing(), loadCleaner(), loadCompiler()]);
}
