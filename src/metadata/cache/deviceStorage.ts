/*
 * Adapts the operations of a metadata provider to vq.persist, which takes a combined key: type
 * "FORM" and id "F1" become "FORM|F1". While vq.persist is unset, the calls do nothing and their
 * callbacks do not run.
 */
import { vq } from '#core/root';
import { isEmpty, isObject, isString } from '#core/values/kinds';
import type { MetadataProvider } from './provider';

const MetadataDelim = '|';

const storageKey = (type: unknown, id: string) =>
  isString(type) ? `${type}${MetadataDelim}${id}` : id;

/** Stores each record in the device store, once the store's module has loaded. */
export const varnelStorage = {
  MetadataDelim,

  getMetaData(type, id, answer) {
    if (!isEmpty(id)) vq.persist?.getValue(type, storageKey(type, id), answer);
  },

  storeMetaData(type, record, done, scope, syncTimeFlag) {
    if (!isObject(record)) return;
    const { id, value, serverdatetime } = record;
    // An incomplete record is dropped without a report, so a caller must not wait for done.
    if (isEmpty(id) || isEmpty(value) || isEmpty(serverdatetime)) return;
    const key = storageKey(type, id);
    // The key comes first here, but second in getValue.
    vq.persist?.setValue(key, type, value, serverdatetime, id, done, scope, syncTimeFlag);
  },

  removeValue(type, id, done, scope) {
    // Without a text type the id alone is the key, as in storageKey.
    if (isString(type)) vq.persist?.removeValue(storageKey(type, id), type, id, done, scope);
    else vq.persist?.removeValue(id, '', '', done, scope);
  },

  removeAll(done, scope) {
    vq.persist?.removeAll(done, scope);
  },
} satisfies MetadataProvider & { MetadataDelim: string };
