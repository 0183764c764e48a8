import { breakLines, fitText } from './fitText';
import type { Plot } from './plot';
import { type Box, fontSize, largest, lineHeight } from './surface';

/** How the categories' labels are written, and how much room they take across their axis. */
export interface LabelLayout {
  angle: number;
  /** The number of labels that are left out after each one that is written. */
  skipped: number;
  depth: number;
  /** A slanted label reaches this far to the left of its category. */
  reach?: number;
  write(label: string): string;
}

const mostLines = 3;
const labelDistance = 8;

const measureOf =
  ({ surface, settings }: Plot) =>
  (text: string) =>
    surface.measure(text, { isBold: settings.labels.areBold });

const skippedFor = (needed: number, slot: number) => Math.ceil(needed / slot) - 1;

const noLabels: LabelLayout = { angle: 0, skipped: 0, depth: 0, write: () => '' };

/** Lays out the labels beside horizontal bars. The slot is the height of one category. */
export function labelsBeside(plot: Plot, room: Box, slot: number): LabelLayout {
  const { areShown, widthShare } = plot.settings.labels;
  if (!areShown) return noLabels;
  const measure = measureOf(plot);
  const width = Math.min(largest(plot.labels.map(measure)), room.width * widthShare);
  const lines = Math.min(Math.floor(slot / lineHeight), mostLines);
  return {
    angle: 0,
    skipped: skippedFor(lineHeight - 2, slot),
    depth: width + labelDistance,
    write: (label) => fitText(label, width, lines, measure),
  };
}

/**
 * Lays out the labels below a plot: horizontal while their words fit into a slot, and otherwise
 * turned.
 */
export function labelsBelow(plot: Plot, room: Box, slot: number): LabelLayout {
  const { areShown, angle: askedAngle, areLevel } = plot.settings.labels;
  if (!areShown) return noLabels;
  const measure = measureOf(plot);
  const skippedIfLevel = areLevel ? skippedFor(40, slot) : 0;
  const width = slot * (skippedIfLevel + 1) - 3;
  const broken = plot.labels.map((label) => breakLines(label, width, measure));
  const wordsFit = broken.every((lines) => lines.every((line) => measure(line) <= width));
  const lines = largest(broken.map(({ length }) => length));
  // In a wide slot, horizontal lines show more of a long text than turned ones do.
  const fits = width >= 56 ? wordsFit || width >= 90 : wordsFit && lines <= mostLines;
  if (!askedAngle && (areLevel || fits)) {
    const shownLines = Math.min(lines, mostLines + 1);
    return {
      angle: 0,
      skipped: skippedIfLevel,
      depth: shownLines * lineHeight + labelDistance,
      write: (label) => fitText(label, width, shownLines, measure),
    };
  }
  const angle = askedAngle ?? 45;
  const rise = Math.sin((angle * Math.PI) / 180);
  const length = Math.min(largest(plot.labels.map(measure)), (room.height * 0.3) / rise);
  const turnedLines = slot * rise >= 2 * lineHeight ? 2 : 1;
  const write = (label: string) => fitText(label, length, turnedLines, measure);
  const first = largest(
    write(plot.labels[0] ?? '')
      .split('\n')
      .map(measure),
  );
  return {
    angle,
    skipped: skippedFor(fontSize / rise + 2, slot),
    depth: length * rise + fontSize + labelDistance,
    reach: first * Math.cos((angle * Math.PI) / 180) + fontSize / 2,
    write,
  };
}

export function categoryAxis(plot: Plot, layout: LabelLayout) {
  const { labels, settings, surface, kind, categoryName } = plot;
  return {
    type: 'category',
    data: labels,
    name: categoryName,
    nameLocation: 'middle',
    nameGap: layout.depth + labelDistance,
    nameTextStyle: { color: surface.theme.faint, fontSize, lineHeight: fontSize },
    inverse: kind.isLying,
    axisLine: { lineStyle: { color: surface.theme.line } },
    axisTick: { show: false },
    axisLabel: {
      show: settings.labels.areShown,
      color: surface.theme.faint,
      fontSize,
      fontWeight: settings.labels.areBold ? 'bold' : 'normal',
      lineHeight: layout.angle ? fontSize : lineHeight - 2,
      margin: labelDistance,
      rotate: layout.angle,
      interval: layout.skipped,
      formatter: layout.write,
    },
  } as const;
}
