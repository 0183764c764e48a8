import { getWidgetheight } from '#workspace/utilities/widgetHeights';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import type { WidgetPanel } from '../../widgets/widget';
import '../childSlot.css';
import './stacks.css';

/** The height of the frame around a child, in pixels. */
const surroundings = 25;

export const boxHeight = (height: number): number => height + surroundings;

/** Makes a box for a child of this height. */
export const createBox = (child: WidgetPanel, height: number, cls = ''): Panel =>
  new Panel({
    header: false,
    cls: `vq-child-box vq-child-place ${cls}`.trim(),
    layout: 'fit',
    height: boxHeight(height),
    items: child,
  });

/** Returns the height of a child, or nothing if the metadata leaves it to the layout. */
export const heightOfRows = ({ NO_OF_ROWS }: ChildWidget): number | undefined =>
  Number(NO_OF_ROWS) ? getWidgetheight(NO_OF_ROWS) : undefined;
