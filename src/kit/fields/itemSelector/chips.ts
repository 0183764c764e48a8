import type { Owner } from '#core/components/lifetime';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '../../document/element';
import { listen } from '../../document/listen';
import './chips.css';

/** Shows chosen texts, each with a button that takes it away. */
export class Chips {
  readonly element: HTMLElement;

  constructor(owner: Owner, id: string, remove: (index: number) => void) {
    this.element = element('ul', { id, class: 'vq-chips' });
    listen(owner, this.element, 'click', 'li > span', ({ currentTarget }) => {
      const index = [...this.element.children].indexOf(currentTarget.parentElement);
      remove(index);
      this.keepFocus(index);
    });
  }

  show(texts: readonly string[]): void {
    this.element.replaceChildren(...texts.map(createChip));
  }

  /** Who removes chips by key goes on with the next one. */
  private keepFocus(index: number): void {
    const { children } = this.element;
    const next = children[Math.min(index, children.length - 1)];
    next?.querySelector('button')?.focus({ preventScroll: true });
  }
}

function createChip(text: string): HTMLElement {
  const label = `${frameworkText('LBL_REMOVE', 'Remove')} ${text}`;
  const remover = element('button', {
    type: 'button',
    class: 'flaticon-close',
    'aria-label': label,
  });
  // Scripts remove a chip by a click on its only span.
  const place = element('span', {}, remover);
  return element('li', { class: 'ui-autocomplete-multiselect-item' }, text, place);
}
