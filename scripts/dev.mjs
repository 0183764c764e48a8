import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { readdirSync, watch } from 'node:fs';
import { installPackages } from './install.mjs';

/** An editor writes several times for one change. */
const settleTime = 100;

/** Returns whether the build has succeeded. It prints its own errors. */
function build(...options) {
  const command = ['node_modules/vite/bin/vite.js', 'build', ...options];
  return spawnSync(process.execPath, command, { stdio: 'inherit' }).status === 0;
}

let server;

async function startServer() {
  if (server?.kill()) await once(server, 'exit');
  server = spawn(process.execPath, ['--enable-source-maps', 'build/server.js'], {
    stdio: 'inherit',
  });
}

const changed = new Set(['src', 'server']);
let servedModules;

/** A new server has forgotten all sessions, so it starts only when its code or its module list has changed. */
async function update() {
  const isAppChanged = changed.delete('src');
  const isServerChanged = changed.delete('server');
  if (isAppChanged && build('--sourcemap', 'inline')) console.log('The app is built.');
  if (isServerChanged && !build('--config', 'server/vite.config.ts')) return;
  const modules = readdirSync('src/modules').join();
  if (isServerChanged || modules !== servedModules) await startServer();
  servedModules = modules;
}

installPackages();
let updating = update();
let timer;
for (const folder of ['src', 'server']) {
  watch(folder, { recursive: true }, (_event, file) => {
    if (file?.endsWith('.test.ts')) return;
    changed.add(folder);
    clearTimeout(timer);
    timer = setTimeout(() => {
      updating = updating.then(update);
    }, settleTime);
  });
}

process.on('exit', () => server?.kill());
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit());
