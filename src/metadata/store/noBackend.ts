import { LOGGER } from '#core/log/logger';
import type { Backend } from './backend';

const logMissingStore = () => LOGGER.error('No store has been set');

/** For a device that cannot store records. It finds none and stores none. */
export const noBackend: Backend = {
  kind: '',
  get: (_type, _key, answer) => answer(null),
  set: logMissingStore,
  remove: logMissingStore,
  removeAll: logMissingStore,
  getSyncTime: (answer) => answer(''),
  updateSyncTime: logMissingStore,
  getSyncList: (answer) => answer([]),
  hasRoom: () => false,
};
