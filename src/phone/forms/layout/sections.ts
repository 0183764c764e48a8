import type { Owner } from '#core/components/lifetime';
import { deferSection, sectionSize } from '#kit/document/forms/formSections';
import { addBox } from '../cells';

/**
 * Appends the first cells directly, and the rest in sections. At each key press the browser visits
 * all siblings of the cell, so a long form must not be one flat list.
 */
export function appendInSections(owner: Owner, parent: HTMLElement, cells: HTMLElement[]): void {
  parent.append(...cells.slice(0, sectionSize));
  for (let start = sectionSize; start < cells.length; start += sectionSize) {
    const section = addBox(parent, 'vq-form__section');
    section.append(...cells.slice(start, start + sectionSize));
    deferSection(owner, section, section.childElementCount);
  }
}
