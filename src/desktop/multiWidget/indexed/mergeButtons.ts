import type { ButtonSettings } from '../../toolkit/buttons/button';

/** A button of the bar, or a filler that moves all that follows to the end. */
export type BarItem = ButtonSettings | { xtype: 'filler' };

interface OwnButtons {
  positive?: ButtonSettings[];
  negative?: ButtonSettings[];
}

const hasClass =
  (name: string) =>
  ({ cls = '' }: ButtonSettings): boolean =>
    cls.split(' ').includes(name);

/**
 * Inserts the buttons of a child between those of the outer widget. Buttons of other kinds than the two are left out.
 */
export function mergeButtons(
  { positive = [], negative = [] }: OwnButtons,
  ofChild: ButtonSettings[] = [],
): BarItem[] {
  const atStart = [...positive, ...ofChild.filter(hasClass('portal_pos_btn'))];
  const atEnd = [...ofChild.filter(hasClass('portal_neg_btn')), ...negative];
  return atEnd.length ? [...atStart, { xtype: 'filler' }, ...atEnd] : atStart;
}
