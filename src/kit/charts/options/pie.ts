/*
 * Builds the chart library's options for a pie or doughnut from the parts of the first series. The
 * legend takes its room first, and the pie and its labels share what remains. The radius is
 * settled before the names, so names are cut or left out rather than the pie shrunk for them.
 */
import type { EChartsOption } from 'echarts';
import { fitText } from './fitText';
import { legendOf } from './legend';
import { partsOf } from './parts';
import type { Plot } from './plot';
import { largest, lineHeight } from './surface';
import { tipsOf } from './tips';
import { literal, valueStyle } from './valueLabels';

const leader = { length: 13, length2: 5 };
/** A name can be cut to this width. */
const leastNameWidth = 40;
/** The distance of a label from the pie. */
const labelDistance = leader.length + leader.length2 + 7;

export function pieOptions(plot: Plot): EChartsOption {
  const { settings, surface, kind } = plot;
  // Gaps, zeros and negative values are already gone, so an index in this list may differ from the
  // index of the point. Use `pointKey` to find the point.
  const parts = partsOf(plot);
  const names = parts.map(({ name }) => name);
  const { legend, room } = legendOf(plot, names);
  const style = valueStyle(plot);
  const font = { size: style.fontSize, isBold: settings.labels.areBold };
  // Measures in the font of the labels, as bold text is wider and would otherwise overflow its
  // room.
  const measure = (text: string) => surface.measure(text, font);
  const widest = (texts: string[]) => largest(texts.map(measure));
  const values = parts.map(({ valueText }) => valueText);
  // The largest radius that leaves room for a leader line and the widest value at each side, and
  // for a leader line and one line of text above and below.
  const fitting = Math.min(
    room.width / 2 - labelDistance - widest(values),
    room.height / 2 - leader.length - lineHeight,
  );
  // The pie keeps a radius of 30 even where labels do not fit, unless the attribute asks for less.
  // Without the attribute, `pieRadius` is infinite and the room decides.
  const radius = Math.min(settings.pieRadius, Math.max(fitting, 30));
  // In a room 400 wide, a radius of 100 leaves 200 - 100 - 25 = 75 pixels for a name.
  const nameRoom = room.width / 2 - radius - labelDistance;
  // If there is no room beside the pie, the names are in the legend only.
  const showsNames =
    settings.labels.areShown && nameRoom >= Math.min(widest(names), leastNameWidth);

  return {
    legend,
    tooltip: tipsOf(plot, 'item'),
    series: {
      type: 'pie',
      left: room.x,
      top: room.y,
      width: room.width,
      height: room.height,
      radius: [kind.shape === 'doughnut' ? radius * 0.55 : 0, radius],
      minShowLabelAngle: parts.length > 12 ? 15 : 3,
      itemStyle: { borderColor: surface.theme.ground, borderWidth: 1 },
      emphasis: { disabled: !settings.hasHoverEffect, scaleSize: 3 },
      label: {
        ...style,
        show: showsNames || settings.values.areShown,
        fontWeight: font.isBold ? 'bold' : 'normal',
        overflow: 'none',
        bleedMargin: 0,
      },
      labelLine: { ...leader, show: showsNames || settings.values.areShown },
      data: parts.map(({ name, value, valueText, colour, opacity, pointKey }) => {
        // Empty texts are dropped, so that a label with only a name or only a value has no blank
        // line.
        const lines = [showsNames ? fitText(name, nameRoom, 2, measure) : '', valueText].filter(
          Boolean,
        );
        const label = { formatter: literal(lines.join('\n')) };
        return { name, value, pointKey, label, itemStyle: { color: colour, opacity } };
      }),
    },
  };
}
