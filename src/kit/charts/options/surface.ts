export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

export interface Font {
  size?: number;
  isBold?: boolean;
}

/** Holds the app's colours and its type face. */
export interface Theme {
  ink: string;
  faint: string;
  line: string;
  ground: string;
  palette: [string, ...string[]];
  fontFamily: string;
}

/** All that the options know of the page. */
export interface Surface {
  width: number;
  height: number;
  theme: Theme;
  /** Returns the width of one line of text in pixels. */
  measure(text: string, font?: Font): number;
}

export const fontSize = 12;
export const lineHeight = 15;
/** Nothing is drawn closer than this to the edge of the surface. */
export const margin = 8;

export const clamp = (value: number, low: number, high: number): number =>
  Math.max(low, Math.min(value, high));

export const largest = (values: number[]): number =>
  values.reduce((most, value) => Math.max(most, value), 0);

export const sum = (values: number[]): number => values.reduce((all, value) => all + value, 0);

export const withinMargins = ({ width, height }: Surface): Box => ({
  x: margin,
  y: margin,
  width: width - 2 * margin,
  height: height - 2 * margin,
});
