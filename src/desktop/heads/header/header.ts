/*
 * Builds the header that several layouts share, as one row of columns. It gives out a class rather
 * than a panel, so that a layout can register it and the panel can be constructed later. The
 * columns are made anew in each constructor call, so title, user and texts are those of that
 * moment.
 */
import { plainText } from '#core/dialogs/plainText';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { pictureAddress } from '#kit/session/userPicture';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { drawWorkspaceTitle, workspaceTitleId } from '../../shell/workspaceTitle';
import type { Item } from '../../toolkit/base/container';
import { Panel } from '../../toolkit/panel/panel';
import '../../userPicture/userPictures';
import { createLogo } from './logo';
import { userDetails } from './userDetails';
import './header.css';

function logoutButton(): Item {
  const label = frameworkText('LBL_LOGOUT', 'Log out');
  const text = document.createElement('span');
  text.className = 'cardlogouttext';
  text.textContent = label;
  // The function is looked up at the press, so one that is set after the header was drawn still
  // works. Without one, the press does nothing.
  const handler = () => vq.logoutUser?.();
  return { xtype: 'button', cls: 'cardlogout', iconCls: 'icon-logout', tip: label, text, handler };
}

/**
 * The widths are shares of the row. They add up to 0.96, so a change to one must leave the sum at
 * 1 or below to keep a single row.
 */
const columns = (): Item[] => [
  { columnWidth: 0.15, cls: 'cardlogo-con', html: createLogo() },
  {
    columnWidth: 0.45,
    id: workspaceTitleId,
    cls: 'wstitlecolumn',
    html: drawWorkspaceTitle(plainText(workspaceMetadata.getCurrentWorkspaceTitle())),
  },
  {
    xtype: 'wux-userimage',
    columnWidth: 0.05,
    cls: 'wuxuserimage-wrap',
    width: 58,
    height: 58,
    tip: frameworkText('LBL_USER_IMAGE', 'User Image'),
    URL: pictureAddress('GET'),
  },
  { columnWidth: 0.18, ...userDetails({ prefix: 'card' }) },
  {
    columnWidth: 0.06,
    cls: 'card-cust-pref',
    bodyCls: 'cardlsettings-con',
    items: {
      xtype: 'button',
      cls: 'cardsettings',
      iconCls: 'icon-settings',
      tip: frameworkText('LBL_PREF', 'Preferences'),
      // This needs showPreferences to be set by the time of the press.
      handler: () => vq.showPreferences(),
    },
  },
  { columnWidth: 0.07, cls: 'cardlogout-con', bodyCls: 'cardlogout-con', items: logoutButton() },
];

/**
 * Returns a function that makes a header with the logo, the title of the workspace on show, and the user's controls.
 * The headers of the layouts differ only in class and height.
 */
export const headerWith = (settings: { cls: string; height?: number }) =>
  class extends Panel {
    constructor() {
      super({ ...settings, layout: 'column', items: columns() });
    }

    override initComponent(): void {
      super.initComponent();
      // The shared class is added here, so a layout passes only its own class in the settings.
      this.addClass('vq-desktop-head');
    }
  };
