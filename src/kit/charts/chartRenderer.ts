import type { DataSource } from './dataSource';

export const defaultChartHeight = 300;

export interface ChartEvent {
  sender: Chart;
}

/** Describes the point that the user has tapped. */
export interface PlotData {
  dataIndex: number;
  categoryLabel: string;
  datasetIndex: number;
  datasetName: string;
  value: number;
  displayValue: string;
}

export interface ChartEvents {
  dataplotClick?(event: ChartEvent, plot: PlotData): void;
  /** This and `renderComplete` come with `render` and with each change of type, not with a resize. */
  beforeRender?(event: ChartEvent, target: { container: HTMLElement; height: number }): void;
  renderComplete?(event: ChartEvent): void;
  disposed?(event: ChartEvent): void;
}

export interface ChartDefinition {
  id: string;
  type: string;
  /** The chart appends an element of its own to this element, or to the one with this id. */
  renderAt: HTMLElement | string;
  /** The height in pixels. The width is that of the element around the chart. */
  height?: number;
  /** The marks grow when the chart is rendered, unless the user wants no motion. */
  isAnimated?: boolean;
  dataSource: DataSource;
  events: ChartEvents;
  /** The renderer keeps this for the event handlers, and does not read it. */
  config?: unknown;
}

export interface Chart {
  readonly id: string;
  /** The chart was made from this definition. */
  readonly args: ChartDefinition;
  /** The width of the chart's element in pixels. It is 0 while the element is hidden. */
  readonly width: number;

  render(): void;
  /** Returns the type in the letter case in which it was given. */
  getType(): string;
  /** Draws the same data as another type. */
  setType(type: string): void;
  getData(): DataSource;
  /** Returns the drawing as SVG text. */
  getSvg(): string;
  /** A modal message covers the chart. A dismissable one closes at a tap. */
  showMessage(text: string, isModal?: boolean, isDismissable?: boolean): void;
  /** Lays out the drawing again. Does nothing if the size has not changed, or if the width is 0. */
  resize(width: number, height: number): void;
  /**
   * Returns a copy with the current type, not yet rendered. It gets an id of its own unless one is
   * given.
   */
  clone(settings: Partial<Pick<ChartDefinition, 'id' | 'renderAt' | 'height'>>): Chart;
  /** Removes the chart's own element, and nothing else from the element around it. */
  dispose(): void;
}

/** The library's side of the interface. `drawing/createChart.ts` has the one implementation. */
export type CreateChart = (definition: ChartDefinition) => Chart;

/** Holds the renderer, whose module is loaded with the first chart. */
export const renderer: { createChart?: CreateChart } = {};

/** Holds each chart by its id until it is disposed. Only the renderer writes here. */
export const liveCharts = new Map<string, Chart>();

/** Finds a chart without loading the library. */
export const findChart = (id: string): Chart | undefined => liveCharts.get(id);
