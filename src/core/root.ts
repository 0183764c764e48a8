import { ownGlobal } from './values/ownGlobal';

/**
 * The one object that holds all names of the framework. It is available as `vq`, `varnel` and
 * `wux`. Each file adds its fixed names here at its own end, and declares them by merging into
 * these interfaces. So `vq.core.Store`, for example, is typed everywhere.
 */
declare global {
  interface VqRoot {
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

const root = (ownGlobal('vq') ?? {
  core: {},
  util: {},
  lib: {},
  env: {},
  comm: {},
  filters: {},
  jsutil: {},
}) as VqRoot;

globalThis.vq = root;
globalThis.varnel = root;
globalThis.wux = root;

export { root as vq };
