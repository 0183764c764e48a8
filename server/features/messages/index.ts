import { serverScript } from '../../builders/scripts';
import type { Feature } from '../../core/feature';

/** Serves the dialog in which the scripts of all other features show their results. */
export const messages: Feature = { modules: serverScript('messages', 'MESSAGES') };
