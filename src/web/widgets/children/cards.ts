/*
 * Builds one card for each child of a container widget and puts one of them on show by index or by
 * widget id. Both ways end in setActiveCard, which tells the earlier card's child that it is
 * hidden, then shows the new card and has activateChild build its child or tell it that it shows
 * again. The record kept with each card holds the `initialized` flag that decides between the two.
 * No field holds the active card: a class on its element marks it.
 */
import { Component } from '#core/components/component';
import { focusQuietly } from '#core/events/quietFocus';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { ownElement } from '#kit/document/elements/ownElement';
import { $ } from '#kit/document/jquery';
import { nameByHeading } from '#kit/document/workspaces/nameByHeading';
import { leave } from '#kit/leaving/leave';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import '../app/widgetApp';
import {
  activateChild,
  type ChildrenConfig,
  childIn,
  childrenOf,
  createHolder,
  createHost,
} from './childHosts';
import './children.css';
import type { WidgetChildren } from './widgetChildren';

/**
 * setActiveCard reads this class back to find the card it has to hide, so it must not be put on
 * cards anywhere else.
 */
const shown = 'resp-active';

/** Shows one child of a container widget at a time. Business code chooses which. */
export class ChildrenAsCards extends Component {
  declare elem: HTMLElement;
  declare md: WidgetMetadata;
  uData?: ChildrenConfig['uData'];
  declare multiWidgetManager: WidgetChildren;
  declare cardCont: HTMLElement;

  override initialize(config: ChildrenConfig): void {
    const { elem, WIDGET_ID, md } = config;
    this.cardCont = createHolder(config, `page-title_${WIDGET_ID}`);
    elem.append(this.cardCont);
    ownElement(this, elem);
    this.createCardItems(md);
  }

  createCardItems(md: WidgetMetadata): void {
    for (const child of childrenOf({ md })) {
      this.cardCont.append(createHost(child, { class: 'resp-tab-content' }));
    }
    // Without children there is no card 0, and the call does nothing.
    this.setActiveCardByIndex(0);
  }

  setActiveCardByItemId(itemId: string, repaint?: unknown): void {
    this.setActiveCard(this.getElementByItemid(itemId), repaint);
  }

  setActiveCardByIndex(index: number, repaint?: unknown): void {
    this.setActiveCard(this.getElementByIndex(index), repaint);
  }

  getActivations() {
    // Arrow functions keep `this`, so callers may take them out of the object and call them alone.
    return {
      setActiveItemId: (itemId: string, repaint?: unknown) =>
        this.setActiveCardByItemId(itemId, repaint),
      setActiveIndex: (index: number, repaint?: unknown) =>
        this.setActiveCardByIndex(index, repaint),
    };
  }

  getElementByItemid(itemId: string): HTMLElement | undefined {
    // An unknown id gives undefined, which leaves the current card on show. With duplicate ids the
    // first card wins.
    return this.cards.find((card) => childIn(card).WIDGET_ID === itemId);
  }

  getElementByIndex(index: number): HTMLElement | undefined {
    return this.cards[index];
  }

  /** Tells the children that their cards are no longer on show. */
  cardDeSelectionHandler(cards: JQuery, _repaint?: unknown): void {
    for (const card of cards) this.multiWidgetManager.appDeactivateHandler(childIn(card));
  }

  cardSelectionHandler(card: HTMLElement): void {
    activateChild(this, card, this);
  }

  private get cards(): HTMLElement[] {
    // Direct children only, so cards of a container nested in a child are not counted. They stand
    // in the order of the child records, which gives an index its meaning.
    return $(this.cardCont).children('.resp-tab-content').get();
  }

  /** What the user has typed stays, unless the caller asks for a new start, and the user agrees to that. */
  private setActiveCard(card: HTMLElement | undefined, repaint: unknown): void {
    if (!card) return;
    const isNewStart = !isEmpty(repaint) && repaint !== false;
    // The cards are looked up when this runs, not before, because `leave` may run it only after
    // the user has answered.
    const show = () => {
      const cards = $(this.cards);
      const earlier = cards.filter(`.${shown}`);
      // This must be read before the card is hidden or cleared, since either can take the focus
      // away from it.
      const hasFocus = earlier.has(document.activeElement ?? '').length > 0;
      this.cardDeSelectionHandler(earlier, repaint);
      cards.removeClass(shown).css('display', '');
      // Clearing resets `initialized`, so it has to come before the selection below. Otherwise
      // activateChild would only report the child as shown again.
      if (isNewStart) this.clear(card);
      $(card).addClass(shown).css('display', 'block');
      this.cardSelectionHandler(card);
      if (hasFocus) this.readFromStart(card);
    };
    if (isNewStart) leave(show, card);
    else show();
  }

  /** The button that leads to a card goes with its own one, and whoever works by keys would be lost. */
  private readFromStart(card: HTMLElement): void {
    Object.assign(card, { role: 'group', tabIndex: -1 });
    // A card that has been built anew has a new heading.
    card.removeAttribute('aria-labelledby');
    nameByHeading(card, card);
    focusQuietly(card);
  }

  private clear(card: HTMLElement): void {
    const child = childIn(card);
    // A child that was never built has no app, and nothing is cleared. An old app stays registered
    // until the new one replaces it under the same id.
    this.multiWidgetManager.getAppById(child.WIDGET_ID)?.clearElement();
    child.initialized = false;
  }
}

for (const LAYOUT of ['CARD', 'SWITCH']) {
  VLCR.registerCmp({ COMP_TYPE: 'MULTI_APP', LAYOUT }, ChildrenAsCards);
}
publish('vq.lib.app.multiappcard', ChildrenAsCards);
