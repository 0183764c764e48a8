import type { TooltipComponentOption } from 'echarts';
import { htmlEncode } from '#core/values/texts';
import { inkOn } from './colours';
import { describePoint, type Plot, pointKeyOf } from './plot';
import { fontSize, lineHeight } from './surface';

/** The library inserts a tip as markup, so its lines are escaped. */
export const tipOf = (...lines: string[]): string =>
  lines.filter(Boolean).map(htmlEncode).join('<br>');

function pointsTip(plot: Plot, items: { data: unknown }[]): string {
  const points = items.flatMap(({ data }) => {
    const pointKey = pointKeyOf(data);
    return (pointKey && describePoint(plot, pointKey)) ?? [];
  });
  // Without names, several values in one tip would be meaningless.
  const hasNames = plot.settings.tipsNameSeries || points.length > 1;
  const values = points.map(({ datasetName, displayValue }) =>
    hasNames && datasetName ? `${datasetName}: ${displayValue}` : displayValue,
  );
  return tipOf(points[0]?.categoryLabel ?? '', ...values);
}

/** With "axis", a tip shows all series of a category, and a finger need not hit a thin mark. */
export function tipsOf(plot: Plot, trigger: 'axis' | 'item'): TooltipComponentOption {
  const { showsTips, tipGround = '#000000' } = plot.settings;
  return {
    show: showsTips,
    trigger,
    formatter: (given) => pointsTip(plot, [given].flat()),
    className: 'vq-chart-tip',
    extraCssText: `width: max-content; max-width: ${plot.surface.width * 0.7}px; white-space: normal; overflow-wrap: anywhere`,
    confine: true,
    transitionDuration: 0,
    backgroundColor: tipGround,
    borderWidth: 0,
    padding: [6, 10],
    textStyle: {
      color: inkOn(tipGround),
      fontSize,
      lineHeight: lineHeight + 2,
      fontFamily: plot.surface.theme.fontFamily,
    },
    axisPointer: { z: 0, lineStyle: { color: plot.surface.theme.line } },
  };
}
