/*
 * Builds the header of the menu layout as one row of columns: menu button, logo, workspace title,
 * user picture, user details and the button for closed widgets. The menu button and a published
 * function share one toggle, which finds the open menu and the button by their ids instead of
 * keeping references. A second published function opens the layer of closed widgets.
 */
import { plainText } from '#core/dialogs/plainText';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { pictureAddress } from '#kit/session/userPicture';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { drawWorkspaceTitle, workspaceTitleId } from '../../shell/workspaceTitle';
import { byId } from '../../toolkit/base/componentTable';
import { Panel } from '../../toolkit/panel/panel';
import '../../userPicture/userPictures';
import { createLogo } from '../header/logo';
import { userDetails } from '../header/userDetails';
import { DockButton } from './dockButton';
import { WorkspaceMenu } from './workspaceMenu';
import '../header/header.css';
import './menuHeader.css';

const menuButtonId = 'menu_layout_show_icon';

/** Opens or closes the menu of workspaces below its button. */
function toggleWorkspaceMenu(): void {
  // A workspace menu serves for one opening only, so a component with this id is a menu that is
  // open now.
  const open = byId('MENU_HEADER_LAYOUT');
  const button = byId(menuButtonId);
  // Scripts can call this without a header on the page. There is no button to open from then, and
  // nothing happens.
  if (open) open.hide();
  else if (button) new WorkspaceMenu().openFrom(button.element);
}

/**
 * A function, so that each header gets its own DockButton, and reads the texts and the title when
 * it is made and not on import.
 */
const columns = () => [
  {
    columnWidth: 0.03,
    items: {
      xtype: 'button',
      id: menuButtonId,
      cls: menuButtonId,
      iconCls: 'icon-menu',
      tip: frameworkText('LBL_MENU', 'Menu'),
      handler: toggleWorkspaceMenu,
    },
  },
  { columnWidth: 0.25, cls: 'cardlogo-con', html: createLogo() },
  {
    columnWidth: 0.25,
    id: workspaceTitleId,
    html: drawWorkspaceTitle(plainText(workspaceMetadata.getCurrentWorkspaceTitle())),
  },
  {
    xtype: 'wux-userimage-menulayout',
    columnWidth: 0.05,
    cls: 'wuxuserimage-wrap-layoutmenu',
    width: 58,
    height: 58,
    tip: frameworkText('LBL_USER_IMAGE', 'User Image'),
    URL: pictureAddress('GET'),
  },
  { columnWidth: 0.18, ...userDetails({ prefix: 'menulayout' }) },
  { columnWidth: 0.1, id: 'dockMenu', cls: 'dockMenuCls', items: new DockButton() },
];

/** A header with the workspaces on one side and the closed widgets on the other. */
export class MenuHeader extends Panel {
  constructor() {
    super({ cls: 'vq-desktop-head menulayoutheaderpanel', layout: 'column', items: columns() });
  }
}

publish('vq.showWkspaceInMlayout', toggleWorkspaceMenu);
// Unlike a press on the button, this never closes the layer. It does nothing without a header or
// without closed widgets.
publish('vq.applnlayout.menu.dockLayer', () => {
  const button = byId('dock_menu_layout_show_icon') as DockButton | undefined;
  button?.layer.openFrom(button.element);
});
