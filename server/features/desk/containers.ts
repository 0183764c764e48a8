import { child, container, type Widget } from '../../builders/widgets';
import { layout, workspace } from '../../builders/workspaces';
import { cities, stages } from '../charts/screens';
import { audit, todo } from './widgets';

const children = [cities, stages, todo];

const box = (name: string, kind: string, content: Parameters<typeof container>[2] = children) =>
  container(`BOX_${name}_APP`, kind, content, { WGT_DISPLAY_NM: `LBL_BOX_${name}_APP` });

export const boxes: Widget[] = [
  box('TAB', 'TAB', [...children, audit]),
  box('CARD', 'CARD'),
  box('SWITCH', 'SWITCH'),
  box('INDEXED', 'INDEXED'),
  box(
    'EXPLORER',
    'EXPLORER',
    // The first position at the left edge stays free.
    children.map((one, index) => child(one, { POSITION: String(index + 2) })),
  ),
  box(
    'STACK',
    'STACK',
    // A quarter of the height would not be enough for a chart.
    [...children, audit].map((one) => child(one, { NO_OF_ROWS: '10' })),
  ),
  box('COLUMNS', 'TWO-COLUMN'),
];

/** Shows another container widget in each of its tabs. */
export const widgetsInWidgets = workspace(
  'CONTAINERS_WS',
  boxes.map((one, index) =>
    layout(one.id.replace('_APP', ''), [one], {
      POSITION: String(index + 1),
    }),
  ),
  { WORKSPACE_LAYOUT: 'TAB' },
);
