import { Lifetime } from '#core/components/lifetime';
import { renderer } from '#kit/charts/chartRenderer';
import type { DataSource } from '#kit/charts/dataSource';
import { followWidth } from '#kit/charts/engine/followWidth';
import { element } from '#kit/document/element';
import type { WebView } from '../shared/webView';

/** The width is a number of pixels, or a CSS length such as "100%". */
export interface ChartBox {
  parent: HTMLElement;
  width: number | string;
  height: number;
}

/** Draws the one chart that a view shows. */
export class ChartDrawing {
  private current?: Lifetime;

  constructor(private readonly view: WebView) {
    view.own(() => this.clear());
  }

  clear(): void {
    this.current?.end();
  }

  /** Replaces the chart. The library comes with the page's first one. */
  draw(type: string, dataSource: DataSource, { parent, width, height }: ChartBox): void {
    this.clear();
    const current = new Lifetime();
    this.current = current;
    const holder = element('div');
    holder.style.width = typeof width === 'number' ? `${width}px` : width;
    parent.append(holder);
    current.own(() => holder.remove());
    const { WIDGET_ID, md } = this.view;
    const show = current.whileAlive(() => {
      const chart = renderer.createChart?.({
        id: `${WIDGET_ID}_${md.getViewId()}${Math.random()}`,
        type,
        renderAt: holder,
        height,
        isAnimated: true,
        dataSource,
        events: {},
      });
      if (!chart) return;
      current.own(() => chart.dispose());
      chart.render();
      followWidth(current, holder, () => chart);
    });
    const { downloadProvider } = vq;
    WUXDOWNLOADMGR.requestScripts(downloadProvider.getConstant('FUSION_CHART_LIB'), show);
  }
}
