import type { Owner } from '#core/components/lifetime';
import { sizeWatcher } from '../../document/elements/sizeWatcher';
import type { ChartConfig } from '../chartConfig';
import { type Chart, defaultChartHeight } from '../chartRenderer';

/** In a lower window the chart keeps this height, and the window scrolls. */
const leastHeight = 200;

/** Returns the height that the other content of the window leaves for the chart. */
function heightWithin(room: HTMLElement, drawing: HTMLElement | null): number {
  const used = [...room.children].reduce((all, one) => all + one.getBoundingClientRect().height, 0);
  const free = room.clientHeight - used + (drawing?.offsetHeight ?? 0);
  return Math.max(Math.floor(free), leastHeight);
}

/**
 * Keeps a chart as wide as its element and, while its widget is maximised, as high as the window.
 */
export class ChartSize {
  /** The chart has this height outside a window. */
  usualHeight = defaultChartHeight;
  private readonly watcher: ResizeObserver;
  private room?: HTMLElement;

  constructor(
    owner: Owner,
    private readonly config: ChartConfig,
    private readonly chartOf: () => Chart | undefined,
  ) {
    this.watcher = sizeWatcher(owner, () => this.fit());
    this.watcher.observe(config.mvConf.el);
  }

  fit(): void {
    const height = this.measure();
    const chart = this.chartOf();
    chart?.resize(chart.width, height);
  }

  /** Returns the height that the chart should have now, and stores it for the next drawing. */
  measure(): number {
    const { config } = this;
    const room = config.portlet?.maximizedIn ?? config.parentPortlet?.maximizedIn;
    if (room !== this.room) {
      if (this.room) this.watcher.unobserve(this.room);
      if (room) this.watcher.observe(room);
      this.room = room;
    }
    const drawing = config.mvConf.el.querySelector<HTMLElement>('.vq-chart');
    config.height = room ? heightWithin(room, drawing) : this.usualHeight;
    return config.height;
  }
}
