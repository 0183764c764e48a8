import { onTestFinished } from 'vitest';
import type { DialogConfig } from '#core/needs';
import { vq } from '#core/root';

/** Notes the dialogs of the running test in place of showing them. */
export function watchDialogs(): DialogConfig[] {
  const dialogs: DialogConfig[] = [];
  const { Dialog } = vq;
  vq.Dialog = class {
    constructor(private readonly config: DialogConfig) {}
    show = () => void dialogs.push(this.config);
    close = () => {};
  };
  onTestFinished(() => {
    vq.Dialog = Dialog;
  });
  return dialogs;
}
