/*
 * Checks that the size helpers on `vq.jsutil` remember a widget's size at the first call and bring
 * it back at a later one, both in a layout with resizable columns and for a panel outside any
 * layout. The preferences are shared, so column resizing is switched off after each test.
 */
import { afterEach, expect, test } from 'vitest';
import { vq } from '#core/root';
import { preferences } from '#metadata/preferences/preferences';
import { create } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import type { Portal } from '../../toolkit/portal/portal';
import type { WidgetPanel } from '../widget';
import type { WidgetColumns } from './widgetColumns';
import './widgetContainers';

afterEach(() => {
  preferences.setLayoutResize(false);
  document.body.replaceChildren();
});

test('a widget that has grown for a while gets its size back', () => {
  preferences.setLayoutResize(true);
  vq.view = {
    ...vq.view,
    appRegisterMap: { A: () => ({ mv: { height: 300 } }), B: () => ({ mv: {} }) },
  };
  const container = create({
    xtype: 'quorvel-threecolumn',
    itemId: 'TODAY',
    width: 1000,
    proportion: [50, 25, 25],
    childWidgets: [
      { WIDGET_ID: 'A', BLOCK_POSITION: 'CENTER' },
      { WIDGET_ID: 'B', BLOCK_POSITION: 'LEFT' },
    ],
    renderTo: document.body,
  }) as WidgetColumns;
  const portal = container.items[0] as Portal;
  const widths = () => portal.items.map((column) => column.getWidth());
  const panel = container.find('itemId', 'A')[0] as WidgetPanel;
  const before = [widths(), container.getHeight()];
  expect(vq.jsutil.getParentPortletIndex(panel)).toBe(1);
  vq.jsutil.doPortalSizing(panel);

  panel.setHeight(700);
  container.resetHeight();
  vq.jsutil.adjustPortalColumnsWidth(panel, 600);
  // The widget's column is the middle one, so the left one is its neighbour and takes the rest:
  // 1000 - 600 - 250 - 10 for the two bars = 140.
  expect(widths()).toEqual([140, 600, 250]);
  expect(container.getHeight()).toBe(742);
  vq.jsutil.doPortalSizing(panel);
  expect([widths(), container.getHeight()]).toEqual(before);
  container.destroy();
});

// The hidden text gives height 0 at the first call, which isn't kept as the initial height. The
// second call stores 80 instead, and since the panel has no set height, none is forced on it.
test('a widget as high as its content also fits what takes its place', () => {
  const panel = new Panel({ header: false, html: '<p hidden>Text</p>', renderTo: document.body });
  vq.jsutil.doPortalSizing(panel as WidgetPanel);
  panel.body.innerHTML = '<p style="height: 80px; margin: 0">Apps</p>';
  vq.jsutil.doPortalSizing(panel as WidgetPanel);
  expect(panel.getHeight()).toBe(80);
  panel.destroy();
});
