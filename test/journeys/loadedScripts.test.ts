import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { expect, it, onTestFinished } from 'vitest';
import { appFolders } from '../../vite.config';
import { openApp } from './app';
import { builtFiles } from './builtFiles';

/** In KB, after compression with gzip. */
const limits = { scripts: 220, touchScripts: 215, webScripts: 200, styles: 20 };

/** Source files that the first screen doesn't need. */
const notForFirstScreen = [
  // The code of forms. Business code uses the names of form events before any form is open.
  /^src\/forms\/(?!formEvents|requestModels\/queues\/)/,
  /^src\/phone\/(fields|forms)\//,
  // Other workspaces, the details of an order, and views that the orders do not use.
  /^src\/marketplace\/(?!common\/|heads\/|orders\/(controls|list|record)\/)/,
  /^src\/reports\//,
  // Business code sets the defaults of charts before any is shown.
  /^src\/kit\/charts\/(?!chart(Cache|Defaults)\.ts)/,
  /^src\/phone\/(designer|savedViews|lists\/paging)\//,
  /^src\/phone\/views\/(calendar|chart|map|orgChart|tree)\//,
  // The orders are a widget without a header or buttons.
  /^src\/(phone|kit)\/widgets\/(frame\/header|header|portlet(Header|Footer)Template|portletHeader)/,
  // Templates of screens that open with a tap, and of tabs.
  /^src\/phone\/lists\/filters\/form\/.*\.vqtpl$/,
  /^src\/phone\/layouts\/tabStrip\/.*\.vqtpl$/,
  // Other bindings.
  /^src\/(desktop|touch|web)\//,
  // Libraries that come on demand.
  /node_modules\/(@floating-ui|air-datepicker|big\.js|dompurify|jsep|leaflet|sortablejs)\//,
  /node_modules\/(echarts|nouislider|zrender)\//,
];

/**
 * These load after the first screen, and "evaluate" comes with the compiler. On a busy machine, or for another list on
 * the page, that may be before its rows are there.
 */
const followingLibraries = /createCompiler|evaluate|floating-ui|purify/;

const { reachedFrom, sourcesOf } = builtFiles(appFolders);

