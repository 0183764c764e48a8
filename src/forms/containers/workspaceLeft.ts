import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/**
 * Returns a function that says whether the user has gone on from the present workspace. The desktop keeps its workspaces,
 * so there a form still opens in its app while the user is in another one. `noteScreen` would say that they have left.
 */
export function noteWorkspace(): () => boolean {
  const workspace = workspaceMetadata.getCurrentWorkspace();
  // On the landing page, the last workspace has ended before.
  if (workspace?.hasEnded) return () => false;
  return () => Boolean(workspace?.hasEnded);
}
