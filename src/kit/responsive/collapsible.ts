import { endTyping } from '../document/forms/endTyping';
import { dropSecondTap } from '../document/gestures/dropSecondTap';
import { onTap } from '../document/gestures/taps';
import { $ } from '../document/jquery';
import './collapsible.css';

declare global {
  interface GlobalEventHandlersEventMap {
    /** A section has opened. */
    expand: CustomEvent;
    /** A section has closed. */
    collapse: CustomEvent;
  }
}

export interface SectionSettings {
  /** A section without a title has no heading, and stays open. */
  title?: string | Node;
  isOpen?: boolean;
}

const section = '[data-role="collapsible"]';
const heading = ':is(h1, h2, h3, h4, h5, h6, legend):first-child';

const isOpen = (element: Element): boolean => element.matches('[data-collapsed="false"]');

/** Opens or closes a section, and raises its event once. */
export function setSectionOpen(element: HTMLElement, opens: boolean): void {
  if (opens === isOpen(element) || element.dataset.disabled === 'true') return;
  const button = element.querySelector(`:scope > ${heading} > button`);
  // A field that is left only once it is out of sight may fail, and have the section opened again.
  if (!opens && document.activeElement !== button) endTyping(element);
  element.dataset.collapsed = String(!opens);
  button?.setAttribute('aria-expanded', String(opens));
  dropSecondTap();
  element.dispatchEvent(new CustomEvent(opens ? 'expand' : 'collapse', { bubbles: true }));
}

/** Makes a section whose heading opens and closes it. The content follows the heading. */
export function createSection({ title, isOpen: opens = true }: SectionSettings): HTMLElement {
  const element = document.createElement('section');
  element.dataset.role = 'collapsible';
  element.dataset.collapsed = String(!opens);
  if (!title) {
    element.dataset.disabled = 'true';
    return element;
  }
  const button = document.createElement('button');
  button.type = 'button';
  button.ariaExpanded = String(opens);
  button.append(title);
  const head = document.createElement('h3');
  head.append(button);
  element.append(head);
  return element;
}

onTap(`${section} > ${heading}`, ({ parentElement }) => {
  if (parentElement) setSectionOpen(parentElement, !isOpen(parentElement));
});

/**
 * Scripts open and close a section by triggering its events through jQuery. The section then raises
 * the event itself.
 */
function followCommand(event: 'expand' | 'collapse'): void {
  $.event.special[event] = {
    trigger(this: HTMLElement) {
      if (!this.matches?.(section)) return true;
      setSectionOpen(this, event === 'expand');
      return false;
    },
  };
}

followCommand('expand');
followCommand('collapse');
