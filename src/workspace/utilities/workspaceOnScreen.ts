import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/** The address may name another workspace, because cards switch workspaces without changing it. */
export const workspaceOnScreen = (): string | undefined =>
  workspaceMetadata.isCardMasterScreen()
    ? undefined
    : workspaceMetadata.getCurrentWorkspaceId() || undefined;
