import type { Owner } from '#core/components/lifetime';
import { isSecondTap } from '#core/events/secondTap';
import { everyTap } from '../document/gestures/repeatedTap';
import { listen } from '../document/listen';
import './tabStrip.css';

export interface TabStripSettings {
  /** Runs at each tap on a head, before anything has changed. */
  onToggle?(head: HTMLElement, list: HTMLElement): void;
  /** Runs for each head whose slot opens by a tap. */
  onActivate?(head: HTMLElement, index: number): void;
  /** Replaces the strip's own reaction to a tap. Only `open` then changes the strip. */
  onChoose?(index: number): void;
}

const activeHead = 'resp-tab-active';
const activeSlot = 'resp-tab-content-active';

/**
 * Shows one slot at a time, with a strip of heads: the first head opens the first slot, and so on.
 * A tap on the open head closes its slot. Inside "onlyAccordion" each head is above its slot.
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
    listen(
      owner,
      this.list,
      'click',
      everyTap((event) => {
        const head = this.heads.find((one) => one.contains(event.target as Node));
        if (head) this.tap(head, isSecondTap(event));
      }),
    );
    listen(owner, this.list, 'keydown', (event) => {
      const { key, target } = event;
      if (![' ', 'Enter'].includes(key ?? '') || !this.heads.includes(target as HTMLElement))
        return;
      event.preventDefault();
      (target as HTMLElement).click();
    });
  }

  /** Call this again when heads have been added or removed. */
  arrange(): void {
    for (const [index, head] of this.heads.entries()) {
      head.role = 'tab';
      head.tabIndex = 0;
      head.ariaSelected ??= 'false';
      head.style.order = String(2 * index);
      const slot = this.slots.children[index] as HTMLElement | undefined;
      if (slot) slot.style.order = String(2 * index + 1);
    }
  }

  open(index: number): void {
    this.show(index);
  }

  /** Closes the open slot, or opens the last one again, without calling the listeners. */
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
    // The second of two hasty taps would close what the first has opened.
    if (isOpen && isHasty) return;
    this.settings.onToggle?.(head, this.list);
    const index = this.heads.indexOf(head);
    this.show(isOpen ? undefined : index);
    if (!isOpen) this.settings.onActivate?.(head, index);
  }

  private show(openIndex: number | undefined): void {
    this.last = openIndex ?? this.last;
    for (const [index, head] of this.heads.entries()) {
      head.classList.toggle(activeHead, index === openIndex);
      head.ariaSelected = String(index === openIndex);
      this.slots.children[index]?.classList.toggle(activeSlot, index === openIndex);
    }
  }
}
