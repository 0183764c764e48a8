/*
 * Installs packages if needed, then lints, checks sources and checks types; the first failure ends
 * the run.
 */
import { installPackages, run, runTool } from './install.mjs';

installPackages();
const colors = process.stdout.isTTY ? 'force' : 'off';
runTool('@biomejs/biome/bin/biome', 'ci', '--error-on-warnings', `--colors=${colors}`);
run(process.execPath, 'scripts/checkSources.mjs');
runTool('typescript/bin/tsc', '--noEmit');
