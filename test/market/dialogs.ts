import type { DialogConfig } from '#core/needs';
import { vq } from '#core/root';
import { replace } from '../replace';

/** Notes the dialogs of the running test in place of showing them. */
export function watchDialogs(): DialogConfig[] {
  const dialogs: DialogConfig[] = [];
  const Dialog = class {
    constructor(private readonly config: DialogConfig) {}
    show = () => void dialogs.push(this.config);
    close = () => {};
  };
  replace(vq, 'Dialog', Dialog);
  return dialogs;
}
