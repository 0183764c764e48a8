/*
 * Translates the loosely typed attributes of a chart into one settings object with fixed defaults
 * and limits. The attributes are read once, and both number writers and all other settings draw on
 * that reading. Values that are absent or unusable become a default, `undefined` or infinity, and
 * the code that draws then falls back to the theme or to the room it has.
 */
import { seriesTypes } from '../chartTypes';
import type { ChartAttributes } from '../dataSource';
import { readAttributes } from './attributes';
import { readColour, withAlpha } from './colours';
import { numberTexts } from './numberTexts';

/**
 * The position in this list matters: the first series of the second axis takes group 1, the next
 * one group 2. A seventh series finds no group, so it gets the type of group 1 and keeps its own
 * name.
 */
const secondaryGroups = [1, 2, 3, 4, 5, 6];

/** Turns a chart's attributes into settings. Attributes that are not listed here are ignored. */
export function chartSettings(given: ChartAttributes) {
  const attributes = readAttributes(given);
  const { text, word, flag, number, colour } = attributes;
  // An unknown type gives `undefined`, which lets `seriesTypeOf` choose one.
  const seriesGroup = (name: string) => ({
    type: seriesTypes.find((type) => type === word(`${name}ChartType`)),
    name: text(`${name}SeriesName`),
  });
  // The opacity counts only when there is a ground colour, and is 100 percent unless specified.
  const valueGround = colour('valueBgColor');
  // `slantLabels` alone turns nothing. It only picks 45 degrees over 90 once the labels are
  // rotated by another attribute.
  const turn = flag('slantLabels') ? 45 : 90;
  // The choice between `||` and `??` decides what a 0 means. With `||` it counts as not given: a
  // `pieRadius` of 0 becomes infinite, so that `Math.min` leaves the size to the room. With `??`
  // it is kept, as for a `gaugeInnerRadius` or `plotSpacePercent` of 0. Percentages are capped
  // before they become shares, so a `maxLabelWidthPercent` of 90 gives 0.7.
  return {
    numbers: numberTexts(attributes),
    secondNumbers: numberTexts(attributes, true),
    palette: text('paletteColors')
      .split(',')
      .flatMap((one) => readColour(one) ?? []),
    referenceColour: colour('targetColor'),
    showsTips: flag('showToolTip', true),
    tipsNameSeries: flag('seriesNameInToolTip', true),
    tipGround: colour('toolTipBgColor'),
    hasHoverEffect: flag('hoverEffect', true),
    isLegendAtRight: word('legendPosition') === 'right',
    values: {
      areShown: flag('showValues', true),
      colour: colour('valueFontColor'),
      ground: valueGround && withAlpha(valueGround, number('valueBgAlpha') ?? 100),
      size: number('valueFontSize') || undefined,
    },
    labels: {
      areShown: flag('showLabels', true),
      areBold: flag('labelFontBold'),
      /** Without an angle, labels are turned only when they do not fit. */
      angle: word('labelDisplay') === 'rotate' || flag('rotateLabels') ? turn : undefined,
      areLevel: ['wrap', 'none'].includes(word('labelDisplay')),
      widthShare: Math.min(number('maxLabelWidthPercent') || 35, 70) / 100,
    },
    axes: {
      firstName: text('pYAxisName'),
      secondName: text('sYAxisName'),
      showsLine: flag('showYAxisLine'),
      isGridDashed: flag('divLineIsDashed'),
      gridOpacity: Math.min(number('divlineAlpha') ?? 60, 100) / 100,
      gapShare: Math.min(number('plotSpacePercent') ?? 30, 80) / 100,
      visiblePoints: Math.floor(number('numVisiblePlot') ?? 0),
    },
    joinsGaps: flag('connectNullData'),
    stacks: { showSums: flag('showSum', true), areShares: flag('stack100Percent') },
    primary: seriesGroup('primary'),
    secondary: secondaryGroups.map((group) => seriesGroup(`secondary${group}`)),
    pieRadius: number('pieRadius') || Number.POSITIVE_INFINITY,
    gauge: {
      outerRadius: number('gaugeOuterRadius') || Number.POSITIVE_INFINITY,
      innerRadius: number('gaugeInnerRadius') ?? Number.POSITIVE_INFINITY,
      pointerLength: number('pointerRadius') || Number.POSITIVE_INFINITY,
      pointerColour: colour('pointerBgColor'),
      pivotColour: colour('pivotFillColor'),
      fill: colour('plotFillColor'),
    },
    emptyMessage: text('dataEmptyMessage'),
    unknownTypeMessage: text('typeNotSupportedMessage') || text('baseChartMessage'),
  };
}

/**
 * Derived from the returned object, so a setting added or renamed above changes this type too.
 */
export type ChartSettings = ReturnType<typeof chartSettings>;
