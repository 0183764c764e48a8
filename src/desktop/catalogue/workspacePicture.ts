/** Names a workspace's picture in the app's set of icons, behind the class by which themes know it. */
export const workspacePicture = (workspaceId = '', themeClass = workspaceId): string =>
  `${themeClass} flaticon-default flaticon-${workspaceId}`;
