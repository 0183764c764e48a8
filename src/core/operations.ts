import { extend } from './classes/extend';
import { pointcut } from './registries/pointcut';
import { vq } from './root';
import * as startUp from './startup/ready';
import * as browser from './values/browser';
import { apply, applyIf, clone } from './values/copy';
import { decode, encode, queryParameter, urlEncode } from './values/encoding';
import { id, PHANTOM } from './values/ids';
import * as tests from './values/kinds';
import { arrayToObject, each } from './values/lists';
import { ns } from './values/namespace';
import { num } from './values/numbers';
import { htmlDecode, htmlEncode } from './values/texts';

/** The core programming interface, as screens and server scripts call it. */
const operations = {
  ...tests,
  ...browser,
  ...startUp,
  ns,
  namespace: ns,
  apply,
  applyIf,
  extend,
  clone,
  pointcut,
  id,
  emptyFn: (): void => {},
  num,
  each,
  arrayToObject,
  encode,
  decode,
  stringToJsonObject: decode,
  urlEncode,
  htmlDecode,
  htmlEncode,
  getUrlParameterByKey: (name: string) => queryParameter(location.search, name),
};

type CoreOperations = typeof operations;

declare global {
  interface VqRoot extends CoreOperations {
    /** The metadata cache waits this many milliseconds for the answer of each provider. */
    metaDataLoadCallBackTimer: number;
    /** A list shows this in place of an empty value. */
    NULL_VAL_REPLACE: string;
  }
  interface VqCore extends CoreOperations {
    PHANTOM: string;
  }
}

// If a binding has registered its own, those stay.
applyIf(vq, { ...operations, metaDataLoadCallBackTimer: 5000, NULL_VAL_REPLACE: '--' });
Object.assign(vq.core, operations, { PHANTOM });
