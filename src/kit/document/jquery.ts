import $ from 'jquery';
import { vq } from '#core/root';

// The scripts of servers look for the global names.
Object.assign(globalThis, { $, jQuery: $ });

vq.util.removeElement = (element) => $(element).remove();

/** Every module takes jQuery from here, so that the app has only one instance. */
export { $ };
