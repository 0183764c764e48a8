import { needs } from '#core/needs';
import { hideTip } from '#kit/responsive/tips';
import { Component, type ComponentSettings } from '../../toolkit/base/component';
import type { Row } from '../../toolkit/data/row';
import type { Store } from '../../toolkit/data/store';
import { animate } from '../../toolkit/effects/animate';
import type { StoreWidget } from '../storeTypes';
import { offeredCard } from './card/widgetCard';
import './offerRow.css';

interface OfferRowSettings extends ComponentSettings {
  store: Store;
  emptyText: string;
}

/** Shows the rows of a store as cards side by side. Cards that stay aren't changed, so they keep the focus. */
export class OfferRow extends Component {
  declare store: Store;
  declare emptyText: string;
  declare private cards: Map<Row, HTMLElement>;

  constructor(settings: OfferRowSettings) {
    super(settings);
  }

  override initComponent(): void {
    super.initComponent();
    this.cards = new Map();
    this.listen(this.store, 'datachanged', () => this.showRows());
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    const { element } = this;
    element.role = 'list';
    element.classList.add('vq-store-offer');
    element.dataset.emptyText = this.emptyText;
    this.showRows();
  }

  /** Raises "click" (index of the card, card, event). */
  override initEvents(): void {
    super.initEvents();
    this.listen(this.element, 'click', (event) => {
      for (const [row, card] of this.cards) {
        if (!card.contains(event.target as Node)) continue;
        this.fireEvent('click', this, this.store.indexOf(row), card, event);
        return;
      }
    });
  }

  /**
   * Fades a card, and returns the one that can take over the focus. The fading card takes up its room and ignores
   * clicks: otherwise the second one of a double click would hit the next card.
   */
  fade(card: HTMLElement, callback: () => void): HTMLElement | undefined {
    const cards = [...this.cards.values()].filter((other) => other === card || !other.inert);
    const index = cards.indexOf(card);
    card.inert = true;
    animate(card, 'fadeOut', { callback });
    return cards[index + 1] ?? cards[index - 1];
  }

  private showRows(): void {
    const { element, cards, store } = this;
    if (!element) return;
    for (const [row, card] of cards) {
      if (!card.inert && store.rows.includes(row)) continue;
      needs.removeElement(card);
      cards.delete(row);
      // The other cards move up, but an open tip would stay where it is.
      hideTip();
    }
    const kept = new Map(cards);
    cards.clear();
    let next = element.firstElementChild;
    for (const row of store.rows) {
      const card = kept.get(row) ?? this.draw(row);
      if (card === next) next = card.nextElementSibling;
      else element.insertBefore(card, next);
      cards.set(row, card);
    }
    // The card with the focus may be out of sight now.
    const current = element.querySelector(':scope > :focus-within');
    current?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }

  private draw(row: Row): HTMLElement {
    const card = offeredCard(row.json as StoreWidget);
    card.role = 'listitem';
    return card;
  }
}
