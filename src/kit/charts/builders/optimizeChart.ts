/*
 * Gives a crowded chart a scrolling type and tells the user so. The number of points and the width
 * decide whether to act, and the type and its category decide what to change to.
 */
import { frameworkText } from '#core/texts/frameworkText';
import type { Chart } from '../chartRenderer';
import { categoryOf, readableSlot } from '../chartTypes';

const scrollTypes: Record<string, string> = {
  AREA2D: 'scrollarea2d',
  COLUMN2D: 'scrollcolumn2d',
  LINE: 'scrollline2d',
};

function scrollTypeFor(type: string): string | undefined {
  // A type without an entry, such as PIE2D, gives undefined and so keeps its form.
  if (categoryOf(type) !== 'MULTI_SERIES') return scrollTypes[type];
  return type.includes('DY') ? 'scrollcombidy2d' : 'scrollcombi2d';
}

/**
 * Turns a chart whose points are too close together into one that scrolls. A hidden chart does not
 * change.
 */
export function optimizeChart(
  chart: Pick<Chart, 'width' | 'getData' | 'getType' | 'setType' | 'showMessage'>,
): void {
  const { data, categories } = chart.getData();
  // Without `data` the labels of the first category are counted, so the number of series does not
  // matter.
  const points = (data ?? categories?.[0].category ?? []).length;
  if (chart.width === 0 || chart.width >= points * readableSlot) return;
  const type = chart.getType().toUpperCase();
  const scrollType = scrollTypeFor(type);
  // The new type is in lower case and `type` in upper case, hence the conversion. A chart that has
  // its scrolling type already gets no second message.
  if (!scrollType || scrollType.toUpperCase() === type) return;
  chart.setType(scrollType);
  const message = 'Chart is optimized for better readabilty';
  chart.showMessage(frameworkText('MSG_CHART_OPTIMIZED', message), true, true);
}
