import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/** Returns the id of the workspace that the address names, or of the first one if it names none. */
export const workspaceInAddress = (): string | undefined =>
  vq.HashManager?.getHashData().WORKSPACE_ID || workspaceMetadata.getWorkspaces()[0]?.WORKSPACE_ID;
