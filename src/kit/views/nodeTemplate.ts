import { vq } from '#core/root';
import type { ChartNode } from './orgChartNodes';
import type { TemplateAddress } from './templateConfig';

/** Returns the markup of a node. */
export type DrawNode = (node: ChartNode) => string;

/**
 * Calls back with the function that draws the nodes of a chart. Without a template, it calls back
 * at once with undefined, and the nodes show their columns.
 */
export function withNodeTemplate(
  address: TemplateAddress | undefined,
  view: object,
  callback: (draw?: DrawNode) => void,
): void {
  if (!address) {
    callback();
    return;
  }
  const template = vq.templateManager.createTemplate(address.file, view, address.basePath);
  template.getRawTpl((raw) => callback((node) => template.compileTemplate(raw, node)));
}
