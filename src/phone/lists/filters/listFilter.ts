import type { Owner } from '#core/components/lifetime';
import { takeStep } from '#core/leaving/leaving';
import { isArray } from '#core/values/kinds';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { listen } from '#kit/document/listen';
import { replaceRows } from '#kit/leaving/replaceRows';
import { ChosenFilters, type FilterTag } from '#kit/lists/filters/chosenFilters';
import {
  type FilterChoice,
  type FilterColumn,
  type FormValue,
  headingOf,
} from '#kit/lists/filters/filterObject';
import { filterRefusal } from '#kit/lists/filters/filterRefusal';
import type { ListFilters } from '#kit/lists/filters/filterState';
import { type SavedFilter, savedForm } from '#kit/lists/filters/savedFilters';
import { drawTemplate } from '#kit/views/drawTemplate';
import { whenLoaded } from '#kit/windows/failedModule';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { askUser } from '../shared/askUser';
import type { FilterForm } from './form/filterForm';
import type { formTemplates } from './form/formTemplates';
import './listFilter.css';

/** What the filters need of their list. */
export interface FilteredList {
  md: WidgetMetadata;
  /** Contains the tools, the form and the tags. The element itself is never replaced. */
  filterContainer: HTMLElement;
  filterForms: keyof typeof formTemplates;
  /** Returns the header entries, including those of the grouping columns. */
  filterColumns(): FilterColumn[];
  /**
   * Loads the first page with the current filters, and clears the selection. If the columns can be
   * moved, the list first stores their order.
   */
  loadFirstPage(): void;
}

const loadForms = () => import('./form/forms');

type Forms = Awaited<ReturnType<typeof loadForms>>;

const quickFilters = ['previous-month', 'bool_true', 'bool_false'];

const choiceIn = ({ dataset }: HTMLElement): FilterChoice => ({
  xType: dataset.xtype || 'string',
  searchType: dataset.submenu ?? 'contains',
  column: dataset.colid ?? '',
});

/** The user cannot remove the groups of the server. */
const keepGroups = () => askUser({ message: 'MANDATORY_GROUPS_MSG', title: 'LBL_MESSAGE' });

/**
 * Manages the column filters of a list: the menu, the form and the tags. A list creates this before
 * its first request, which includes the filters that were saved with the view. The partials in
 * `bar` draw the rest.
 */
export class ListFilter {
  private readonly container: HTMLElement;
  private readonly chosen: ChosenFilters;
  private form?: FilterForm;
  /** The filter whose form is open. */
  private opened?: FilterChoice;

  private readonly taps: Record<string, (element: HTMLElement, press?: Event) => void> = {
    '[data-icn-action="filter"] [data-menu]': (entry, press) => this.choose(choiceIn(entry), press),
    '[data-icn-action="filter"] [data-submenu]': (entry, press) =>
      this.choose(choiceIn(entry), press),
    '[data-item-id="list_clearFilterTool"]': (_, press) =>
      replaceRows(press, this.container, () => this.clearFilter()),
    '.vq-filterbadge .vq-badge__txt': (tag) => this.reopen(tag.dataset.column ?? ''),
    '.vq-filterbadge .vq-badge__action': ({ dataset }, press) =>
      replaceRows(press, this.container, () => this.removeFilter(dataset.filterId ?? '')),
    '.vq-groupbadge .vq-badge__action': keepGroups,
    '[data-filter-form] [data-action="submit"]': (_, press) => this.submit(press),
    '[data-filter-form] [data-action="cancel"]': () => this.closeForm(),
  };

  constructor(
    private readonly list: FilteredList,
    private readonly owner: Owner,
  ) {
    this.container = list.filterContainer;
    this.chosen = new ChosenFilters(list, list.md.getViewFilters() as SavedFilter[]);
    for (const [selector, tap] of Object.entries(this.taps)) {
      listen(owner, this.container, 'click', selector, (event) => {
        event.preventDefault();
        tap(event.currentTarget, event.originalEvent);
      });
    }
    listen(owner, this.container, 'keydown', '[data-filter-form] input', (event) => {
      if (event.key !== 'Enter') return;
      event.preventDefault();
      this.submit(event.originalEvent);
    });
  }

