import { frameworkText } from '#core/texts/frameworkText';
import type { ChildWidget, WidgetRecord } from '#workspace/widgets/widgetRecords';

interface ChosenChildren {
  /** "EMPTY" if there is nothing to show. */
  layout: string;
  childWidgets: ChildWidget[];
}

/** These layouts name each child before the user opens it, so they leave out those that the user may not open. */
const onlyEntitled = ['INDEXED', 'TAB', 'SWITCH'];

const isEntitled = ({ IS_ENTITLED }: ChildWidget): boolean => IS_ENTITLED === 'Y';

export const hasEntitledChild = ({ CHILD_WIDGETS }: WidgetRecord): boolean =>
  (CHILD_WIDGETS || []).some(isEntitled);

export const listsOnlyEntitled = (layout: string): boolean => onlyEntitled.includes(layout);

/** Returns the entry that is shown if no child can be. */
const standIn = (WIDGET_ID: string, WIDGET_DISPLAY_NM: string): ChosenChildren => ({
  layout: 'EMPTY',
  childWidgets: [{ WIDGET_ID, WIDGET_DISPLAY_NM, NO_OF_ROWS: '', POSITION: '1' }],
});

export function chooseChildren(record: WidgetRecord): ChosenChildren {
  const layout = record.MULTI_WIDGET_MD?.LAYOUT ?? '';
  const children = record.CHILD_WIDGETS || [];
  if (!children.length)
    return standIn(
      'NO_CHILD_WIDGET',
      frameworkText('MSG_NO_CHILD_WIDGET', 'No Child Widget Configured'),
    );
  if (!hasEntitledChild(record))
    return standIn(
      'NOT_ENTITLED_WIDGET',
      frameworkText('MSG_NOT_ENTITLED_WIDGET', 'Not Entitled Widget'),
    );
  const childWidgets = listsOnlyEntitled(layout) ? children.filter(isEntitled) : children;
  return { layout, childWidgets };
}
