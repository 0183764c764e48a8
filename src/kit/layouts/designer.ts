import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/** The workspace in which users build workspaces. Each server has it under one of these ids. */
const designerWorkspaces = ['ZUV', 'DYV'] as const;

/** Returns the id under which the user's server has it. */
export function designerWorkspace(): string {
  const own = workspaceMetadata
    .getWorkspaces()
    .find(({ WORKSPACE_ID }) => isDesigner(WORKSPACE_ID));
  return own?.WORKSPACE_ID ?? designerWorkspaces[0];
}

export const isDesigner = (workspaceId: string | null): boolean =>
  designerWorkspaces.some((id) => id === workspaceId);
