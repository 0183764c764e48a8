import { VWMC, VWMH } from '../registries/menuHandlers';
import { vq } from '../root';
import { isEmpty } from '../values/kinds';
import { ns } from '../values/namespace';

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

// Screens for the older portal get the framework in its state at the time when this file runs.
const framework = vq as unknown as Names;
// The classes of the older forms come later, and add themselves to this same object.
ns('vq.formelement');
if (isEmpty(globalThis.quorvel)) globalThis.quorvel = {};
for (const name of sharedNames) quorvel[name] = framework[name];
quorvel.Widget = framework.widget;
if (isEmpty(quorvel.workspace)) quorvel.workspace = {};
(quorvel.workspace as Names).metadata = vq.workspace?.metadata;
globalThis.QWMC = VWMC;
globalThis.QWMH = VWMH;
