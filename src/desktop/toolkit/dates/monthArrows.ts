import { frameworkText } from '#core/texts/frameworkText';
import type { Emitter } from '../base/emitter';
import { createIconButton } from '../base/iconButton';
import { repeatWhileHeld } from '../buttons/repeatWhileHeld';

/** Makes the buttons for the month before and the one after. While one is held, it goes on. */
export function createMonthArrows(
  owner: Emitter,
  move: (months: number) => void,
): [before: HTMLButtonElement, after: HTMLButtonElement] {
  const createArrow = (months: number, iconCls: string, name: string) => {
    const arrow = createIconButton('vq-date-arrow', iconCls, name);
    repeatWhileHeld(owner, arrow, () => move(months));
    return arrow;
  };
  return [
    createArrow(-1, 'flaticon-previous', frameworkText('LBL_MONTH_BEFORE', 'Month before')),
    createArrow(1, 'flaticon-next', frameworkText('LBL_MONTH_AFTER', 'Month after')),
  ];
}
