import { vq } from '#core/root';

declare global {
  interface VqAppContainerUtil {
    /** The workspace that a launch is opening. */
    newWSId?: string;
    /** The layout that a launch opens there. */
    newLayoutId?: string;
    /** The widget for which a launch waits. */
    widgetId?: string;
  }
}

/**
 * What a launch leaves for the screens that it opens. The launch operations are members of the same
 * object.
 */
export const launchState: VqAppContainerUtil = vq.AppContainerUtil ?? {};

vq.AppContainerUtil = launchState;
