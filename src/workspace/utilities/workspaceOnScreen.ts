import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/** The address may name another one, because cards switch without it. */
export const workspaceOnScreen = (): string | undefined =>
  workspaceMetadata.isCardMasterScreen()
    ? undefined
    : workspaceMetadata.getCurrentWorkspaceId() || undefined;
