import type { Plot } from './plot';
import { fontSize } from './surface';

export const valueSize = ({ settings }: Plot): number => settings.values.size ?? fontSize - 1;

export const valueWidth = (plot: Plot, text: string): number =>
  plot.surface.measure(text, { size: valueSize(plot) });

/**
 * Returns the style of the texts that give the points' values. Without a line height the library
 * measures the width of a Chinese letter, which not every phone has.
 */
export const valueStyle = (plot: Plot) => ({
  color: plot.settings.values.colour ?? plot.surface.theme.ink,
  backgroundColor: plot.settings.values.ground ?? plot.surface.theme.ground,
  borderRadius: 3,
  padding: [0, 1],
  lineHeight: valueSize(plot) + 2,
  fontSize: valueSize(plot),
});

/**
 * The library reads "{b}" in a label's text as a placeholder, but uses a function's result
 * unchanged.
 */
export const literal = (text: string) => () => text;
