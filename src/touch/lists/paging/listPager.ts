import { takeStep } from '#core/leaving/leaving';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import { endTyping } from '#kit/document/forms/endTyping';
import { isUsersPress } from '#kit/document/gestures/pressByKey';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { listen } from '#kit/document/listen';
import { showFromTop } from '#kit/document/page/showFromTop';
import { isRightToLeft } from '#kit/layouts/direction';
import { pageCount, pageWindow } from '#kit/lists/paging';
import type { ListTable } from '../view/listTable';
import './listPager.css';

const usualWindow = 5;

function createButton(
  className: string,
  text: string,
  run: (press: Event) => void,
): HTMLButtonElement {
  const button = element('button', { type: 'button', class: className }, text);
  button.addEventListener('click', everyTap(run));
  return button;
}

function disable(button: HTMLButtonElement): void {
  button.disabled = true;
  button.classList.add('ui-disabled');
}

function markCurrent(button: HTMLButtonElement): void {
  button.classList.add('current');
  button.ariaCurrent = 'page';
}

/** Lets the user load the other records, in the way that business code has chosen. */
export class ListPager {
  private hearsSwipes = false;

  constructor(private readonly list: ListTable) {}

  private get pages(): number {
    const { count, perPage } = this.list;
    return pageCount(count, { initialRecords: perPage, perPage });
  }

  private get type(): string | undefined {
    return this.list.multiView?.paginationType;
  }

  /** Adds the control below the rows if there are other records. */
  show(): void {
    if (this.type === 'bySwipe') this.paginateBySwipe();
    else if (this.type === 'byNumber') this.doNumberedPaginate();
    else this.doMorePaginate();
  }

  doMorePaginate(): void {
    const { list } = this;
    if (!list.store || list.store.holdsAll() || list.count <= list.store.getCount()) return;
    const label = frameworkText(`${list.id}_M_PAGIN_LABEL`) || frameworkText('LBL_PAGIN_LABEL');
    const button = createButton('paginate', label, () => list.loads.loadMore());
    button.id = `${list.parentId}_MORE_BTN`;
    list.table.showFooter(button, 'vq-force-show');
  }

  doNumberedPaginate(): void {
    const { list, pages } = this;
    if (pages < 2) return;
    const current = list.pageCount;
    const previous = this.createStep('prev', frameworkText('LBL_PAGIN_PREV'), current - 1);
    const next = this.createStep('next', frameworkText('LBL_PAGIN_NEXT'), current + 1);
    const size = Number(frameworkText('LBL_NO_OF_PAGGING')) || usualWindow;
    const numbers = pageWindow(current + 1, pages, size).map((number) => {
      const button = createButton('paginate paginateBut', String(number), (press) =>
        this.turnTo(number - 1, isUsersPress(press)),
      );
      if (number === current + 1) markCurrent(button);
      return button;
    });
    list.table.showFooter(element('nav', {}, previous, ...numbers, next), 'numberpaggingTd');
  }

  private createStep(name: 'prev' | 'next', label: string, page: number): HTMLButtonElement {
    const { list, pages } = this;
    const className = `paginate ${name}Button`;
    const button = createButton(className, label, (press) =>
      this.turnTo(page, isUsersPress(press)),
    );
    button.id = `${list.parentId}_${name.toUpperCase()}_BTN`;
    if (page < 0 || page >= pages) disable(button);
    return button;
  }

  paginateBySwipe(): void {
    const { list, pages } = this;
    if (pages < 2) return;
    const dots = element('nav', { class: 'dots' });
    for (let page = 0; page < pages; page++) {
      const dot = createButton('swipe-bullets vq-icon-button', '', (press) =>
        this.turnTo(page, isUsersPress(press)),
      );
      dot.ariaLabel = String(page + 1);
      if (page === list.pageCount) markCurrent(dot);
      dots.append(dot);
    }
    list.table.showFooter(dots);
    if (this.hearsSwipes) return;
    this.hearsSwipes = true;
    listen(list, list.listTable, 'swipeleft swiperight', ({ type }) => this.swipeHandler(type));
  }

  swipeHandler(type: string): void {
    const isForwards = (type === 'swipeleft') !== isRightToLeft();
    const page = this.list.pageCount + (isForwards ? 1 : -1);
    if (page >= 0 && page < this.pages) this.turnTo(page, true);
  }

  /** A user who has entered something into the rows is asked before. */
  private turnTo(page: number, isOwnStep: boolean): void {
    const { list } = this;
    const turn = () => {
      // A swipe leaves the focus in a field, and what the user typed there until the answer comes would be lost.
      endTyping(list.listTable);
      list.loadPage(page);
      showFromTop(list.listTable.closest('.app-Container') ?? list.listTable);
    };
    takeStep(turn, list.listTable, isOwnStep);
  }
}
