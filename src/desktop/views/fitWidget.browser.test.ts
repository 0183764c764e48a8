/*
 * Builds a two-column container with one plain widget and one that holds a further widget, then
 * checks how a new content height spreads outwards through fitWidget.
 */
import { expect, onTestFinished, test } from 'vitest';
import { vq } from '#core/root';
import { create } from '../toolkit/base/component';
import { Panel } from '../toolkit/panel/panel';
import type { WidgetColumns } from '../widgets/containers/widgetColumns';
import '../widgets/containers/widgetContainers';
import type { MultiView } from '../widgets/multiView/multiViewTypes';
import { fitWidget } from './fitWidget';

test('a widget and all around it grow with its view, also inside another widget', () => {
  const child = new Panel({ height: 270 }) as MultiView;
  // The outer widget keeps 30 pixels for itself, the difference between its height of 300 and the
  // child's 270.
  const updateHeight = (height: number) => child.setHeight(height - 30);
  vq.view = {
    ...vq.view,
    appRegisterMap: {
      A: () => ({ mv: { height: 300 } }),
      B: () => ({ mv: { height: 300, items: [child], mwc: { updateHeight } } }),
    },
  };
  const container = create({
    xtype: 'quorvel-twocolumn',
    itemId: 'TODAY',
    width: 1000,
    proportion: [50, 50],
    childWidgets: [{ WIDGET_ID: 'A' }, { WIDGET_ID: 'B' }],
    renderTo: document.body,
  }) as WidgetColumns;
  onTestFinished(() => container.destroy());
  const before = container.getHeight();
  const single = container.find('itemId', 'A')[0] as MultiView;
  single.snt = new Panel({ height: 25 });
  fitWidget(single, 400);
  // The content of 400 plus the 25 of snt gives 425. That is 125 more than the former 300, and the
  // container grows by as much.
  expect([single.getHeight(), container.getHeight()]).toEqual([425, before + 125]);
  fitWidget(child, 500);
  // The outer widget gets 500 + 30 = 530, which is 230 more than before. The columns stand side by
  // side, so the container follows the taller one instead of adding up 125 and 230.
  expect([child.getHeight(), container.getHeight()]).toEqual([500, before + 230]);
});
