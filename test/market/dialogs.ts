import type { DialogConfig } from '#core/needs';
import { vq } from '#core/root';
import { replace } from '../replace';

/** Records the dialogs of the running test, without showing them. */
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
