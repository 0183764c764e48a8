/** The workspace in which users build workspaces. It has two ids. */
const designerWorkspaces = ['ZUV', 'DYV'] as const;

export const [designerWorkspace] = designerWorkspaces;

export const isDesigner = (workspaceId: string | null): boolean =>
  designerWorkspaces.some((id) => id === workspaceId);
