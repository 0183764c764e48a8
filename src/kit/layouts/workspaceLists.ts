import { applicationLayout } from '#metadata/holders/applicationLayout';

/**
 * Names the element in which an application layout lists its workspaces, and the class that marks
 * the current one.
 */
export interface WorkspaceList {
  itemId: string;
  mark: string;
}

export const sideBarList: WorkspaceList = {
  itemId: 'vq-al__menu-wslink-container',
  mark: 'vq-al__menu-is-selected',
};

const listsByHeader: Record<string, WorkspaceList> = {
  excardheader: { itemId: 'vq-al__excard-ws-list', mark: 'vq-al__excard-is_selected' },
  menuheader: sideBarList,
};

const listsByFooter: Record<string, WorkspaceList> = {
  tabletopfooter: { itemId: 'vq-al__tabletop-ws-list', mark: 'vq-al__tabletop-is_selected' },
  appfooter: { itemId: 'vq-al__app-ws-list', mark: 'vq-al__app-is_selected' },
};

const headersWithTitle = ['menuheader', 'cardheader', 'tabheader'];

const componentNames = () => ({
  header: applicationLayout.getHeaderComponentName() ?? '',
  footer: applicationLayout.getFooterComponentName() ?? '',
});

/**
 * Returns the list that follows every change of the workspace. The marketplace's side bar marks its
 * own entries.
 */
export function workspaceListInUse(): WorkspaceList | undefined {
  const { header, footer } = componentNames();
  return header === 'excardheader'
    ? listsByHeader.excardheader
    : (listsByFooter[footer] ?? listsByHeader[header]);
}

/** Returns whether the head shows the name of the current workspace. */
export function isWorkspaceTitled(): boolean {
  const { header, footer } = componentNames();
  return footer in listsByFooter || headersWithTitle.includes(header);
}
