import type { ButtonSettings } from '../../toolkit/buttons/button';

/** Is a button of the bar, or what sends all that follows to its end. */
export type BarItem = ButtonSettings | { xtype: 'filler' };

interface OwnButtons {
  positive?: ButtonSettings[];
  negative?: ButtonSettings[];
}

const hasClass =
  (name: string) =>
  ({ cls = '' }: ButtonSettings): boolean =>
    cls.split(' ').includes(name);

/** Places the buttons of a child between those of the widget around it. Only those of the two kinds are taken. */
export function mergeButtons(
  { positive = [], negative = [] }: OwnButtons,
  ofChild: ButtonSettings[] = [],
): BarItem[] {
  const atStart = [...positive, ...ofChild.filter(hasClass('portal_pos_btn'))];
  const atEnd = [...ofChild.filter(hasClass('portal_neg_btn')), ...negative];
  return atEnd.length ? [...atStart, { xtype: 'filler' }, ...atEnd] : atStart;
}
