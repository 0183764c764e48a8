/*
 * Builds the menu of the user's settings under one fixed id, by which a later call finds it again,
 * so no reference to it is kept. Opening removes an earlier menu, builds a new one, places it and
 * slides it in. Its entries lead back to the picture or on to vq.
 */
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { byId } from '../toolkit/base/componentTable';
import { animate } from '../toolkit/effects/animate';
import { Menu } from '../toolkit/menu/menu';
import type { UserPicture } from './userPicture';

const menuId = 'MENU_HEADER_PIC_LAYOUT';

/**
 * Does nothing if no menu has this id, so it can be called at any time.
 */
export const closeSettingsMenu = (): void => byId(menuId)?.destroy();

const entry = (text: string, icon: string, handler: () => void) => ({
  text,
  cls: 'menu-pic-icon-cls',
  iconCls: `menulayoutsettingsiconDefault menu-${icon}-icon`,
  handler,
});

/** Opens the menu below the header, where the user has pressed the picture. */
export function openSettingsMenu(picture: UserPicture, { detail, pageX: left }: MouseEvent): void {
  closeSettingsMenu();
  const menu = new Menu({
    id: menuId,
    maxHeight: 500,
    once: true,
    items: [
      entry(frameworkText('LBL_CHANGE_USER_IMAGE', 'Change Picture'), 'pic', () =>
        picture.editUploadPicture(),
      ),
      entry(frameworkText('LBL_SETTINGS', 'Settings'), 'settings', () => vq.showPreferences()),
      entry(frameworkText('LBL_LOG_OUT', 'Logout'), 'logout', () => vq.logoutUser?.()),
    ],
  });
  // A picture inside another component takes that component's lower edge.
  const { element } = picture.owner ?? picture;
  const top = element.getBoundingClientRect().bottom;
  // A click by a key has no coordinates.
  menu.showAt(detail ? { left, top } : picture.element);
  animate(menu.element, 'slideIn', { anchor: 't' });
}
