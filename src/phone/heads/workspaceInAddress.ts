import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/** The workspace that the address names. An empty address leads to the first one. */
export const workspaceInAddress = (): string | undefined =>
  vq.HashManager?.getHashData().WORKSPACE_ID || workspaceMetadata.getWorkspaces()[0]?.WORKSPACE_ID;
