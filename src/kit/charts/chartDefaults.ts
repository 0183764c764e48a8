/*
 * Answers what a chart option is worth for a given chart type, and which widget event a gesture
 * raises there. Both live in maps keyed by the upper-case type, with shared entries under the
 * empty key, and a lookup falls back from the type's entry to the shared one. The accessors read
 * one option at a time, while `defaultsFor` collects them all. Options are looked up at each call,
 * so a value set later counts from the next read.
 */
import { needs } from '#core/needs';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { isEmpty } from '#core/values/kinds';

/**
 * This object stays as written, since the map gets a copy. `defaultsFor` relies on that to tell a
 * changed colour from a built-in one.
 */
const builtIn = {
  defaultChartLib: 'FUSION',
  optimization: 'N',

  numberPrefix: '',
  numberSuffix: '',
  formatNumberScale: '0',
  numberScaleValue: '1000,100,100',
  numberScaleUnit: ' K, L, C',
  decimals: '2',
  forceDecimals: '1',
  decimalSeparator: '',
  thousandSeparator: '',
  thousandSeparatorPosition: '2,3',

  paletteColors: '',
  plotFillColor: '0075c2',
  targetColor: '#000000',
  showToolTip: '1',
  toolTipBgColor: '#000',
  hoverEffect: '1',
  legendPosition: 'bottom',
  showValues: '1',
  valueFontColor: '',
  valueBgColor: '',
  valueBgAlpha: '50',
  showLabels: '1',
  rotateLabels: '0',
  slantLabels: '0',
  labelFontBold: '0',
  pYAxisName: '',
  sYAxisName: '',
  showSum: '1',
  stack100Percent: '0',
  numVisiblePlot: '',

  pieRadius: '80',
  pointerRadius: '150',
  pointerBgColor: '#000000',
  pivotFillColor: '#5599CC',
  gaugeOuterRadius: '200',
  gaugeInnerRadius: '50',

  primaryChartType: '',
  secondary1ChartType: '',
  secondary2ChartType: '',
  secondary3ChartType: '',
  secondary4ChartType: '',
  secondary5ChartType: '',
  secondary6ChartType: '',
  primarySeriesName: '',
  secondary1SeriesName: '',
  secondary2SeriesName: '',
  secondary3SeriesName: '',
  secondary4SeriesName: '',
  secondary5SeriesName: '',
  secondary6SeriesName: '',

  baseChartMessage: '',
  typeNotSupportedMessage: '',
  dataEmptyMessage: '',
};

export type DefaultName = keyof typeof builtIn;
type Values = Partial<Record<DefaultName, string>>;
type Accessor = (chartType?: string) => string;

const names = Object.keys(builtIn) as DefaultName[];

// The empty type holds what applies to all types.
const valuesByType = new Map<string, Values>([['', { ...builtIn }]]);
const intentsByType = new Map<string, Record<string, string>>([
  ['', { DRILL_DOWN: VWEC.DRILL_DOWN, RIGHT_CLICK: VWEC.CONTEXT_CLICK }],
]);

function usersSeparators(): Values {
  const format = needs.preferences.getAmountFormatJson();
  if (isEmpty(format)) return {};
  const { groupSeparator, decimalSeparator, groupSize = '3', leadingGroupSize } = format;
  // The leading size falls back to the group size: a group size of 3 with a leading size of 2
  // gives "2,3", and no sizes at all give "3,3".
  return {
    thousandSeparator: groupSeparator === 'S' ? ' ' : groupSeparator,
    decimalSeparator,
    thousandSeparatorPosition: `${leadingGroupSize || groupSize},${groupSize}`,
  };
}

/**
 * Looks in the type's own values, then in the user's amount format, then in the shared values. The
 * user's separators therefore win over those set for all types, but not over those set for one
 * type. An empty text set for one type counts as unset.
 */
function defaultOf(name: DefaultName, chartType?: string): string {
  const own = chartType && valuesByType.get(chartType.toUpperCase())?.[name];
  return own || (usersSeparators()[name] ?? valuesByType.get('')?.[name] ?? '');
}

/** Gauges take the app's own colours until somebody sets others for them. */
const gaugeColours: DefaultName[] = ['plotFillColor', 'pivotFillColor', 'pointerBgColor'];

/** Returns every default as it applies to a drawing of this type. */
export const defaultsFor = (chartType: string): Values =>
  Object.fromEntries(
    names.map((name) => {
      const value = defaultOf(name, chartType);
      // A colour set to its built-in value counts as unset too: "0075c2" becomes empty, and
      // "ff0000" stays. The accessors skip this step and return "0075c2".
      return [name, gaugeColours.includes(name) && value === builtIn[name] ? '' : value];
    }),
  );

const accessor =
  (name: DefaultName): Accessor =>
  (chartType) =>
    defaultOf(name, chartType);

/** Each default has an accessor of its name: `getLegendPosition` for `legendPosition`. */
const accessors = Object.fromEntries(
  names.map((name) => [`get${name.charAt(0).toUpperCase()}${name.slice(1)}`, accessor(name)]),
) as Record<`get${Capitalize<DefaultName>}`, Accessor>;

export const chartDefaults = {
  ...accessors,
  getChartLibFor: accessor('defaultChartLib'),
  getThousandseparator: accessor('thousandSeparator'),
  formatNumber: accessor('formatNumberScale'),
  enableOptimization: accessor('optimization'),

  /** Sets the values of one type, or of all. Keys that name no default are ignored. */
  setDefaults(given: Record<string, unknown>, chartType = ''): void {
    const type = chartType.toUpperCase();
    // For a type that has values already this is the stored object, so names that are not given
    // keep theirs.
    const values = valuesByType.get(type) ?? {};
    for (const [key, value] of Object.entries(given)) {
      const name = names.find((one) => one.toLowerCase() === key.toLowerCase());
      // Null and undefined become the empty text, which for a single type brings back the fallback
      // value.
      if (name) values[name] = String(value ?? '');
    }
    valuesByType.set(type, values);
  },

  /** Makes a gesture raise another widget event, in one type of chart or in all. */
  setIntentForGesture(gesture: string, intent: string, chartType = ''): void {
    const type = chartType.toUpperCase();
    intentsByType.set(type, { ...intentsByType.get(type), [gesture]: intent });
  },

  // A gesture without an intent stands for itself. Its letter case matters, unlike that of the
  // type.
  getIntentForGesture: (gesture: string, chartType = ''): string =>
    intentsByType.get(chartType.toUpperCase())?.[gesture] ??
    intentsByType.get('')?.[gesture] ??
    gesture,
};

publish('vq.env.chart.options', chartDefaults);
