/*
 * Finds the text that names a workspace and puts the function on the shared `vq` root when the
 * module loads.
 */
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { nameInBundle } from '#core/texts/nameInBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

declare global {
  interface VqRoot {
    workspaceDisplayName: typeof workspaceDisplayName;
  }
}

/** Returns text, never markup, because users name their workspaces themselves. */
export function workspaceDisplayName(workspaceId: string, displayName?: string): string {
  // If two entries share an id, the last one counts.
  const workspace = workspaceMetadata
    .getWorkspaces()
    .findLast(({ WORKSPACE_ID }) => WORKSPACE_ID === workspaceId);
  // An empty name falls through just as a missing one does.
  return (
    nameInBundle(workspace?.BUNDLE_KEY, displayName) ||
    workspaceId ||
    frameworkText('VARNEL_TECHNOLOGY')
  );
}

// Runs on import, so the module has to be loaded before anyone calls it through `vq`.
vq.workspaceDisplayName = workspaceDisplayName;
