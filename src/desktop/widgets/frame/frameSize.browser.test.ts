/*
 * Checks the height of a widget after its records load and after its frame is resized. The
 * function heights fires the load event once for each count and notes the height after each, so a
 * case shows whether a rule holds again or counts once.
 */
import { afterEach, expect, test } from 'vitest';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { WidgetPanel } from '../widget';
import { createWidget, drawFrame } from './frameFixture';

afterEach(() => systemPreferences.setEnableWidgetDataShrinkFlag(false));

const computeHeight = (rows?: number | string) => 50 + 10 * Number(rows);

/**
 * The height that createWidget gives a panel.
 */
const usual = 100;

/** Returns the heights of a widget after each load. */
function heights(entry: Partial<WidgetEntry>, widget: Partial<WidgetPanel>, counts: number[]) {
  const panel = createWidget({ computeHeight, ...widget });
  drawFrame(entry, panel);
  return counts.map((count) => {
    panel.fireEvent('resizeafterdatacall', count);
    return panel.getHeight();
  });
}

// The loads bring 2 records, then 1. Eight rows give 50 + 80 = 130 both times. With RESIZE_IND 'N'
// the rows don't count, so 2 records give 70, and the second load doesn't shrink it to 60. An open
// child needs 70, and the tab strip adds 26.
test.each<[string, Partial<WidgetEntry>, Partial<WidgetPanel>, number[]]>([
  ['pixels before rows', { WIDGET_PXL_HT: '300', NO_OF_ROWS: '8' }, {}, [300, 300]],
  ['rows', { NO_OF_ROWS: '8' }, {}, [130, 130]],
  ['its records, once', { NO_OF_ROWS: '8', RESIZE_IND: 'N' }, {}, [70, 70]],
  ['more records than it has room for', {}, { computeHeight: () => 900 }, [usual, usual]],
  [
    'the open child',
    {},
    { mwc: { getActiveChild: () => createWidget({ computeHeight }) } },
    [96, 96],
  ],
])('after each load a widget gets the height for %s', (_, entry, widget, expected) => {
  systemPreferences.setEnableWidgetDataShrinkFlag(true);
  expect(heights(entry, widget, [2, 1])).toEqual(expected);
});

test('without the preference a widget stays as it is', () => {
  expect(heights({}, {}, [2])).toEqual([usual]);
});

test('the widget follows the lower edge of its frame, but not while that is closed', () => {
  const widget = createWidget();
  const { frame } = drawFrame({}, widget);
  const edge = frame.element.querySelector<HTMLElement>('.vq-resizer');
  expect(edge?.checkVisibility()).toBe(true);
  frame.setHeight(229);
  // The frame itself takes 29 of the 229.
  expect([frame.getHeight(), widget.getHeight()]).toEqual([229, 200]);
  frame.collapse();
  // A height set while the frame is closed must not reach the widget.
  frame.setHeight(500);
  frame.expand();
  expect(widget.getHeight()).toBe(200);
  expect(drawFrame({ RESIZE_IND: 'N' }).frame.element.querySelector('.vq-resizer')).toBeNull();
});
