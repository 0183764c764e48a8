import { accessSync, constants, existsSync } from 'node:fs';
import path from 'node:path';
import { chromium } from 'playwright-core';

/** Draws pages as the whole browser does, and starts one with less than half the work. */
const shell = 'chromium-headless-shell';
const browsers = ['chromium', 'chromium-browser', 'google-chrome', 'chrome'];

const isProgram = (file) => {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
};

const findOnPath = (...names) =>
  (process.env.PATH ?? '')
    .split(path.delimiter)
    .flatMap((folder) => names.map((name) => path.join(folder, name)))
    .find(isProgram);

/** The Chromium without windows: CHROMIUM_PATH, or one on PATH. */
export const findShell = () => process.env.CHROMIUM_PATH || findOnPath(shell);

/** The Chromium to test in: CHROMIUM_PATH, one on PATH, or the one that Playwright keeps. */
export function findBrowser() {
  const kept = chromium.executablePath();
  return findShell() ?? findOnPath(...browsers) ?? (existsSync(kept) ? kept : undefined);
}
