import { installBrowser, installPackages, run, runNpm } from './install.mjs';

const tool = (file, ...args) => run(process.execPath, `node_modules/${file}`, ...args);

installPackages();
await installBrowser();
const colors = process.stdout.isTTY ? 'force' : 'off';
tool('@biomejs/biome/bin/biome', 'ci', '--error-on-warnings', `--colors=${colors}`);
tool('typescript/bin/tsc', '--noEmit');
runNpm('run', 'build', '--silent');
tool('vitest/vitest.mjs', 'run', ...process.argv.slice(2));
