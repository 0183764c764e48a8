import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { replaceRows } from '#kit/leaving/replaceRows';
import { registerType } from '../base/component';
import { Button } from '../buttons/button';
import type { LoadOptions, Store } from '../data/store';
import { NumberField } from '../fields/numberField';
import type { Grid } from '../grid/gridTypes';
import { Label } from './label';
import { Toolbar, type ToolbarSettings } from './toolbar';
import './pagingToolbar.css';

export interface PagingToolbarSettings extends ToolbarSettings {
  /** The number of rows on a full page. */
  pageSize: number;
  /** By default the store of the grid around the bar. */
  store?: Store;
}

/**
 * Turns the pages of a store that holds one page at a time. Items from the settings follow the buttons for that.
 *
 * After each load it raises "change" (bar, page), which counts from 1.
 */
export class PagingToolbar extends Toolbar {
  declare pageSize: number;
  declare store: Store;
  declare activePage: number;
  declare private pageField: NumberField;
  declare private countLabel: Label;
  declare private previousButton: Button;
  declare private nextButton: Button;

  constructor(settings: PagingToolbarSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), activePage: 1 };
  }

  override initComponent(): void {
    this.store ??= (this.owner as unknown as Grid).getStore();
    const name = frameworkText('LBL_PAGE', 'Page');
    this.previousButton = this.createArrow(-1);
    this.nextButton = this.createArrow(1);
    this.pageField = new NumberField({
      fieldLabel: name,
      takesDecimals: false,
      validateOnBlur: false,
      selectOnFocus: true,
      width: 44,
    });
    this.countLabel = new Label();
    const { previousButton, pageField, countLabel, nextButton, items = [] } = this;
    this.items = [previousButton, name, pageField, countLabel, nextButton, ...items] as never;
    super.initComponent();
    this.listen(pageField, 'keydown', (_field, event: KeyboardEvent) => {
      if (event.key === 'Enter') this.turnToTypedPage(event);
    });
    // A typed number only counts when the user presses Enter, so the field shows the present page again.
    this.listen(pageField, 'blur', () => this.showPage());
    this.listen(this.store, 'load', (_store, _rows, options: LoadOptions) => this.follow(options));
    this.showPage();
  }

  get pageCount(): number {
    return Math.max(Math.ceil(this.store.totalLength / this.pageSize), 1);
  }

  /** Asks for a page. The given fields go along with this one request. */
  turnTo(page: number, fields?: RequestParams): void {
    const { pageSize } = this;
    const start = (page - 1) * pageSize;
    this.store.load({ params: { ...fields, start, limit: pageSize } });
  }

  /** A user who has entered something into the rows is asked before. */
  private turnByPress(press: Event, page: number): void {
    const grid = this.owner?.element ?? this.element;
    replaceRows(press, grid, () => this.turnTo(page));
  }

  private turnToTypedPage(press: Event): void {
    const typed = Number(this.pageField.getValue());
    const page = Math.min(Math.max(typed, 1), this.pageCount);
    if (typed && Number.isInteger(typed)) this.turnByPress(press, page);
    else this.showPage();
  }

  private follow({ params, add }: LoadOptions): void {
    // If rows are added to a page, the page stays the same.
    if (!add) this.activePage = Math.floor(Number(params?.start ?? 0) / this.pageSize) + 1;
    this.showPage();
    this.fireEvent('change', this, this.activePage);
    // The records of the last page may have been deleted since.
    if (this.activePage > this.pageCount) this.later(0, () => this.turnTo(this.pageCount));
  }

  private showPage(): void {
    const { activePage, pageCount } = this;
    this.pageField.setValue(activePage);
    this.countLabel.setText(format(frameworkText('LBL_OF_PAGES', 'of {0}'), pageCount));
    this.previousButton.setDisabled(activePage <= 1);
    this.nextButton.setDisabled(activePage >= pageCount);
  }

  private createArrow(step: 1 | -1): Button {
    return new Button({
      cls: 'vq-page-arrow',
      iconCls: step < 0 ? 'flaticon-previous' : 'flaticon-next',
      tip:
        step < 0
          ? frameworkText('LBL_PREVIOUS_PAGE', 'Previous page')
          : frameworkText('LBL_NEXT_PAGE', 'Next page'),
      handler: (_button: Button, event: MouseEvent) => this.turnByArrow(step, event),
    });
  }

  /** Turns the page by an arrow. On the first or last page the arrow is disabled, so the field gets the focus. */
  private turnByArrow(step: 1 | -1, press: MouseEvent): void {
    const page = this.activePage + step;
    const isOutermost = page === 1 || page === this.pageCount;
    if (isOutermost && press.detail === 0) this.pageField.focus();
    this.turnByPress(press, page);
  }
}

registerType('pagingtoolbar', PagingToolbar);
