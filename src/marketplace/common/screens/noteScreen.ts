import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/**
 * Returns a function that says whether the user is still on the present screen. Ask it after a wait, before anything
 * opens: it would cover whatever the user is doing on another screen by then.
 */
export function noteScreen(): () => boolean {
  const workspaceId = workspaceMetadata.getCurrentWorkspaceId();
  return () => workspaceMetadata.getCurrentWorkspaceId() === workspaceId;
}
