/*
 * Loads a drop-down's store with the typed text as a parameter and keeps track of which page is
 * shown. A query and a page turn both end in `turnTo`, which moves `start` and loads; the store's
 * "load" event then redraws the page bar, and the callback hands control back to the field's
 * `onLoad`.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { createIconButton } from '../base/iconButton';
import type { DropDown } from './dropDown';
import './fetchedRows.css';

/** Asks the server for the rows of a drop-down that contain a text, all at once or in pages. */
export class FetchedRows {
  private text = '';
  private start = 0;

  constructor(private readonly field: DropDown) {}

  query(text: string): void {
    this.text = text;
    this.turnTo(0);
  }

  /** The user turns the pages with these buttons, or with the keys of the same name. */
  createPageBar(): HTMLElement | undefined {
    const { field } = this;
    const { store, pageSize, input } = field;
    if (!pageSize) return undefined;
    const bar = document.createElement('div');
    const range = document.createElement('span');
    const back = createIconButton(
      'vq-page-button',
      'flaticon-previous',
      frameworkText('LBL_PREVIOUS_PAGE', 'Previous page'),
    );
    const on = createIconButton(
      'vq-page-button',
      'flaticon-next',
      frameworkText('LBL_NEXT_PAGE', 'Next page'),
    );
    const turn = (pages: number) => {
      const start = this.start + pages * pageSize;
      // With 45 rows in pages of 20, the starts are 0, 20 and 40; a turn from 40 would give 60 and
      // is ignored, as is one from 0 to -20.
      if (start >= 0 && start < store.totalLength) this.turnTo(start);
    };
    const show = () => {
      const end = this.start + store.getCount();
      const text = frameworkText('LBL_ROWS_OF', '{0} to {1} of {2}');
      range.textContent = format(text, this.start + 1, end, store.totalLength);
      back.disabled = this.start === 0;
      on.disabled = end >= store.totalLength;
    };
    bar.className = 'vq-page-bar';
    bar.append(back, range, on);
    field.listen(
      back,
      'click',
      everyTap(() => turn(-1)),
    );
    field.listen(
      on,
      'click',
      everyTap(() => turn(1)),
    );
    field.listen(input, 'keydown', (event) => {
      if (!field.isExpanded() || !/^Page(Up|Down)$/.test(event.key)) return;
      event.preventDefault();
      turn(event.key === 'PageDown' ? 1 : -1);
    });
    field.listen(store, 'load', show);
    // The bar is made when the list first opens, which follows a load, so waiting for the next one
    // would leave it blank.
    show();
    return bar;
  }

  private turnTo(start: number): void {
    const { field, text } = this;
    const { store, queryParam, pageSize } = field;
    const page = pageSize ? { start, limit: pageSize } : {};
    const earlier = this.start;
    // Set before the load because `show` reads it; a failed load puts the earlier start back, so
    // the bar still fits the rows listed.
    this.start = start;
    store.load({
      params: { [queryParam]: text, ...page },
      callback: (_rows, _options, isLoaded) => {
        if (!isLoaded) this.start = earlier;
        // The user may have left the field meanwhile.
        else if (field.hasFocus) field.onLoad();
      },
    });
  }
}
