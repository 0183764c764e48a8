/*
 * Checks and builds the program, then runs Vitest with the caller's arguments.
 */
import { installBrowser, runNpm, runTool } from './install.mjs';

runNpm('run', 'check', '--silent');
await installBrowser();
runNpm('run', 'build', '--silent');
runTool('vitest/vitest.mjs', 'run', ...process.argv.slice(2));
