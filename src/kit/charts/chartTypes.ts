/** Says which data a chart takes: one series, several, or a single value. */
export type ChartCategory = 'STANDARD' | 'MULTI_SERIES' | 'GAUGES';

/** One series of a chart with axes is drawn as one of these. */
export const seriesTypes = ['column', 'line', 'area'] as const;
export type SeriesType = (typeof seriesTypes)[number];

export interface ChartKind {
  category: ChartCategory;
  shape:
    | SeriesType
    | 'pie'
    | 'doughnut'
    | 'funnel'
    | 'pyramid'
    | 'dial'
    | 'ruler'
    | 'lamps'
    | 'pole';
  /** The bars are horizontal: the categories run from top to bottom. */
  isLying?: boolean;
  isStacked?: boolean;
  /** Curves join the points in place of straight lines. */
  isSmooth?: boolean;
  /** The attributes of a combination chart may rename its series. */
  isCombination?: boolean;
  hasSecondAxis?: boolean;
  scrolls?: boolean;
  /** The user can bring a part of the categories closer. */
  zooms?: boolean;
  /** A gauge whose scale runs upwards. */
  isStanding?: boolean;
}

const ofCategory =
  (category: ChartCategory) =>
  (shape: ChartKind['shape'], traits?: Partial<ChartKind>): ChartKind => ({
    category,
    shape,
    ...traits,
  });

const standard = ofCategory('STANDARD');
const multiSeries = ofCategory('MULTI_SERIES');
const gauge = ofCategory('GAUGES');
const combination = (traits?: Partial<ChartKind>) =>
  multiSeries('column', { isCombination: true, ...traits });

/** Three-dimensional types are drawn flat. */
const kinds: Record<string, ChartKind> = {
  COLUMN2D: standard('column'),
  COLUMN3D: standard('column'),
  BAR2D: standard('column', { isLying: true }),
  BAR3D: standard('column', { isLying: true }),
  LINE: standard('line'),
  AREA2D: standard('area'),
  PIE2D: standard('pie'),
  PIE3D: standard('pie'),
  DOUGHNUT2D: standard('doughnut'),
  DOUGHNUT3D: standard('doughnut'),
  PYRAMID: standard('pyramid'),
  FUNNEL: standard('funnel'),
  SCROLLCOLUMN2D: standard('column', { scrolls: true }),
  SCROLLLINE2D: standard('line', { scrolls: true }),
  SCROLLAREA2D: standard('area', { scrolls: true }),

  MSCOLUMN2D: multiSeries('column'),
  MSCOLUMN3D: multiSeries('column'),
  MSBAR2D: multiSeries('column', { isLying: true }),
  MSBAR3D: multiSeries('column', { isLying: true }),
  MSLINE: multiSeries('line'),
  MSSPLINE: multiSeries('line', { isSmooth: true }),
  MSAREA: multiSeries('area'),
  ZOOMLINE: multiSeries('line', { zooms: true }),
  MSCOMBI2D: combination(),
  MSCOMBI3D: combination(),
  MSCOMBIDY2D: combination({ hasSecondAxis: true }),
  STACKEDCOLUMN2D: multiSeries('column', { isStacked: true }),
  STACKEDCOLUMN3D: multiSeries('column', { isStacked: true }),
  STACKEDBAR2D: multiSeries('column', { isStacked: true, isLying: true }),
  STACKEDBAR3D: multiSeries('column', { isStacked: true, isLying: true }),
  SCROLLCOMBI2D: combination({ scrolls: true }),
  SCROLLCOMBIDY2D: combination({ scrolls: true, hasSecondAxis: true }),

  ANGULARGAUGE: gauge('dial'),
  HLINEARGAUGE: gauge('ruler'),
  HLED: gauge('lamps'),
  VLED: gauge('lamps', { isStanding: true }),
  VBULLET: gauge('pole', { isStanding: true }),
};

/** Lists every type that the renderer draws. */
export const chartTypes = Object.keys(kinds);

/** Takes a type in any letter case. Returns nothing for a text that is no chart type. */
export const kindOf = (type: string): ChartKind | undefined => kinds[type.toUpperCase()];

export const categoryOf = (type: string): ChartCategory | undefined => kindOf(type)?.category;

/** A category needs this many pixels to be readable. Scroll charts give it that much. */
export const readableSlot = 60;
