import { expect, it } from 'vitest';
import './operations';
import { vq } from './root';

it('offers the core programming interface under all names of the root, and on the core', () => {
  expect([varnel, wux]).toEqual([vq, vq]);
  const names =
    'ns namespace apply applyIf extend clone isEmpty isArray isObject isFunction isString isNumber ' +
    'isBoolean isDate isDefined isValidDOMObject isIE isIE6 isChrome isOpera isFireFox isNativeIOS ' +
    'id emptyFn num each arrayToObject encode decode stringToJsonObject urlEncode htmlDecode ' +
    'htmlEncode getUrlParameterByKey pointcut ready whenReady participateInReady moduleReady ' +
    'metaDataSyncReady validateSyncReady';
  for (const name of names.split(' ')) {
    expect(vq, name).toHaveProperty(name, expect.any(Function));
    expect(vq.core, name).toHaveProperty(name, vq[name as 'id']);
  }
});
