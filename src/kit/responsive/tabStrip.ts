import type { Owner } from '#core/components/lifetime';
import { isSecondTap } from '#core/events/secondTap';
import { listen } from '../document/listen';
import './tabStrip.css';

export interface TabStripSettings {
  /** Hears of each tap on a head, before anything has changed. */
  onToggle?(head: HTMLElement, list: HTMLElement): void;
  /** Hears of each head whose slot opens by a tap. */
  onActivate?(head: HTMLElement, place: number): void;
  /** Takes each tap in place of the strip, which then changes by `open` alone. */
  onChoose?(place: number): void;
}

const activeHead = 'resp-tab-active';
const activeSlot = 'resp-tab-content-active';

/**
 * Shows one slot at a time, by a strip of heads: the first head opens the first slot, and so on. A tap
 * on the open head folds its slot away. Inside "onlyAccordion" each head stands above its slot.
 */
export class TabStrip {
  private readonly list: HTMLElement;
  private readonly slots: HTMLElement;
  private last = 0;

  /** The holder has the heads in ".resp-tabs-list" and the slots in ".resp-tabs-container". */
  constructor(
    owner: Owner,
    holder: HTMLElement,
    private readonly settings: TabStripSettings = {},
  ) {
    this.list = holder.querySelector('.resp-tabs-list') as HTMLElement;
    this.slots = holder.querySelector('.resp-tabs-container') as HTMLElement;
    holder.classList.add('tab-strip');
    this.list.role = 'tablist';
    this.arrange();
    listen(owner, this.list, 'click', (event) => {
      const head = this.heads.find((one) => one.contains(event.target as Node));
      if (head) this.tap(head, isSecondTap(event));
    });
    listen(owner, this.list, 'keydown', (event) => {
      const { key, target } = event;
      if (![' ', 'Enter'].includes(key ?? '') || !this.heads.includes(target as HTMLElement))
        return;
      event.preventDefault();
      (target as HTMLElement).click();
    });
  }

  /** Is called again when heads have come or gone. */
  arrange(): void {
    for (const [place, head] of this.heads.entries()) {
      head.role = 'tab';
      head.tabIndex = 0;
      head.ariaSelected ??= 'false';
      head.style.order = String(2 * place);
      const slot = this.slots.children[place] as HTMLElement | undefined;
      if (slot) slot.style.order = String(2 * place + 1);
    }
  }

  open(place: number): void {
    this.show(place);
  }

  /** Folds the open slot away, or opens the last one again, without a word to the listeners. */
  setFolded(isFolded: boolean): void {
    this.show(isFolded ? undefined : this.last);
  }

  private get heads(): HTMLElement[] {
    return [...this.list.children] as HTMLElement[];
  }

  private tap(head: HTMLElement, isHasty: boolean): void {
    if (this.settings.onChoose) {
      this.settings.onChoose(this.heads.indexOf(head));
      return;
    }
    const isOpen = head.classList.contains(activeHead);
    // It would fold away what the tap before it has opened.
    if (isOpen && isHasty) return;
    this.settings.onToggle?.(head, this.list);
    const place = this.heads.indexOf(head);
    this.show(isOpen ? undefined : place);
    if (!isOpen) this.settings.onActivate?.(head, place);
  }

  private show(place: number | undefined): void {
    this.last = place ?? this.last;
    for (const [index, head] of this.heads.entries()) {
      head.classList.toggle(activeHead, index === place);
      head.ariaSelected = String(index === place);
      this.slots.children[index]?.classList.toggle(activeSlot, index === place);
    }
  }
}
