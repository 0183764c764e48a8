import type { Owner } from '#core/components/lifetime';
import { listen } from '#kit/document/listen';
import { addBox } from '../cells';

/** This many cells fill more than a phone's screen. */
const sectionSize = 12;

const deferred = 'vq-form__section--deferred';

/**
 * Lets the browser skip a section until it first comes near the screen. From then on it is a plain
 * box, since a box that can be skipped also cuts off the pop-overs of its fields.
 */
function defer(owner: Owner, section: HTMLElement): void {
  if (!('ContentVisibilityAutoStateChangeEvent' in globalThis)) return;
  section.classList.add(deferred);
  section.style.setProperty('--cells', String(section.childElementCount));
  listen(owner, section, 'contentvisibilityautostatechange', ({ originalEvent }) => {
    const { skipped } = originalEvent as ContentVisibilityAutoStateChangeEvent;
    if (!skipped) section.classList.remove(deferred);
  });
}

/**
 * Appends the first cells as they are, and the rest in sections. A key press makes the browser visit
 * every sibling of its cell, so a long form must not be one flat list.
 */
export function appendInSections(owner: Owner, parent: HTMLElement, cells: HTMLElement[]): void {
  parent.append(...cells.slice(0, sectionSize));
  for (let start = sectionSize; start < cells.length; start += sectionSize) {
    const section = addBox(parent, 'vq-form__section');
    section.append(...cells.slice(start, start + sectionSize));
    defer(owner, section);
  }
}
