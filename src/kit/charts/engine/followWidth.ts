import type { Owner } from '#core/components/lifetime';
import { sizeWatcher } from '../../document/elements/sizeWatcher';
import { type Chart, defaultChartHeight } from '../chartRenderer';

/** Keeps a chart as wide as its container, also after the phone has been turned. */
export function followWidth(
  owner: Owner,
  container: Element,
  chartOf: () => Chart | undefined,
): void {
  const fit = () => {
    const chart = chartOf();
    chart?.resize(chart.width, chart.args.height ?? defaultChartHeight);
  };
  sizeWatcher(owner, fit).observe(container);
}
