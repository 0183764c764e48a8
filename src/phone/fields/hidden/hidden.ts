import './wux-hidden.vqtpl';
import { FormElements } from '../base/formElements';
import { registerField } from '../base/registerField';

/** Holds a value that only code writes. */
export class Hidden extends FormElements {}

registerField('vq.lib.Hidden', Hidden, ['wux-hidden']);
