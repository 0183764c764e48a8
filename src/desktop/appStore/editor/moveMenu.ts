import { frameworkText } from '#core/texts/frameworkText';
import { isMirrored } from '../../toolkit/base/isMirrored';
import '../../toolkit/buttons/buttonGroup';
import type { ButtonSettings } from '../../toolkit/buttons/button';
import { Menu } from '../../toolkit/menu/menu';
import type { Direction } from './arrangement';

/** The names of the buttons if the server has none. */
const names = { up: 'Up', left: 'Left', right: 'Right', down: 'Down' };

type Side = keyof typeof names;

/** Makes the menu with which the user moves a card. Each button lies on the side to which it moves the card. */
export function createMoveMenu(move: (direction: Direction) => void): Menu {
  const sides: Side[] = ['left', 'right'];
  const [back = 'left', on = 'right'] = isMirrored(document.body) ? sides.toReversed() : sides;
  const button = (side: Side, direction: Direction, more?: ButtonSettings): ButtonSettings => ({
    tip: frameworkText(`LBL_${side.toUpperCase()}`, names[side]),
    iconCls: `vq-move-${side}`,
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
          button('up', 'up', wide),
          button(back, 'back'),
          button(on, 'on'),
          button('down', 'down', wide),
        ],
      },
    ],
  });
  return menu;
}
