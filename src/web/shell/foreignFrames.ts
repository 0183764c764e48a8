import { latestStep } from '#core/events/latestStep';
import { isForeign } from '#kit/document/foreignParts';

/** Runs when the user goes into a frame of another firm's page. No events of a frame reach the page around it. */
export function followForeignFrames(run: (frame: HTMLIFrameElement) => void): void {
  addEventListener('blur', () => {
    const { activeElement: frame } = document;
    if (frame instanceof HTMLIFrameElement && isForeign(frame)) run(frame);
  });
}

// The frame may be a menu that leads to another workspace, and the app asks before that takes entries along.
followForeignFrames(() => {
  Object.assign(latestStep, { isUsers: true, isOutside: true });
});
