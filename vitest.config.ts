import { existsSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { basename, resolve } from 'node:path';
import { playwright } from '@vitest/browser-playwright';
import { defineConfig, type TestProjectInlineConfiguration } from 'vitest/config';
import type { BrowserInstanceOption } from 'vitest/node';
import { findBrowser } from './scripts/browser.mjs';
import { cascadeLayers } from './scripts/styles/cascadeLayers.ts';
import { templates } from './scripts/templates/plugin.ts';
import { templateModules } from './scripts/templates/templateModules.ts';
import { marketCommands } from './test/market/commands.ts';
import { parkPointer } from './test/parkPointer.ts';
import { answerRequests, releaseAnswers, requestsSeen } from './test/routes.ts';
import { SteadyOrder } from './test/steadyOrder.ts';
import { isBrowserTest, runsAlone, testFiles } from './test/testFiles.ts';
import { filesAlone, filesOf, sharedPages } from './test/testPages.ts';

const testTemplates = {
  packageFolder: 'templates',
  prefixes: { 'test/templates': 'zav/fulfilment/' },
};
const plugins = [cascadeLayers(), templates({ ...templateModules, TEST_TEMPLATES: testTemplates })];

/** One project after the other: together they would starve each other of processors. */
const turn = (groupOrder: number) => ({ sequence: { groupOrder } });

const withPage = ['**/*.browser.test.ts', 'test/{journeys,suites}/**'];

/** What the app's pages load in a browser, and not on a phone. */
const phone = 'src/device/container/browser/standIn.ts';

/** The files without a page that need a process of their own each. */
const processAlone = testFiles.filter((file) => !isBrowserTest(file) && runsAlone(file));

/** Tests without a page. Isolated files have a process each, and all others run one after the other in a few threads. */
const nodeTests = (
  name: string,
  isolate: boolean,
  files: { include: string[]; exclude: string[] },
): TestProjectInlineConfiguration => ({
  plugins,
  test: {
    name,
    ...turn(0),
    ...files,
    isolate,
    pool: isolate ? 'forks' : 'threads',
    setupFiles: [phone, 'test/patience.ts', ...(isolate ? [] : ['test/cleanThread.ts'])],
    // A busy machine takes its time to import the code under test.
    testTimeout: 20_000,
  },
});

/** All libraries that the tested pages import. Vite would need longer to find them than to test most folders. */
const libraries = [
  '@floating-ui/dom',
  '@melloware/coloris',
  '@noble/ciphers/aes.js',
  '@noble/ciphers/utils.js',
  'air-datepicker',
  'air-datepicker/locale/ar',
  'air-datepicker/locale/en',
  'autocompleter',
  'big.js',
  'dayjs',
  'dayjs/plugin/customParseFormat',
  'dayjs/plugin/relativeTime',
  'dompurify',
  'echarts/charts',
  'echarts/components',
  'echarts/core',
  'echarts/features',
  'echarts/renderers',
  'handlebars/runtime',
  'jquery',
  'jsep',
  'leaflet',
  'micro-rsa-dsa-dh/rsa.js',
  'nouislider',
  'sortablejs/modular/sortable.core.esm.js',
  'sql.js',
];

/** A page with these files. Some bindings have a setup of their own. */
const page = (name: string, include: string[]): BrowserInstanceOption => {
  // Unlike those of a project, an instance's setup files need their whole path.
  const setup = resolve(`test/${name.split('-')[0]}Page.ts`);
  return {
    browser: 'chromium',
    name,
    viewport: { width: 360, height: 780 },
    include,
    setupFiles: existsSync(setup) ? [setup] : [],
  };
};

/** Tests in a browser. Each instance is one page, and all pages work side by side. */
const browserTests = (
  name: string,
  isolate: boolean,
  instances: BrowserInstanceOption[],
): TestProjectInlineConfiguration => ({
  plugins,
  // Checkouts may share one folder of packages. Preparing these anew would stop another's running tests.
  cacheDir: `node_modules/.vite/${basename(import.meta.dirname)}/${name}`,
  optimizeDeps: { include: libraries, noDiscovery: true },
  test: {
    name,
    ...turn(1),
    isolate,
    maxWorkers: 1,
    setupFiles: [
      phone,
      'test/patience.ts',
      'test/cleanPage.ts',
      'test/libraries.ts',
      'test/styles.ts',
      'test/restingPointer.ts',
    ],
    // Each step of the pointer goes through this process, which takes over a second for it on a busy machine.
    testTimeout: 60_000,
    expect: { poll: { timeout: 10_000 } },
    browser: {
      enabled: true,
      headless: true,
      screenshotFailures: false,
      provider: playwright({ launchOptions: { executablePath: findBrowser() } }),
      instances,
      commands: {
        answerRequests,
        releaseAnswers,
        requestsSeen,
        parkPointer,
        ...marketCommands,
      },
    },
  },
});

const journeys = {
  ...turn(2),
  // While one journey waits for its page, another can go on.
  maxWorkers: availableParallelism(),
  // The sample server is compiled, and a browser started, once for each process.
  isolate: false,
  // One wait may take in a whole start of the app, as long as the browser's own waits may.
  expect: { poll: { timeout: 30_000 } },
  // A long journey takes four times as long on a machine that is busy with other work.
  testTimeout: 180_000,
  hookTimeout: 180_000,
};

/** These journeys run a whole table of cases, each with a start of the app. */
const sweeps = ['test/suites/**/*.test.ts', 'test/journeys/touch/formsListeners.test.ts'];

/** The tests in shared pages leave some processors idle, which is enough for these. */
const earlySweeps = ['test/journeys/accessibility.test.ts', 'test/journeys/startFaults.test.ts'];

const sweepOptions = {
  ...journeys,
  exclude: ['**/*.browser.test.ts'],
  // Several starts of the app share one case or run side by side, which takes long on a busy machine.
  testTimeout: 240_000,
  maxConcurrency: 4,
};

export default defineConfig({
  test: {
    silent: 'passed-only',
    // Vitest reads this one only here. A busy machine opens a page slowly.
    browser: { connectTimeout: 180_000 },
    // A sequencer of its own would keep Vitest from shuffling the files.
    sequence: process.argv.some((one) => one.startsWith('--sequence.shuffle'))
      ? {}
      : { sequencer: SteadyOrder },
    projects: [
      nodeTests('node', false, {
        include: ['{src,server,test}/**/*.test.ts'],
        exclude: [...withPage, ...processAlone],
      }),
      nodeTests('own-processes', true, { include: processAlone, exclude: withPage }),
      browserTests(
        'pages',
        false,
        sharedPages.map((name) => page(name, filesOf(name))),
      ),
      browserTests('own-pages', true, [page('alone', filesAlone)]),
      {
        test: {
          ...sweepOptions,
          ...turn(1),
          name: 'early-sweeps',
          include: earlySweeps,
          maxWorkers: 1,
        },
      },
      // The projects of one turn start in the order of their names, so the longest files come first.
      { test: { ...sweepOptions, name: 'full-sweeps', include: sweeps } },
      {
        test: {
          ...journeys,
          name: 'journeys',
          include: ['test/journeys/**/*.test.ts'],
          exclude: [...earlySweeps, ...sweeps],
        },
      },
    ],
  },
});
