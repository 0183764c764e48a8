import { vq } from '#core/root';

declare global {
  interface VqAppContainerUtil {
    /** The workspace that a launch is on its way to. */
    newWSId?: string;
    /** Holds the layout that a launch wants to see there. */
    newLayoutId?: string;
    /** The widget that a launch waits for. */
    widgetId?: string;
  }
}

/**
 * Holds what a launch leaves for the screens that it opens. The launch operations join the same
 * object.
 */
export const launchState: VqAppContainerUtil = vq.AppContainerUtil ?? {};

vq.AppContainerUtil = launchState;
