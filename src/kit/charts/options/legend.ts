import type { LegendComponentOption } from 'echarts';
import { shorten } from './fitText';
import type { Plot } from './plot';
import { type Box, fontSize, largest, margin, withinMargins } from './surface';

const swatch = 12;
/** The library leaves 5 pixels between a swatch and its text. */
const beforeText = swatch + 5;
const gap = 8;
const mostRows = 6;
/** On a narrower surface the legend is below the plot, whatever the attributes say. */
const widthForSideLegend = 480;
/** The pager needs this much room beside its text, for its two arrows and its gaps. */
const pagerWidth = 40;
/** A page ends in the middle of such a gap. */
const pagedGap = 16;

function rowsOf(widths: number[], room: number): number {
  let [rows, used] = [1, 0];
  for (const width of widths) {
    if (used > 0 && used + width > room) [rows, used] = [rows + 1, 0];
    used += width + gap;
  }
  return rows;
}

/** Returns a legend of the names, and the room that it leaves for the plot. */
export function legendOf(
  { surface, settings }: Plot,
  given: string[],
): { legend?: LegendComponentOption; room: Box } {
  const whole = withinMargins(surface);
  const names = [...new Set(given.filter(Boolean))];
  if (names.length === 0) return { room: whole };
  const { theme, measure } = surface;
  const widths = names.map((name) => Math.min(beforeText + measure(name), whole.width));
  const within = (width: number): LegendComponentOption => ({
    data: names,
    formatter: (name) => shorten(name, width - beforeText, measure),
    // Hiding a series would leave wrong sums and shares.
    selectedMode: false,
    icon: 'roundRect',
    itemWidth: swatch,
    itemHeight: swatch,
    itemGap: gap,
    itemStyle: { borderWidth: 0 },
    padding: 0,
    textStyle: { color: theme.ink, fontSize, lineHeight: swatch },
    pageIconSize: 18,
    pageIconColor: theme.ink,
    pageTextStyle: { color: theme.faint },
  });

  if (settings.isLegendAtRight && surface.width >= widthForSideLegend) {
    const width = Math.min(largest(widths), whole.width * 0.35);
    const position = { orient: 'vertical', right: margin, top: 'middle', align: 'left' } as const;
    return {
      legend: { ...within(width), ...position, type: 'scroll', height: whole.height },
      room: { ...whole, width: whole.width - width - gap },
    };
  }
  const rows = rowsOf(widths, whole.width - 1);
  const below = { left: 'center', bottom: margin, width: whole.width } as const;
  const above = (count: number) => ({
    ...whole,
    height: whole.height - count * (swatch + gap) - 4,
  });
  if (rows <= mostRows) return { legend: { ...within(whole.width), ...below }, room: above(rows) };

  // The library cuts off an entry at the end of a page. Entries of one width fill each page
  // exactly.
  const page = whole.width - pagerWidth - measure('xx/xx');
  const perPage = Math.max(Math.floor(page / (largest(widths) + pagedGap)), 1);
  const width = (page + pagedGap / 2) / perPage - pagedGap;
  const legend = within(width);
  return {
    legend: {
      ...legend,
      ...below,
      type: 'scroll',
      itemGap: pagedGap,
      pageButtonGap: gap,
      textStyle: { ...legend.textStyle, width: width - beforeText, backgroundColor: 'transparent' },
    },
    room: above(1.3),
  };
}
