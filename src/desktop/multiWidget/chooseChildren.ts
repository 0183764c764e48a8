import type { ChildWidget, WidgetRecord } from '#workspace/widgets/widgetRecords';

interface ChosenChildren {
  /** Is "EMPTY" when there is nothing to show. */
  layout: string;
  childWidgets: ChildWidget[];
}

/** These name each child before the user opens it, so they leave out what he can't. */
const onlyEntitled = ['INDEXED', 'TAB', 'SWITCH'];

const isEntitled = ({ IS_ENTITLED }: ChildWidget): boolean => IS_ENTITLED === 'Y';

export const hasEntitledChild = ({ CHILD_WIDGETS }: WidgetRecord): boolean =>
  (CHILD_WIDGETS || []).some(isEntitled);

export const listsOnlyEntitled = (layout: string): boolean => onlyEntitled.includes(layout);

/** Stands in the list when no child can be shown. */
const standIn = (WIDGET_ID: string, WIDGET_DISPLAY_NM: string): ChosenChildren => ({
  layout: 'EMPTY',
  childWidgets: [{ WIDGET_ID, WIDGET_DISPLAY_NM, NO_OF_ROWS: '', POSITION: '1' }],
});

export function chooseChildren(record: WidgetRecord): ChosenChildren {
  const layout = record.MULTI_WIDGET_MD?.LAYOUT ?? '';
  const children = record.CHILD_WIDGETS || [];
  if (!children.length) return standIn('NO_CHILD_WIDGET', 'No Child Widget Configured');
  if (!hasEntitledChild(record)) return standIn('NOT_ENTITLED_WIDGET', 'Not Entitled Widget');
  const childWidgets = listsOnlyEntitled(layout) ? children.filter(isEntitled) : children;
  return { layout, childWidgets };
}
