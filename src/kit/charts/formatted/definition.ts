import { isArray, isObject, isString } from '#core/values/kinds';
import type { ChartAttributes } from '../dataSource';
import { readAttributes } from '../options/attributes';
import { parseEncoded } from '../parseEncoded';

export interface DefinedPoint {
  label?: string;
  value?: unknown;
  color?: string;
  alpha?: unknown;
  /** A tap on the point follows this link. */
  link?: string;
}

export interface DefinedSeries {
  seriesname?: string;
  /** "S" stands for the second axis. */
  parentyaxis?: string;
  color?: string;
  data?: DefinedPoint[];
}

interface DefinedRange {
  minvalue?: unknown;
  maxvalue?: unknown;
  code?: string;
}

/**
 * A chart as the server describes it: by several series, by one list of points, or by a gauge's
 * value.
 */
export interface Definition {
  chart?: ChartAttributes;
  categories?: { category?: { label?: string }[] }[];
  dataset?: DefinedSeries[];
  data?: DefinedPoint[];
  value?: unknown;
  /** Gauges with pointers have their value here. */
  dials?: { dial?: { value?: unknown }[] };
  pointers?: { pointer?: { value?: unknown }[] };
  colorrange?: { color?: DefinedRange[] };
}

/** An answer whose charts the server has defined holds this. The definitions are JSON texts. */
export interface FormattedData {
  CHART_JSON?: string;
  PIE_JSON?: string;
  WIDGET_JSON?: string;
  CHART_TYPES?: string[] | null;
}

export type DefinitionKind = 'multiSeries' | 'singleSeries' | 'gauge';
export type Definitions = Partial<Record<DefinitionKind, Definition>>;

/**
 * Converts the names to lower case, since they may come in any. Those of a chart's attributes are
 * left to the renderer.
 */
function withLowerNames(value: unknown): unknown {
  if (isArray(value)) return value.map(withLowerNames);
  if (!isObject(value)) return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, member]) => [
      name.toLowerCase(),
      name.toLowerCase() === 'chart' ? member : withLowerNames(member),
    ]),
  );
}

const read = (text?: string): Definition | undefined =>
  isString(text) && text ? ((withLowerNames(parseEncoded(text)) as Definition) ?? {}) : undefined;

/**
 * Reads the definitions that are there. One that is not valid JSON is logged, and its chart stays
 * empty.
 */
export const readDefinitions = (given: FormattedData = {}): Definitions => ({
  multiSeries: read(given.CHART_JSON),
  singleSeries: read(given.PIE_JSON),
  gauge: read(given.WIDGET_JSON),
});

const secondAxis = 'S';

/** Returns a copy whose series use the other axis. */
export function withSwappedAxes(definition: Definition): Definition {
  const { text } = readAttributes(definition.chart ?? {});
  return {
    ...definition,
    chart: { ...definition.chart, pyAxisName: text('syAxisName'), syAxisName: text('pyAxisName') },
    dataset: definition.dataset?.map((one) => ({
      ...one,
      parentyaxis: one.parentyaxis === secondAxis ? '' : secondAxis,
    })),
  };
}
