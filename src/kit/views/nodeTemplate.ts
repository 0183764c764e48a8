import { vq } from '#core/root';
import type { ChartNode } from './orgChartNodes';
import type { TemplatePlace } from './templateConfig';

/** Returns the markup of a node. */
export type DrawNode = (node: ChartNode) => string;

/** Calls back with what draws the nodes of a chart, or at once without it where they show their columns. */
export function withNodeTemplate(
  place: TemplatePlace | undefined,
  view: object,
  callback: (draw?: DrawNode) => void,
): void {
  if (!place) {
    callback();
    return;
  }
  const template = vq.templateManager.createTemplate(place.file, view, place.basePath);
  template.getRawTpl((raw) => callback((node) => template.compileTemplate(raw, node)));
}
