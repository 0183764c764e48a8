import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/** Returns a function that says whether the user has gone on from the present workspace. */
export function noteWorkspace(): () => boolean {
  const workspace = workspaceMetadata.getCurrentWorkspace();
  // On the landing page, the last workspace has ended before.
  if (workspace?.hasEnded) return () => false;
  return () => Boolean(workspace?.hasEnded);
}
