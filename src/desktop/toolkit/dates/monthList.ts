/*
 * Lets the user choose a month and year in a panel that its opener shows. Opening sets the year,
 * reveals the panel and focuses the current month; the year arrows then change only the year,
 * which a click on a month combines with that month for the choose callback. The list closes on a
 * choice, when the focus leaves it, when the watcher asks for it, or with its owner. Each of these
 * goes through hide, which keeps the opener's expanded state in step.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { dateNames } from '#kit/views/dateNames';
import type { Component } from '../base/component';
import { createIconButton } from '../base/iconButton';
import { repeatWhileHeld } from '../buttons/repeatWhileHeld';
import { moveFocus } from '../keys/moveFocus';
import { closeWhenLeft } from '../menu/closeOutside';

/** Offers the months of a year. It covers the days of a picker. */
export class MonthList {
  readonly element = document.createElement('div');
  private readonly caption = document.createElement('span');
  private readonly months = Array.from({ length: 12 }, () => document.createElement('button'));
  /**
   * The year in the caption, which a click on a month takes. Change it through showYear, so that
   * both agree.
   */
  private year = 0;
  private stopWatching?: () => void;

  /** The opener is the button that shows the list. */
  constructor(
    owner: Component,
    private readonly opener: HTMLElement,
    private readonly choose: (month: Date) => void,
  ) {
    const { element, caption, months } = this;
    element.className = 'x-date-mp';
    this.hide();
    const before = createIconButton(
      'vq-date-arrow',
      'flaticon-previous',
      frameworkText('LBL_YEAR_BEFORE', 'Year before'),
    );
    const after = createIconButton(
      'vq-date-arrow',
      'flaticon-next',
      frameworkText('LBL_YEAR_AFTER', 'Year after'),
    );
    const head = document.createElement('div');
    head.className = 'vq-date-head';
    // The focus stays on a month while the year changes, so the new year has to be announced.
    caption.ariaLive = 'polite';
    head.append(before, caption, after);
    element.append(head, ...months);
    repeatWhileHeld(owner, before, () => this.showYear(this.year - 1));
    repeatWhileHeld(owner, after, () => this.showYear(this.year + 1));
    months.forEach((button, month) => {
      button.type = 'button';
      // Only the name of the month is used, so the year doesn't matter.
      button.textContent = dateNames(new Date(2026, month, 1), { month: 'short' });
      owner.listen(button, 'click', () => {
        // Hiding comes first, so that the watching has ended before the callback moves the focus
        // elsewhere.
        this.hide();
        this.choose(new Date(this.year, month));
      });
    });
    owner.listen(element, 'keydown', (event) => this.onKeyDown(event));
    // A press on an arrow leaves the focus with the months. When the focus leaves them, the list closes.
    owner.listen(head, 'mousedown', (event) => event.preventDefault());
    owner.listen(element, 'focusout', ({ relatedTarget }) => {
      // The related target is null when the focus goes to no element of the page. That counts as
      // leaving too.
      if (!element.contains(relatedTarget as Node | null)) this.hide();
    });
    // Ends the watching if the owner goes while the list is open.
    owner.own(() => this.hide());
  }

  /** Shows the months of the year of this day. */
  show(shown: Date): void {
    const { element, opener, months } = this;
    this.showYear(shown.getFullYear());
    // Must come before the focus call below, as a hidden button can't take the focus.
    element.hidden = false;
    opener.ariaExpanded = 'true';
    // Gives the focus back to the opener, unlike a plain hide, which leaves it where the user has
    // moved it.
    const close = () => {
      this.hide();
      opener.focus();
    };
    this.stopWatching = closeWhenLeft({ element, anchor: opener, close });
    months.forEach((button, month) => {
      const isShown = month === shown.getMonth();
      button.tabIndex = isShown ? 0 : -1;
      button.ariaCurrent = isShown ? 'true' : null;
      if (isShown) button.focus();
    });
  }

  private hide(): void {
    this.element.hidden = true;
    this.opener.ariaExpanded = 'false';
    // The function is kept after the call, so hiding twice calls it twice.
    this.stopWatching?.();
  }

  /** The months stand in rows of three. */
  private onKeyDown(event: KeyboardEvent): void {
    const { months } = this;
    if (moveFocus(event, months, { isRow: true })) return;
    const step = Number(event.key === 'ArrowDown') - Number(event.key === 'ArrowUp');
    const index = months.indexOf(event.target as HTMLButtonElement);
    // The index is -1 while a year arrow has the focus.
    if (!step || index < 0) return;
    event.preventDefault();
    // Down from April (3) leads to July (6). Up from February (1) gives -2, where there is no
    // button, so the focus stays.
    months[index + step * 3]?.focus();
  }

  private showYear(year: number): void {
    this.year = year;
    this.caption.textContent = String(year);
  }
}
