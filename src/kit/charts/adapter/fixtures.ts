/*
 * Draws real charts into the test document and reads back what was drawn. `show` chains the steps:
 * a container of a given width, a config made for it, then a component that has rendered. The
 * readers search only below the element they are given. `containerOfWidth` ties its cleanup to the
 * running test, so it has to be called while a test runs.
 */
import { onTestFinished } from 'vitest';
import { VLCR } from '#core/registries/componentRegistry';
import type { ChartComponent, ChartConfig } from '../chartConfig';
import { liveCharts } from '../chartRenderer';
import { type ChartCase, chartConfig } from '../fixtures';
import './chartComponent';

/** Draws as the engine does. */
export function draw(config: ChartConfig): ChartComponent {
  const criteria = {
    VIEW_TYPE: 'CHART',
    CHART_TYPE: config.chartType,
    CHART_LIB: 'FUSION',
  } as const;
  const component = VLCR.createInstance(criteria, { config }) as ChartComponent;
  component.renderChart();
  return component;
}

export function containerOfWidth(width: number): HTMLElement {
  const el = document.body.appendChild(document.createElement('div'));
  el.style.width = `${width}px`;
  onTestFinished(() => {
    // Charts are disposed before their element goes. The loop covers each chart that the renderer
    // still holds, not only those in this container.
    for (const chart of liveCharts.values()) chart.dispose();
    el.remove();
  });
  return el;
}

export function show(given: ChartCase = {}, width = 328) {
  const el = containerOfWidth(width);
  const config = chartConfig({ ...given, el });
  return { el, config, component: draw(config) };
}

export const textsIn = (el: Element): string[] =>
  [...el.querySelectorAll('text')].map(({ textContent }) => textContent);

/** Returns the marks that have the app's first colour. */
export const marksIn = (el: Element): SVGPathElement[] => [
  ...el.querySelectorAll<SVGPathElement>('path[fill="#14508c"]'),
];
