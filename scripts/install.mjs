import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';

const npm = process.platform === 'win32' ? 'npm.cmd' : 'npm';

/** Runs a command in the project's folder; a failure ends this process with the command's code. */
export function run(command, ...args) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', shell: command === 'npm.cmd' });
  if (status !== 0) process.exit(status ?? 1);
}

export const runNpm = (...args) => run(npm, ...args);
export const runTool = (file, ...args) => run(process.execPath, `node_modules/${file}`, ...args);

/** npm notes what it installed in a hidden copy of the lock file; that copy tells whether it is current. */
function packagesAreCurrent() {
  const installed = 'node_modules/.package-lock.json';
  if (!existsSync(installed)) return false;
  const wanted = JSON.parse(readFileSync('package-lock.json', 'utf8')).packages;
  const present = JSON.parse(readFileSync(installed, 'utf8')).packages;
  return Object.entries(wanted).every(
    ([folder, { version, optional }]) =>
      folder === '' || optional || present[folder]?.version === version,
  );
}

export function installPackages() {
  if (!packagesAreCurrent()) runNpm('ci', '--no-audit', '--no-fund');
}

/** Takes the system's package where this process may install one, else Playwright's own build. */
export async function installBrowser() {
  const { findBrowser, findShell } = await import('./browser.mjs');
  if (findShell()) return;
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    // Not every system has this package, and any Chromium will do.
    spawnSync('apt-get', ['update', '-qq'], { stdio: 'inherit' });
    spawnSync('apt-get', ['install', '-y', '-qq', 'chromium-headless-shell'], { stdio: 'inherit' });
  }
  if (findBrowser()) return;
  run(process.execPath, 'node_modules/playwright-core/cli.js', 'install', 'chromium');
}
