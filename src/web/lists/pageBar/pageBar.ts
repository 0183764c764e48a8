import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { pageBarWindow } from '#kit/lists/paging';
import { preferences } from '#metadata/preferences/preferences';
import './pageBar.css';

/** Gets the page, counted from 1, the click that chose it, and the numbers of pages and items. */
type PageHandler = (
  page: number,
  event: JQuery.TriggeredEvent | undefined,
  pages: number,
  items: number,
) => unknown;

const defaults = () => ({
  items: 1,
  itemsOnPage: Number(preferences.getDefaultRecsPerPage()) || 10,
  /** The bar works this out from the items when it is 0. */
  pages: 0,
  /** How many page numbers show at once. */
  displayedPages: Number(preferences.getDefaultPagesPerPage()) || 5,
  /** Counts from 1 in the options, but from 0 inside the bar. */
  currentPage: 1,
  prevText: frameworkText('PaginationPrevious', '<'),
  nextText: frameworkText('PaginationNext', '>'),
  cssStyle: 'wux-light-theme',
  /** False leaves it to the owner to draw the page that the user has chosen. */
  selectOnClick: true,
  disabled: false,
});

type State = ReturnType<typeof defaults> & {
  /** The `this` of the owner's handler. */
  scope?: unknown;
  handlePaginationClick?: PageHandler;
  /** Runs in place of the owner's handler. */
  onPageClick?: PageHandler;
};

export type PageBarOptions = Partial<State>;

const stepNames = {
  prev: { key: 'LBL_PREVIOUS_PAGE', text: 'Previous page' },
  next: { key: 'LBL_NEXT_PAGE', text: 'Next page' },
};

type PageLink = keyof typeof stepNames;

const nameOf = (step: PageLink): string => frameworkText(stepNames[step].key, stepNames[step].text);

const pagesOf = ({ items, itemsOnPage }: State): number => Math.ceil(items / itemsOnPage) || 1;

/** Shows links to the pages around the current one, and tells its owner which one the user chooses. */
export class PageBar {
  private readonly state: State;

  constructor(
    private readonly host: HTMLElement,
    options: PageBarOptions,
  ) {
    this.state = { ...defaults(), ...options };
    this.state.pages ||= pagesOf(this.state);
    this.state.currentPage -= 1;
    $(host).addClass(`${this.state.cssStyle} wux-pagination`);
    this.redraw();
  }

  getPagesCount = (): number => this.state.pages;

  getItemsCount = (): number => this.state.items;

  getCurrentPage = (): number => this.state.currentPage + 1;

  selectPage(page: number): void {
    this.select(page - 1);
  }

  prevPage(): void {
    const { currentPage } = this.state;
    if (currentPage > 0) this.select(currentPage - 1);
  }

  nextPage(): void {
    const { currentPage, pages } = this.state;
    if (currentPage < pages - 1) this.select(currentPage + 1);
  }

  /** Shows another page as the current one, without telling the owner. */
  drawPage(page: number): void {
    this.state.currentPage = page - 1;
    this.redraw();
  }

  disable(): void {
    this.state.disabled = true;
    this.redraw();
  }

  enable(): void {
    this.state.disabled = false;
    this.redraw();
  }

  updateItems(items: number): void {
    this.state.items = items;
    this.state.pages = pagesOf(this.state);
    this.redraw();
  }

  updateItemsOnPage(itemsOnPage: number): void {
    this.state.itemsOnPage = itemsOnPage;
    this.state.pages = pagesOf(this.state);
    this.select(0);
  }

  destroy(): void {
    $(this.host).empty();
  }

  redraw(): void {
    const { host } = this;
    const { currentPage, pages, displayedPages, prevText, nextText } = this.state;
    const focused = host.contains(document.activeElement) ? document.activeElement : null;
    $(host).empty();
    const list = host.matches('ul') ? host : host.appendChild(element('ul'));
    if (prevText) list.append(this.createItem(currentPage - 1, prevText, 'prev'));
    for (const page of pageBarWindow(currentPage + 1, pages, displayedPages)) {
      list.append(this.createItem(page - 1, String(page)));
    }
    if (nextText) list.append(this.createItem(currentPage + 1, nextText, 'next'));
    if (focused) this.keepFocus(focused);
  }

  private createItem(wanted: number, text: string, step?: PageLink): HTMLLIElement {
    const { currentPage, pages, disabled } = this.state;
    const page = Math.max(Math.min(wanted, pages - 1), 0);
    const label = step ? nameOf(step) : `${frameworkText('LBL_PAGE', 'Page')} ${text}`;
    if (disabled || page === currentPage) {
      const shown = element('span', { class: `current ${step ?? ''}`.trim() }, text);
      if (step) shown.ariaLabel = label;
      else if (!disabled) Object.assign(shown, { ariaCurrent: 'page', tabIndex: -1 });
      return element('li', { class: disabled ? 'disabled' : 'active' }, shown);
    }
    const attributes = { href: '#', class: `page-link ${step ?? ''}`.trim(), 'aria-label': label };
    const link = element('a', attributes, text);
    listen(
      pageOwner,
      link,
      'click',
      everyTap((event) => this.select(page, event)),
    );
    return element('li', {}, link);
  }

  /** A user who turns pages with the keyboard can go on from the same control. */
  private keepFocus(before: Element): void {
    const step = (['prev', 'next'] as const).find((name) => before.classList.contains(name));
    const again = step && this.host.querySelector<HTMLElement>(`a.${step}`);
    (again ?? this.host.querySelector<HTMLElement>('[aria-current]'))?.focus();
  }

  private select(page: number, event?: JQuery.TriggeredEvent): unknown {
    const { state } = this;
    state.currentPage = page;
    if (state.selectOnClick) this.redraw();
    const { onPageClick, handlePaginationClick, scope = this.host, items } = state;
    const details = [page + 1, event, pagesOf(state), items] as const;
    return onPageClick ? onPageClick(...details) : handlePaginationClick?.call(scope, ...details);
  }
}
