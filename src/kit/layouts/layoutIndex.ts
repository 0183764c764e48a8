import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

declare global {
  interface VqUtil {
    getLayoutIndex: typeof getLayoutIndex;
  }
}

/** Returns the index of a layout in the current workspace, or -1. */
export const getLayoutIndex = (layoutId: string): number =>
  workspaceMetadata.getLayoutsForWS().findIndex(({ LAYOUT_ID }) => LAYOUT_ID === layoutId);

vq.util.getLayoutIndex = getLayoutIndex;
