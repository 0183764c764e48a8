/*
 * Installs packages, builds, then runs the built server, in that order because each step uses the
 * previous one's result.
 */
import { installPackages, run, runNpm } from './install.mjs';

installPackages();
runNpm('run', 'build', '--silent');
run(process.execPath, 'build/server.js');
