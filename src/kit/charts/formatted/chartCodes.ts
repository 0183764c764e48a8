/*
 * Maps the server's chart codes to the type that is drawn, the kind of definition it needs and the
 * name of its text. It also works out which codes a user may switch to, from the current code, the
 * server's own list or the number of series.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { isEmpty } from '#core/values/kinds';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { DefinitionKind, Definitions, FormattedData } from './definition';

interface CodedChart {
  /** The renderer draws this type. */
  type: string;
  definition: DefinitionKind;
  /** Its key in the framework's bundle ends with this. */
  name: string;
}

const coded =
  (definition: DefinitionKind) =>
  (type: string, name: string): CodedChart => ({ type, definition, name });

const multiSeries = coded('multiSeries');
const singleSeries = coded('singleSeries');
const gauge = coded('gauge');

/** The server names the types of the charts that it defines by these codes. */
const charts = new Map(
  Object.entries({
    BAR: multiSeries('MSCOLUMN3D', 'COLUMN'),
    ZOOMLINE: multiSeries('ZOOMLINE', 'ZOOMLINE'),
    HBAR: multiSeries('MSBAR3D', 'BAR'),
    DUAL: multiSeries('MSCOMBIDY2D', 'PBSL'),
    PBSL: multiSeries('MSCOMBIDY2D', 'PBSL'),
    PLSB: multiSeries('MSCOMBIDY2D', 'PLSB'),
    LINE: multiSeries('MSLINE', 'LINE'),
    SBAR: multiSeries('STACKEDCOLUMN3D', 'STACKEDCOLUMN'),
    HSBAR: multiSeries('STACKEDBAR3D', 'STACKEDBAR'),
    PIE: singleSeries('PIE3D', 'PIE'),
    DONUT: multiSeries('STACKEDCOLUMN3D', 'DOUGHNUT'),
    AGAUGE: gauge('ANGULARGAUGE', 'ANGULARGAUGE'),
    POLE: gauge('VBULLET', 'VBULLET'),
    LGAUGE: gauge('HLINEARGAUGE', 'HLINEARGAUGE'),
    HLED: gauge('HLED', 'HLED'),
    VLED: gauge('VLED', 'VLED'),
    PYRAMID: singleSeries('PYRAMID', 'PYRAMID'),
    FUNNEL: singleSeries('FUNNEL', 'FUNNEL'),
  }),
);

/**
 * `possibleCodes` returns these lists themselves, not copies, so callers must not change them.
 */
const withTwoAxes = ['PBSL', 'PLSB'];
const gauges = ['AGAUGE', 'LGAUGE', 'HLED', 'VLED', 'POLE'];
const ofOneSeries = ['LINE', 'ZOOMLINE', 'BAR', 'HBAR', 'PIE', 'DONUT', 'PYRAMID', 'FUNNEL'];
const ofSeveral = ['LINE', 'ZOOMLINE', 'BAR', 'HBAR', 'SBAR', 'HSBAR', 'DONUT'];

export const chartOf = (code = ''): CodedChart | undefined => charts.get(code);

/**
 * BAR looks up TOOLTIP_COLUMN. An unknown code is used as the name itself, and the code also
 * serves as the default text.
 */
export const chartNameOf = (code: string): string =>
  frameworkText(`TOOLTIP_${chartOf(code)?.name ?? code}`, code);

/** Returns the types that the data allows. */
export function possibleCodes(
  current: string,
  { CHART_TYPES }: FormattedData = {},
  { multiSeries: several }: Definitions = {},
): string[] {
  // This comes first, so a chart with two axes ignores the server's list. DUAL is not offered
  // itself.
  if (current === 'DUAL' || withTwoAxes.includes(current)) return withTwoAxes;
  if (!isEmpty(CHART_TYPES)) return CHART_TYPES;
  if (gauges.includes(current)) return gauges;
  // One data set allows PIE but no stacked types, while three allow SBAR and HSBAR but not PIE.
  // Without data sets there is nothing to offer.
  const count = several?.dataset?.length ?? 0;
  if (count === 0) return [];
  return count === 1 ? ofOneSeries : ofSeveral;
}

/** Returns the types that the view offers itself, exactly as it writes them. */
export function configuredCodes({ FLD_SWITCHING_CHARTS: given }: ViewMetadata): string[] {
  // Spaces are kept: "BAR, PIE" gives "BAR" and " PIE", and `chartOf` does not find the latter.
  return isEmpty(given) ? [] : String(given).split(',');
}
