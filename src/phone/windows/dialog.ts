import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { DialogBox } from './dialogBox';

/**
 * The class that all screens use by its short name. Scripts may change it without affecting other
 * windows.
 */
export class Dialog extends DialogBox {}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'MODAL_DIALOG' }, Dialog);
vq.Dialog = Dialog;
