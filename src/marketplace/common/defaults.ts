/*
 * Places form error labels at the bottom and silences `vq.Console.trace`.
 */
import { options } from '#core/options';
import { vq } from '#core/root';

options.form.errorLblPosition = 'bottom';
vq.Console.trace = () => {};
