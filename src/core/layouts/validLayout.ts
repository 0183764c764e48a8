/*
 * Looks a layout up among the children of the current workspace, and offers the check on `vq` too.
 */
import { needs } from '../needs';
import { vq } from '../root';

declare global {
  interface VqRoot {
    isValidLayout: typeof isValidLayout;
  }
}

/** Returns whether the current workspace has the layout. */
export function isValidLayout(layoutId: string): boolean {
  const { workspace } = needs;
  const layouts = workspace.getWorkSpaceById(workspace.getCurrentWorkspaceId())?.CHILD_LAYOUTS;
  // Without a workspace, or with something other than a list, the result is false.
  return Array.isArray(layouts) && layouts.some(({ LAYOUT_ID }) => LAYOUT_ID === layoutId);
}

vq.isValidLayout = isValidLayout;
