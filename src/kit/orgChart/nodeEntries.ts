import { controlAt, controlsIn } from '../document/markup/controls';
import type { EntryPlace } from '../leaving/entries';

const nodeContent = '.vq-orgchart__content';
const fields = `${nodeContent} :is(input, textarea, select)`;

/** Describes what the user enters into the fields that a server's template has drawn in the nodes of a chart. */
export const nodeEntries = (area: HTMLElement, bottomButtons: string): EntryPlace => ({
  area,
  fields,
  buttons: `${bottomButtons}, ${nodeContent} button`,
  rowAt(element) {
    const node = controlAt(element, nodeContent);
    return node && controlsIn(node, fields).length > 0 ? node : undefined;
  },
});

/** Returns the contents of the nodes by the nodes' ids. */
const contentsOf = (chart: HTMLElement) =>
  new Map(
    controlsIn(chart, nodeContent).map((content) => [
      content.previousElementSibling?.getAttribute('menu-id'),
      content,
    ]),
  );

/** Lets the nodes of a chart that is drawn anew keep what stands in their fields. */
export function keepEntered(earlier: HTMLElement, chart: HTMLElement): void {
  const contents = contentsOf(earlier);
  for (const [id, content] of contentsOf(chart)) {
    const kept = contents.get(id);
    // A script may have changed what the node shows.
    if (kept?.innerHTML === content.innerHTML) content.replaceWith(kept);
  }
}
