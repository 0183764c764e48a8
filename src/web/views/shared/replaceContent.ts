import { $ } from '#kit/document/jquery';

/**
 * Puts these nodes in place of what stands there, which ends. The records may have brought scripts along, which
 * jQuery would run.
 */
export function replaceContent(place: HTMLElement, ...nodes: Node[]): void {
  $(place).empty();
  place.append(...nodes);
}
