/** The Chromium to test in: CHROMIUM_PATH, one on PATH, or the one that Playwright keeps. */
export function findBrowser(): string | undefined;
