import type { Owner } from '#core/components/lifetime';
import { listen } from '../listen';
import './formSections.css';

/** This many items fill more than the screen of a phone. */
export const sectionSize = 12;

const deferred = 'vq-form__section--deferred';

/**
 * Lets the browser skip the layout of a section until it first comes near the screen. From then on
 * it is a plain box, because one that can be skipped also cuts off the popovers of its fields.
 */
export function deferSection(owner: Owner, section: HTMLElement, items: number): void {
  if (!('ContentVisibilityAutoStateChangeEvent' in globalThis)) return;
  section.classList.add(deferred);
  section.style.setProperty('--cells', String(items));
  listen(owner, section, 'contentvisibilityautostatechange', ({ originalEvent }) => {
    const { skipped } = originalEvent as ContentVisibilityAutoStateChangeEvent;
    if (!skipped) section.classList.remove(deferred);
  });
}

/** Returns the height of the form with all its sections laid out. */
export function wholeHeight(form: HTMLElement): number {
  const skipped = [...form.querySelectorAll(`.${deferred}`)];
  for (const section of skipped) section.classList.remove(deferred);
  const height = form.offsetHeight;
  for (const section of skipped) section.classList.add(deferred);
  return height;
}
