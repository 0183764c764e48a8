import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { isRightToLeft } from '#kit/layouts/direction';
import { leave } from '#kit/leaving/leave';
import { hideTip } from '#kit/responsive/tips';
import { showCurrentWorkspace } from './currentWorkspace';

/** Shows the whole name in a tip if it is cut off. */
function explain({ currentTarget: title }: { currentTarget: HTMLElement }): void {
  if (title.scrollWidth <= title.clientWidth) return;
  Object.assign(title.dataset, { toggle: 'tooltip', originalTitle: title.textContent });
}

/** Lets the user open the workspaces in the strip of this part of the page. */
export function bindWorkspaceStrip(part: string, startAtRight: () => void): void {
  const strip = $(part).find('.vq-strip');
  strip.on('scroll', hideTip);
  listen(pageOwner, strip, 'pointerenter', '.vq-strip__title', explain);
  listen(pageOwner, strip, 'click', '[data-selection-id]', ({ currentTarget }) => {
    const workspaceId: string = currentTarget.dataset.selectionId;
    leave(() => {
      showCurrentWorkspace(workspaceId);
      vq.HashManager?.setHash({ WORKSPACE_ID: workspaceId });
    });
  });
  if (isRightToLeft()) startAtRight();
  showCurrentWorkspace();
}
