import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { DialogBox } from './dialogBox';

/** What all screens ask for by its short name. Scripts may change it and leave the windows alone. */
export class Dialog extends DialogBox {}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'MODAL_DIALOG' }, Dialog);
vq.Dialog = Dialog;
