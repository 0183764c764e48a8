import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { isRightToLeft } from '#kit/layouts/direction';
import { hideTip } from '#kit/responsive/tips';
import { showCurrentWorkspace } from './currentWorkspace';

/** A name that is cut off shows whole in a tip. */
function explain({ currentTarget: title }: { currentTarget: HTMLElement }): void {
  if (title.scrollWidth <= title.clientWidth) return;
  Object.assign(title.dataset, { toggle: 'tooltip', originalTitle: title.textContent });
}

/** Makes the strip of workspaces in this part of the page a way to open them. */
export function bindWorkspaceStrip(part: string, startAtRight: () => void): void {
  const strip = $(part).find('.vq-strip');
  strip.on('scroll', hideTip);
  strip.on('pointerenter', '.vq-strip__title', explain);
  strip.on('click', '[data-selection-id]', ({ currentTarget }) => {
    const workspaceId: string = currentTarget.dataset.selectionId;
    showCurrentWorkspace(workspaceId);
    vq.HashManager?.setHash({ WORKSPACE_ID: workspaceId });
  });
  if (isRightToLeft()) startAtRight();
}
