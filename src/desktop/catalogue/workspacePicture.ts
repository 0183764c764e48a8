/** Returns the classes of a workspace's picture: the one that themes use, and that of the app's own icon. */
export const workspacePicture = (workspaceId = '', themeClass = workspaceId): string =>
  `${themeClass} flaticon-default flaticon-${workspaceId}`;
