import { isMirrored } from '../../toolkit/base/isMirrored';
import '../../toolkit/buttons/buttonGroup';
import type { ButtonSettings } from '../../toolkit/buttons/button';
import { Menu } from '../../toolkit/menu/menu';
import type { Direction } from './arrangement';

/** Makes the menu with which the user moves a card. Each button lies on the side to which it moves the card. */
export function createMoveMenu(move: (direction: Direction) => void): Menu {
  const sides = ['Left', 'Right'];
  const [back, on] = isMirrored(document.body) ? sides.toReversed() : sides;
  const button = (tip = '', direction: Direction, more?: ButtonSettings): ButtonSettings => ({
    tip,
    iconCls: `vq-move-${tip.toLowerCase()}`,
    handler() {
      // The menu gives the focus back before the card moves, so that the card can keep it.
      menu.hide();
      move(direction);
    },
    ...more,
  });
  const wide = { colspan: 2, width: 39 };
  const menu = new Menu({
    cls: 'vq-move-menu',
    keys: false,
    items: [
      {
        xtype: 'buttongroup',
        layoutConfig: { columns: 2 },
        items: [
          button('Up', 'up', wide),
          button(back, 'back'),
          button(on, 'on'),
          button('Down', 'down', wide),
        ],
      },
    ],
  });
  return menu;
}
