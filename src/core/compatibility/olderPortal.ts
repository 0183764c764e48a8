import { VWMC, VWMH } from '../registries/menuHandlers';
import { vq } from '../root';
import { isEmpty } from '../values/kinds';
import { ownGlobal } from '../values/ownGlobal';

type Names = Record<string, unknown>;

declare global {
  var quorvel: Names;
  var QWMC: typeof VWMC;
  var QWMH: typeof VWMH;
}

const sharedNames = [
  'apps',
  'logoutSuccess',
  'logoutUser',
  'deleteCookies',
  'Dialog',
  'formelement',
  'jsutil',
  'listview',
  'openNewWindow',
  'preferences',
  'systempreferences',
  'util',
  'widget',
  'Window',
];

const framework = vq as unknown as Names;

/** Hands over what the framework has under a name, or will have: some classes load only when they are needed. */
function whenDefined(name: string, use: (service: unknown) => void): void {
  if (framework[name] !== undefined) {
    use(framework[name]);
    return;
  }
  Object.defineProperty(framework, name, {
    configurable: true,
    get: () => undefined,
    set(value) {
      const usual = { writable: true, enumerable: true, configurable: true };
      Object.defineProperty(framework, name, { value, ...usual });
      use(value);
    },
  });
}

// Screens for the older portal keep what a name held first, also if business code replaces it later.
if (isEmpty(ownGlobal('quorvel'))) globalThis.quorvel = {};
for (const name of sharedNames) {
  whenDefined(name, (service) => {
    quorvel[name] = service;
    if (name === 'widget') quorvel.Widget = service;
  });
}
if (isEmpty(quorvel.workspace)) quorvel.workspace = {};
(quorvel.workspace as Names).metadata = vq.workspace?.metadata;
globalThis.QWMC = VWMC;
globalThis.QWMH = VWMH;
