/** The Chromium without windows: CHROMIUM_PATH, or one on PATH. */
export function findShell(): string | undefined;

/** The Chromium to test in: CHROMIUM_PATH, one on PATH, or the one that Playwright keeps. */
export function findBrowser(): string | undefined;
