// A chart is drawn from these records. Each of their texts is plain text, never markup.

/** The names are not case-sensitive, and 1 is the same as "1". */
export type ChartAttributes = Record<string, unknown>;

export interface DataPoint {
  /** Null leaves a gap. */
  value: number | null;
  color?: string;
  /** Runs from 0 to 100. Only the slices of a pie use it. */
  alpha?: number;
}

export interface Series {
  seriesname: string;
  /** "S" is the second axis, in the types that have one. */
  parentYAxis?: 'P' | 'S';
  color?: string;
  data: DataPoint[];
}

export interface TrendLine {
  startvalue: string | number;
  color: string;
  valueOnRight: string;
  tooltext?: string;
  displayvalue?: string;
}

/** A part of a gauge's scale, which begins where the one before it ends. */
export interface ScaleRange {
  to: number;
  color?: string;
}

/** Charts with axes have reference lines, and gauges have reference points. */
export interface TrendLines {
  line?: TrendLine[];
  point?: TrendLine[];
}

/** A coordinate is a number of pixels, or an edge of the plot with an offset: "$chartEndX-85". */
export interface AnnotationItem {
  id?: string;
  type?: string;
  text?: string;
  fontsize?: string | number;
  color?: string;
  bgColor?: string;
  wrapWidth: string;
  /** Runs from 0 to 100. */
  alpha?: string | number;
  x?: string;
  y?: string;
  tox?: string;
  toy?: string;
}

export interface AnnotationBlock {
  width: string;
  height: string;
  autoScale: string;
  groups: { showBelow: string; id: string; items: AnnotationItem[] }[];
}

/** Holds either `data`, or `categories` and `dataset`. Every type of chart can draw both forms. */
export interface DataSource {
  chart: ChartAttributes;
  data?: (DataPoint & { label: string })[];
  categories?: [{ category: { label: string }[] }];
  dataset?: Series[];
  /** Names the axis of the categories. */
  categoryName?: string;
  /** Only gauges have these, in rising order. */
  ranges?: ScaleRange[];
  /** The end of the scale, for a gauge that has no ranges. */
  scaleEnd?: number;
  trendlines?: TrendLines[];
  annotations?: AnnotationBlock;
}
