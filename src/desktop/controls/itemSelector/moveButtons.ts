import { frameworkText } from '#core/texts/frameworkText';
import { Button } from '../../toolkit/buttons/button';
import type { ItemSelector, ItemSelectorSettings } from './itemSelector';

/** The ways in which the user moves selected entries. */
export type Move = 'toTop' | 'up' | 'fromTo' | 'toFrom' | 'down' | 'toBottom';

interface MoveIcon {
  cls: string;
  move: Move;
  /** The setting that hides the icon. */
  flag: Extract<keyof ItemSelectorSettings, `draw${string}`>;
  text: string;
  fallback: string;
}

const icons: MoveIcon[] = [
  {
    cls: 'iconTop',
    move: 'toTop',
    flag: 'drawTopIcon',
    text: 'LBL_MOVE_TO_TOP',
    fallback: 'Move to the top',
  },
  {
    cls: 'iconUp',
    move: 'up',
    flag: 'drawUpIcon',
    text: 'LBL_MOVE_UP',
    fallback: 'Move up',
  },
  // The settings of the next two are named after the side of the list, not after the arrow.
  {
    cls: 'iconRight',
    move: 'fromTo',
    flag: 'drawLeftIcon',
    text: 'LBL_CHOOSE_ENTRIES',
    fallback: 'Add',
  },
  {
    cls: 'iconLeft',
    move: 'toFrom',
    flag: 'drawRightIcon',
    text: 'LBL_RETURN_ENTRIES',
    fallback: 'Remove',
  },
  {
    cls: 'iconDown',
    move: 'down',
    flag: 'drawDownIcon',
    text: 'LBL_MOVE_DOWN',
    fallback: 'Move down',
  },
  {
    cls: 'iconBottom',
    move: 'toBottom',
    flag: 'drawBotIcon',
    text: 'LBL_MOVE_TO_BOTTOM',
    fallback: 'Move to the bottom',
  },
];

/** Returns the buttons between the two lists, from top to bottom. */
export const createMoveButtons = (selector: ItemSelector): Button[] =>
  icons.map(
    ({ cls, move, flag, text, fallback }) =>
      new Button({
        cls: `multiselecticon ${cls}`,
        iconCls: 'vq-move',
        tip: frameworkText(text, fallback),
        hidden: selector.hideNavIcons || selector[flag] === false,
        handler: () => selector.moveForUser(move),
      }),
  );
