import $ from 'jquery';
import { vq } from '#core/root';

// Plug-ins that are no ES modules look for the global names.
Object.assign(globalThis, { $, jQuery: $ });

vq.util.removeElement = (element) => $(element).remove();

/** The one document library of the app: every module takes it from here. */
export { $ };
