import { $ } from '#kit/document/jquery';

/**
 * Replaces the content of an element. jQuery removes the old content, so that its components end. It doesn't insert
 * the new one, since it would run scripts in it.
 */
export function replaceContent(parent: HTMLElement, ...nodes: Node[]): void {
  $(parent).empty();
  parent.append(...nodes);
}
