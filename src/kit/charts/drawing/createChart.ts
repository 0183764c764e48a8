/*
 * Draws a chart as SVG in an element of its own and lists it in `liveCharts` from construction
 * until disposal. `render` attaches and measures the element, then `draw` turns the data into a
 * picture, opens a canvas and watches for taps. Each drawing belongs to a `Lifetime`, which the
 * next drawing or `dispose` ends. Before the first `render`, `setType` and `resize` only store
 * their values. Loading the module puts `createChart` into `renderer`.
 */
import { Lifetime } from '#core/components/lifetime';
import { runSafely } from '#core/log/runSafely';
import { id as uniqueId } from '#core/values/ids';
import { isString } from '#core/values/kinds';
import { $ } from '../../document/jquery';
import { listen, pageOwner } from '../../document/listen';
import { elementNamed } from '../../document/markup/controls';
import {
  type Chart,
  type ChartDefinition,
  type CreateChart,
  defaultChartHeight,
  liveCharts,
  renderer,
} from '../chartRenderer';
import { annotationShapes } from '../options/annotationShapes';
import { pictureOf } from '../options/chartOptions';
import { describePoint } from '../options/plot';
import { withinMargins } from '../options/surface';
import { drawOptions, gridArea, openCanvas } from './library';
import { watchTaps } from './plotTaps';
import { surfaceOf } from './surfaceOf';
import './chart.css';

/** A hidden chart is drawn at this width, until a resize gives it its real one. */
const assumedWidth = 320;
/** The animation is so short that nobody has to wait for the figures. */
const animationDuration = 400;

class SvgChart implements Chart {
  readonly id: string;
  private readonly element = document.createElement('div');
  private type: string;
  private size: { width: number; height: number };
  /** Set from `render` until `dispose`. */
  private drawing?: Lifetime;
  private message?: JQuery;
  private isDisposed = false;

  constructor(readonly args: ChartDefinition) {
    this.id = args.id;
    this.type = args.type;
    this.size = { width: assumedWidth, height: args.height ?? defaultChartHeight };
    Object.assign(this.element, { id: args.id, className: 'vq-chart' });
    liveCharts.set(this.id, this);
  }

  get width(): number {
    return this.element.clientWidth;
  }

  render(): void {
    const { renderAt, events } = this.args;
    const container = isString(renderAt) ? elementNamed(renderAt) : renderAt;
    // A container that is not found leaves the chart unrendered, and no event is raised.
    if (!container || this.isDisposed) return;
    const target = { container, height: this.size.height };
    runSafely(() => events.beforeRender?.({ sender: this }, target));
    // The handler may have disposed of the chart, and going on would attach its element again.
    if (this.isDisposed) return;
    if (this.element.parentElement !== container) container.append(this.element);
    this.message?.remove();
    // The height may bring up the page's scroll bar, which takes up some of the width.
    this.element.style.height = `${this.size.height}px`;
    // A hidden element measures 0, so the last known width stays in use, which is 320 at first.
    this.size.width = this.width || this.size.width;
    this.draw(this.args.isAnimated && !matchMedia('(prefers-reduced-motion: reduce)').matches);
    runSafely(() => events.renderComplete?.({ sender: this }));
  }

  getType(): string {
    return this.type;
  }

  setType(type: string): void {
    this.type = type;
    if (this.drawing) this.render();
  }

  getData() {
    return this.args.dataSource;
  }

  getSvg(): string {
    const svg = this.element.querySelector('svg');
    return svg ? new XMLSerializer().serializeToString(svg) : '';
  }

  /**
   * A new message replaces the one before. It sits beside the drawing's holder and not inside it,
   * so a resize leaves it in place, while `render` removes it.
   */
  showMessage(text: string, isModal = false, isDismissable = false): void {
    this.message?.remove();
    const message = $(isDismissable ? '<button type="button">' : '<div role="status">')
      .addClass('vq-chart-message')
      .toggleClass('vq-chart-message-modal', isModal)
      .append($('<span>').text(text));
    if (isDismissable) listen(pageOwner, message, 'click', () => message.remove());
    this.message = message.appendTo(this.element);
  }

  resize(width: number, height: number): void {
    if (!width || (width === this.size.width && height === this.size.height)) return;
    this.size = { width, height };
    this.element.style.height = `${height}px`;
    // Called without the flag, so a resize redraws without motion.
    if (this.drawing) this.draw();
  }

  clone(settings: Parameters<Chart['clone']>[0]): Chart {
    const id = `${this.id}_${uniqueId()}`;
    // The settings come last, so a given id replaces the generated one. The copy shares the data
    // source and the event handlers with this chart.
    return new SvgChart({ ...this.args, id, type: this.type, ...settings });
  }

  dispose(): void {
    if (this.isDisposed) return;
    // Set before the handlers run, so that one which calls `dispose` again finds nothing left to
    // do.
    this.isDisposed = true;
    this.drawing?.end();
    this.drawing = undefined;
    $(this.element).remove();
    // A later chart with the same id may have taken over the entry, which must then stay.
    if (liveCharts.get(this.id) === this) liveCharts.delete(this.id);
    runSafely(() => this.args.events.disposed?.({ sender: this }));
  }

  /** Replaces the drawing. The layout of labels and legend depends on the size. */
  private draw(isAnimated = false): void {
    this.drawing?.end();
    const drawing = new Lifetime();
    this.drawing = drawing;
    const holder = $('<div>').prependTo(this.element);
    drawing.own(() => holder.remove());

    const { dataSource, events } = this.args;
    const surface = surfaceOf(this.element, this.size.width, this.size.height);
    const picture = pictureOf(this.type, dataSource, surface);
    // With nothing to draw, the holder shows the text alone: no canvas is opened, taps are not
    // watched, and `getSvg` returns the empty text.
    if ('message' in picture) {
      holder.addClass('vq-chart-empty').text(picture.message);
      return;
    }
    holder.addClass('vq-chart-plot').toggleClass('vq-chart-scrolls', !!picture.options.dataZoom);
    const canvas = openCanvas(holder[0] as HTMLElement, surface.width, surface.height);
    drawing.own(() => canvas.dispose());
    drawOptions(canvas, { ...picture.options, animation: isAnimated, animationDuration });
    if (dataSource.annotations) {
      const hasAxes = picture.plot.kind.category !== 'GAUGES';
      // The area between the axes is known only once the options above have been drawn, so
      // annotations need a second pass. Gauges have no axes and use the surface within its
      // margins.
      const area = (hasAxes && gridArea(canvas)) || withinMargins(surface);
      drawOptions(canvas, { graphic: annotationShapes(dataSource.annotations, area, surface) });
    }
    watchTaps(drawing, canvas, picture.plot, (pointKey) => {
      const point = describePoint(picture.plot, pointKey);
      if (point) runSafely(() => events.dataplotClick?.({ sender: this }, point));
    });
  }
}

export const createChart: CreateChart = (definition) => new SvgChart(definition);
renderer.createChart = createChart;
