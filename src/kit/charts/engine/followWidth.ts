import type { Owner } from '#core/components/lifetime';
import { type Chart, defaultChartHeight } from '../chartRenderer';

/** Keeps a chart as wide as its place, also after the phone has been turned. */
export function followWidth(owner: Owner, place: Element, chartOf: () => Chart | undefined): void {
  const fit = owner.whileAlive(() => {
    const chart = chartOf();
    chart?.resize(chart.width, chart.args.height ?? defaultChartHeight);
  });
  // A change of height inside the callback would be reported as a loop.
  const watcher = new ResizeObserver(() => requestAnimationFrame(fit));
  watcher.observe(place);
  owner.own(() => watcher.disconnect());
}
