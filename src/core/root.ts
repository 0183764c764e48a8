import { ownGlobal } from './values/ownGlobal';

/**
 * The one object that holds all names of the framework. It is available as `vq`, `varnel` and
 * `wux`. Each file adds its fixed names here at its own end, and declares them by merging into
 * these interfaces. So `vq.core.Store`, for example, is typed everywhere.
 */
declare global {
  interface VqRoot {
    /** The file that has made this object. It tells builds apart. */
    file: string;
    core: VqCore;
    util: VqUtil;
    lib: VqLib;
    env: VqEnv;
    comm: VqComm;
    filters: VqFilters;
    jsutil: VqJsutil;
  }
  interface VqCore {}
  interface VqUtil {}
  interface VqLib {}
  interface VqEnv {}
  interface VqComm {}
  interface VqFilters {}
  interface VqJsutil {}
  var vq: VqRoot;
  var varnel: VqRoot;
  var wux: VqRoot;
}

/** Tests load a file anew with another query. */
const file = import.meta.url.replace(/\?.*/, '');

const root = (ownGlobal('vq') ?? {
  core: {},
  util: {},
  lib: {},
  env: {},
  comm: {},
  filters: {},
  jsutil: {},
}) as VqRoot;

// A script that runs before the core may have made the object.
root.file ??= file;

/**
 * A second core would take the place of the first one, without its settings and session. So it must not run, whatever
 * has loaded it, nor does any code that imports it.
 */
if (root.file !== file) {
  dispatchEvent(new Event('outdated'));
  throw new Error('This file belongs to another build than the page.');
}

globalThis.vq = root;
globalThis.varnel = root;
globalThis.wux = root;

export { root as vq };
