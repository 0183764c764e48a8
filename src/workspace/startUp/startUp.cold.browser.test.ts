/*
 * Runs the start-up against prepared answers for the sync and the module files, whose bodies note
 * in `ran` that they were executed. Each page load imports the start-up file under another query,
 * which gives it fresh state such as `isStarted`. The registry, the preferences and the recorded
 * arrays carry over, so the second test builds on what the first has left.
 */
import { beforeAll, expect, it, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { MessageBus } from '#core/bus/messageBus';
import { VLCR } from '#core/registries/componentRegistry';
import { metaDataSyncReady } from '#core/startup/ready';
import { moduleList } from '#metadata/holders/moduleList';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import '#metadata/sync/metadataSync';
import '#metadata/viewBase';

const controller = '/WidgetControllerServlet';
const syncTime = '10/01/2026 09:00:00';
/**
 * The tests rely on the positions: the second module fails at first, the third registers the
 * viewport, and the last is wanted only for backward compatibility.
 */
const modules = [
  'VQ_READY',
  'IMPL_JQTBS_READY',
  'IMPL_APPL_ZAV_JQTBS',
  'VQ_BACKWARD_COMPATIBILITY_JS',
];
const contentType = 'text/javascript';

const viewports: { elem: Element }[] = [];
const ran: string[] = [];
// The answered files run as scripts of the page and can reach these arrays only as globals.
Object.assign(globalThis, { viewports, ran });

const body = (id: string) => `ran.push('${id}');`;
const viewport = `VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, class {
  constructor(config) { viewports.push(config); }
});`;

/**
 * Reduces an address such as '/fulfilment/module/VQ_READY.js' to 'VQ_READY'.
 */
const modulesAskedFor = () =>
  Array.from(document.scripts, ({ src }) => src)
    .filter((src) => src.includes('/fulfilment/module/'))
    .map((src) => src.replace(/.*module\/|\.js$/g, ''));

/** The start-up runs when its file is loaded, as on a page that has just been opened. */
const openPage = (page: string) => import(/* @vite-ignore */ `./startUp.ts?${page}`);

beforeAll(async () => {
  const json = { response: { value: { METADATA: [], SYNC_TIME: syncTime } } };
  await commands.answerRequests(controller, { body: JSON.stringify(json) });
  for (const id of modules) {
    const reply = { body: body(id) + (id === modules[2] ? viewport : ''), contentType };
    // The failure is answered before the proper reply, so a second request for this module
    // succeeds.
    const failure = id === modules[1] ? [{ status: 500 }] : [];
    await commands.answerRequests(`/fulfilment/module/${id}.js`, ...failure, reply);
  }
  moduleList.setJsFilesLoaderMetadata({
    URL_CONTEXT_ROOT: 'http://localhost:8080/fulfilment/',
    ...Object.fromEntries(modules.map((id) => [id, { URL: `module/${id}.js` }])),
  });
  workspaceMetadata.setContextRoot('http://localhost:8080/fulfilment/');
  workspaceMetadata.setControllerUrl(controller);
  systemPreferences.setHybrid('true');
  systemPreferences.setFramework('jqtbs');
  preferences.setApplicaionLayout('ZAV');
  document.body.innerHTML = '<div id="CONTENT_DIV"></div>';
});

it('starts the screens once, after the first sync, though a module fails', async () => {
  await openPage('first');
  await vi.waitFor(() => expect(viewports).toHaveLength(1));
  expect(modulesAskedFor()).toEqual(modules.slice(0, 3));
  // The failed module was asked for but did not run, and the one after it still did.
  expect(ran).toEqual(['VQ_READY', 'IMPL_APPL_ZAV_JQTBS']);
  expect(viewports[0]?.elem).toBe(document.querySelector('#CONTENT_DIV'));

  const synced = vi.fn();
  metaDataSyncReady(synced);
  const now = performance.now();
  vi.spyOn(performance, 'now').mockReturnValue(now + 3000);
  MessageBus.publish('vq.env.network.stateChanged');
  // One call is for the sync that had ended before `synced` was registered, the other for the sync
  // that the network change causes.
  await vi.waitFor(() => expect(synced).toHaveBeenCalledTimes(2));
  expect(await commands.requestsSeen(controller)).toHaveLength(2);
  expect(viewports).toHaveLength(1);

  // Asking again for the module that failed must load it, so a failure may not be remembered as
  // done.
  await new Promise<void>((resolve) => WUXDOWNLOADMGR.requestScripts(modules[1] ?? '', resolve));
  expect(ran.at(-1)).toBe('IMPL_JQTBS_READY');
});

it('leaves a page without a viewport to its own launcher', async () => {
  // Replaces the viewport that the first test has left in the registry, so that the start-up finds
  // none.
  VLCR.registerCmp({ VIEW_TYPE: 'VIEWPORT' }, undefined as never);
  systemPreferences.setBackwardCompatibilityEnabled(true);
  const launch = vi.fn();
  document.addEventListener('varnel-customlauncher', launch);
  const requestScripts = vi.spyOn(WUXDOWNLOADMGR, 'requestScripts');
  await openPage('second');
  await vi.waitFor(() => expect(launch).toHaveBeenCalledOnce());
  // The module for backward compatibility must come before all others.
  expect(requestScripts.mock.calls[0]?.[0]).toEqual([modules[3], ...modules.slice(0, 3)]);
  // This is still the viewport of the first test.
  expect(viewports).toHaveLength(1);
});

// The expected classes follow the order of `marks`. The first browser names Linux before Android,
// so it is not 'linux', and its 'like Gecko' has no slash, so it is not 'gecko'.
it.each([
  [
    'Mozilla/5.0 (Linux; Android 13; wv) AppleWebKit/537.36 (KHTML, like Gecko) Version/4.0 Chrome/119.0 Mobile Safari/537.36',
    'android webkit chrome',
  ],
  [
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) AppleWebKit/605.1 (KHTML, like Gecko) Version/17.0 Mobile/15E148 Safari/604.1',
    'ios webkit safari',
  ],
  ['Mozilla/5.0 (X11; Linux x86_64; rv:120.0) Gecko/20100101 Firefox/120.0', 'linux gecko firefox'],
])('tells the style sheets what the page runs on: %s', async (userAgent, classes) => {
  // The classes are added while the start-up file is evaluated, so the user agent must be replaced
  // before the import.
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
  document.documentElement.className = '';
  await openPage(classes.replaceAll(' ', '-'));
  expect(document.documentElement.className).toBe(classes);
});
