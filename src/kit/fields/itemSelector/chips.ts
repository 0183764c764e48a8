import type { Owner } from '#core/components/lifetime';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '../../document/element';
import { dropSecondTap } from '../../document/gestures/dropSecondTap';
import { listen } from '../../document/listen';
import './chips.css';

/** Shows chosen texts, each with a button that takes it away. */
export class Chips {
  readonly element: HTMLElement;
  private chips = new Map<string, HTMLElement>();

  constructor(owner: Owner, id: string, remove: (text: string) => void) {
    this.element = element('ul', { id, class: 'vq-chips' });
    listen(owner, this.element, 'click', 'li > span', ({ currentTarget }) => {
      const entries = [...this.chips];
      const index = entries.findIndex(([, chip]) => chip === currentTarget.parentElement);
      const [text] = entries[index] ?? [];
      if (text === undefined) return;
      remove(text);
      dropSecondTap();
      this.keepFocus(index);
    });
  }

  /** Chips that stay in their place are not touched, since there may be hundreds. */
  show(texts: readonly string[]): void {
    const { chips: earlier, element } = this;
    this.chips = new Map(texts.map((text) => [text, earlier.get(text) ?? createChip(text)]));
    for (const [text, chip] of earlier) if (!this.chips.has(text)) chip.remove();
    let next = element.firstElementChild;
    for (const chip of this.chips.values()) {
      if (chip === next) next = chip.nextElementSibling;
      else element.insertBefore(chip, next);
    }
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
  const box = element('span', {}, remover);
  return element('li', { class: 'ui-autocomplete-multiselect-item' }, text, box);
}