  get filterClass(): ListFilters {
    return this.chosen.state;
  }

  /** Returns the field `FILTERS` of the templates. */
  tags(): FilterTag[] {
    return this.chosen.tags(this.list.filterColumns());
  }

  /** Returns the filters in the form in which saved views store them. */
  get saveAsColFilters(): Record<string, unknown>[] {
    return this.filterClass.ownFilters().map(savedForm);
  }

  /**
   * Business code may set several filters at once, each with the values that the user would type
   * into the form.
   */
  setFilteredData(
    choices: FilterChoice | FilterChoice[],
    values: FormValue[] | FormValue[][],
  ): void {
    const all = isArray(choices) ? choices : [choices];
    const allValues = (isArray(choices) ? values : [values]) as FormValue[][];
    let accepted = 0;
    for (const [index, choice] of all.entries()) {
      const typed = allValues[index] ?? [];
      if (this.chosen.set(choice, typed)) accepted++;
      else if (choice.column === this.opened?.column)
        this.form?.refuse(filterRefusal(choice, typed));
    }
    if (accepted === all.length) this.closeForm();
    if (accepted > 0) this.list.loadFirstPage();
  }

  clearFilter(): void {
    this.filterClass.removeAllFilters();
    dropSecondTap();
    this.list.loadFirstPage();
  }

  private removeFilter(columnId: string): void {
    this.filterClass.removeFilterIfExists(columnId);
    dropSecondTap();
    this.list.loadFirstPage();
  }

  private choose(choice: FilterChoice, press?: Event): void {
    if (this.list.md.getViewType() === 'PROPERTY') {
      const column = { id: choice.column, heading: this.columnHeading(choice.column) };
      this.withForm((form, { openPropertyForm }) => openPropertyForm(form, this.container, column));
    } else if (quickFilters.includes(choice.searchType)) {
      replaceRows(press, this.container, () => this.setFilteredData(choice, []));
    } else this.renderFilterForm(choice);
  }

  /** Opens the form of an active filter again, with the values that the user had typed. */
  private reopen(columnId: string): void {
    const choice = this.tags().find(({ ID }) => ID === columnId)?.cfg;
    if (!choice || quickFilters.includes(choice.searchType)) return;
    this.renderFilterForm(choice, this.chosen.valuesFor(columnId));
  }

  renderFilterForm(choice: FilterChoice, values?: FormValue[]): void {
    this.withForm((form, { formTemplates }) => {
      const { file, data } = formTemplates[this.list.filterForms]({
        choice,
        heading: this.columnHeading(choice.column),
        state: this.filterClass,
        viewId: this.list.md.getViewId(),
      });
      if (!file) return;
      this.opened = choice;
      drawTemplate(file, data, (markup) => {
        // The user may have chosen another filter while the template was loading.
        if (this.opened === choice) form.show(markup, values);
      });
    });
  }

  /** Most users open no form, so the code for forms is not loaded with the first rows. */
  private withForm(open: (form: FilterForm, forms: Forms) => void): Promise<void> {
    return whenLoaded('The form of a filter', loadForms(), (forms) => {
      if (this.owner.hasEnded) return;
      this.form ??= new forms.FilterForm(this.container, this.owner);
      open(this.form, forms);
    });
  }

  private closeForm(): void {
    this.form?.close();
    this.opened = undefined;
    dropSecondTap();
  }

  /** Applies a filter that the user has only typed, as its button does. It goes on unless that filter is refused. */
  finish(goOn: () => void): void {
    const step = () => {
      this.applyOpened();
      if (!this.opened) goOn();
    };
    if (this.opened && this.form?.isFilled) takeStep(step, this.container, true);
    else goOn();
  }

  private submit(press?: Event): void {
    replaceRows(press, this.container, () => this.applyOpened());
  }

  private applyOpened(): void {
    const { opened, form } = this;
    if (!opened || !form) return;
    const filter = { ...opened, display_badge_label: form.chosenText() };
    this.setFilteredData(filter, form.values());
  }

  private columnHeading(columnId: string): string {
    const column = this.list.filterColumns().find(({ COL_ID }) => COL_ID === columnId);
    return headingOf(column ?? { COL_ID: columnId });
  }
}