/** The helpers for the templates of orders and services come with the compiler, too. */
const followsFirstScreen = (file: string) =>
  followingLibraries.test(file) ||
  sourcesOf([file]).some((source) => /^src\/marketplace\/(orders|services)\//.test(source));

/** In milliseconds. Code that the app delays for this long is not part of the first screen. */
const longWait = 2000;

/**
 * Runs in the page. On a busy machine, the first screen may take longer than the delays of the code that follows it.
 */
function dropLongWaits(limit: number): void {
  const { setTimeout: start } = window;
  Object.assign(window, {
    setTimeout: (run: () => void, delay = 0, ...values: unknown[]) =>
      delay < limit ? start(run, delay, ...values) : 0,
  });
}

/** In a browser, this script plays the phone. No phone loads it. */
const onlyInBrowser = /\/browserPhone-/;

/** Opens the app and records the package files that its pages request. */
async function watchApp() {
  const app = await openApp();
  onTestFinished(app.close);
  await app.page.addInitScript(dropLongWaits, longWait);
  const asked = new Set<string>();
  app.page.on('request', (request) => asked.add(new URL(request.url()).pathname.slice(1)));
  const filesOfType = (extension: string) =>
    [...asked].filter(
      (file) => file.endsWith(extension) && !onlyInBrowser.test(file) && existsSync(`www/${file}`),
    );
  return { ...app, filesOfType, watchAnew: () => asked.clear() };
}

function expectWeight(files: string[], limit: number): void {
  const weights = files
    .map((file) => ({ file, weight: gzipSync(readFileSync(`www/${file}`)).length / 1024 }))
    .sort((one, other) => other.weight - one.weight);
  const total = weights.reduce((sum, { weight }) => sum + weight, 0);
  const table = weights.map(({ file, weight }) => `${weight.toFixed(1)} ${file}`).join('\n');
  expect(total).toBeGreaterThan(0);
  expect(total, `KB after gzip:\n${table}`).toBeLessThanOrEqual(limit);
}

const matching = (patterns: RegExp[], sources: string[]) =>
  sources.filter((source) => patterns.some((pattern) => pattern.test(source)));

it('the way to the first order is light, and loads only what it needs', async () => {
  const { start, page, filesOfType } = await watchApp();
  await start();
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Proceed to Login' }).click();
  await (await opened).getByRole('button', { name: 'Sign on' }).click();
  await page.locator('.ws-list-row').first().waitFor();
  const scripts = filesOfType('.js');

  expectWeight(scripts, limits.scripts);
  expectWeight(filesOfType('.css'), limits.styles);
  const sources = sourcesOf(scripts);
  expect(sources).toContain('src/marketplace/orders/list/listHandlers.ts');
  expect(matching(notForFirstScreen, sources)).toEqual([]);
  // All other templates load with their code.
  const loadedAlone = scripts.filter((file) => /TEMPLATES?\//.test(file));
  expect(loadedAlone.filter((file) => !file.includes('/zav/fulfilment/seller'))).toEqual([]);
});

it.each([
  { user: 'touch1', others: /^src\/(phone|desktop|web)\//, limit: limits.touchScripts },
  { user: 'web1', others: /^src\/(phone|desktop|touch)\//, limit: limits.webScripts },
])(
  '$user loads no more up to the first rows, and nothing of another binding or a form',
  async ({ user, others, limit }) => {
    const { startAtHome, page, filesOfType, watchAnew } = await watchApp();
    const rows = page.locator('tbody tr td');
    await startAtHome({}, '#WORKSPACE_ID=LISTS_WS', user);
    await rows.first().waitFor();
    watchAnew();
    await page.reload();
    await rows.first().waitFor();
    const scripts = filesOfType('.js').filter((file) => !followsFirstScreen(file));
    expectWeight(scripts, limit);
    expectWeight(filesOfType('.css'), limits.styles);
    const notNeeded = [others, /^src\/(kit|touch|web)\/(fields|forms)\//];
    expect(matching(notNeeded, sourcesOf(scripts))).toEqual([]);
  },
);

it('the fields that two bindings share do not travel to the phone or the desktop', () => {
  const modules = ['FORM_COMPONENTS', 'FORM_CONTAINER_FRAMEWORK'];
  const sourcesFor = (binding: string) =>
    modules.flatMap((id) => sourcesOf(reachedFrom(`fulfilment/module/${binding}_${id}.js`)));
  const sharedFields = [/^src\/kit\/fields\//];
  expect(matching(sharedFields, sourcesFor('jqm'))).not.toEqual([]);
  expect(matching(sharedFields, [...sourcesFor('jqtbs'), ...sourcesFor('ext')])).toEqual([]);
});

it.each([
  ['LOG_DIARY_WS', 'logDiary'],
  ['CONSIGNEE_LOG_DIARY_WS', 'logDiary'],
  ['CONSUMABLE_IDENTITY_WS', 'units'],
  ['CONSIGNEE_CONSUMABLE_IDENTITY_WS', 'units'],
  ['ZAV_SERVICE_INVOICE_DETAILS_WS', 'invoices'],
  ['ZAV_SERVICE_INVOICE_SUMMARY', 'invoices'],
])('%s loads the screen of a service alone, which any binding can draw', (id, folder) => {
  const sources = sourcesOf(reachedFrom(`fulfilment/module/WSPACE_${id}.js`));
  const screens = ['logDiary', 'units', 'invoices', 'summary'].filter((screen) =>
    sources.some((source) => source.startsWith(`src/marketplace/services/${screen}/`)),
  );
  expect(screens).toEqual([folder]);
  expect(matching([/^src\/(phone|desktop|touch|web)\//], sources)).toEqual([]);
});

it.each([
  ['index.html', 'src/device/signOn/landingPage/landingPage.ts'],
  ['login.html', 'src/device/login/loginPage.ts'],
])('%s starts without a binding, the kit or their libraries', async (file, ownSource) => {
  const { server, page, filesOfType, errors } = await watchApp();
  await page.goto(`${server.url}/${file}`, { waitUntil: 'networkidle' });

  const sources = sourcesOf(filesOfType('.js'));
  const forScreens = [
    /^src\/kit\/(?!charts\/chart(Cache|Defaults)\.ts)/,
    /^src\/(phone|marketplace)\//,
    /node_modules\/(jquery|handlebars)\//,
  ];
  expect(sources).toContain(ownSource);
  expect(matching([...notForFirstScreen, ...forScreens], sources)).toEqual([]);
  expect(errors).toEqual([]);
});

it('the package holds no source maps', () => {
  const files = readdirSync('www', { recursive: true, encoding: 'utf8' });
  const scripts = files.filter((file) => file.endsWith('.js'));
  const namesMap = (file: string) =>
    /^\/\/# sourceMappingURL/m.test(readFileSync(`www/${file}`, 'utf8'));
  expect(files.filter((file) => file.endsWith('.map'))).toEqual([]);
  expect(scripts.filter(namesMap)).toEqual([]);
});
