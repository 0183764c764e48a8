import $ from 'jquery';
import { vq } from '#core/root';
import { ownGlobal } from '#core/values/ownGlobal';

// Scripts look for the global names. Another firm's page around the app keeps its own, since its plug-ins belong to that.
for (const name of ['$', 'jQuery']) {
  if (!ownGlobal(name)) Object.assign(globalThis, { [name]: $ });
}

vq.util.removeElement = (element) => $(element).remove();

/** Every module takes jQuery from here, so that the app has only one instance. */
export { $ };
