import type { Owner } from '#core/components/lifetime';
import { isArray } from '#core/values/kinds';
import { listen } from '#kit/document/listen';
import { ChosenFilters, type FilterTag } from '#kit/lists/filters/chosenFilters';
import {
  type FilterChoice,
  type FilterColumn,
  type FormValue,
  headingOf,
} from '#kit/lists/filters/filterObject';
import type { ListFilters } from '#kit/lists/filters/filterState';
import { refusalOf } from '#kit/lists/filters/refusal';
import { type SavedFilter, savedForm } from '#kit/lists/filters/savedFilters';
import { placeBeside } from '#kit/responsive/placing';
import { drawTemplate } from '#kit/views/drawTemplate';
import { tellFailedModule } from '#kit/windows/failedModule';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { askUser } from '../shared/askUser';
import type { FilterForm } from './form/filterForm';
import type { formTemplates } from './form/formTemplates';
import './listFilter.css';

/** The filters need this of their list. */
export interface FilteredList {
  md: WidgetMetadata;
  /** Holds the tools, the form and the tags. It stays while these are drawn anew. */
  filterPlace: HTMLElement;
  filterForms: keyof typeof formTemplates;
  /** Returns the header entries, with those of the grouping columns. */
  filterColumns(): FilterColumn[];
  /**
   * Asks for the first page with the filters now in force, and with nothing selected. A list whose
   * columns can be moved notes their order first.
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

/** The server's groups cannot be removed. */
const keepGroups = () => askUser({ message: 'MANDATORY_GROUPS_MSG', title: 'LBL_MESSAGE' });

/**
 * Runs the column filters of a list: the menu, the form and the tags. A list makes it before its first
 * request, with which the filters saved with the view go out. The partials in `bar` draw the rest.
 */
export class ListFilter {
  private readonly place: HTMLElement;
  private readonly chosen: ChosenFilters;
  private form?: FilterForm;
  /** The form on the screen is for this filter. */
  private opened?: FilterChoice;

  private readonly taps: Record<string, (element: HTMLElement) => void> = {
    '[data-icn-action="filter"] [data-menu]': (entry) => this.choose(choiceIn(entry)),
    '[data-icn-action="filter"] [data-submenu]': (entry) => this.choose(choiceIn(entry)),
    '[data-item-id="list_clearFilterTool"]': () => this.clearFilter(),
    '.vq-filterbadge .vq-badge__txt': (tag) => this.reopen(tag.dataset.column ?? ''),
    '.vq-filterbadge .vq-badge__action': (mark) => this.removeFilter(mark.dataset.filterId ?? ''),
    '.vq-groupbadge .vq-badge__action': keepGroups,
    '[data-filter-form] [data-action="submit"]': () => this.submit(),
    '[data-filter-form] [data-action="cancel"]': () => this.closeForm(),
  };

  constructor(
    private readonly list: FilteredList,
    private readonly owner: Owner,
  ) {
    this.place = list.filterPlace;
    this.chosen = new ChosenFilters(list, list.md.getViewFilters() as SavedFilter[]);
    for (const [selector, tap] of Object.entries(this.taps)) {
      listen(owner, this.place, 'click', selector, (event) => {
        event.preventDefault();
        tap(event.currentTarget);
      });
    }
    listen(owner, this.place, 'keydown', '[data-filter-form] input', (event) => {
      if (event.key !== 'Enter') return;
      event.preventDefault();
      this.submit();
    });
    listen(
      owner,
      this.place,
      'mouseenter',
      '[data-icn-action="filter"] .dropdown-submenu',
      (event) => {
        const entry: HTMLElement = event.currentTarget;
        const menu = entry.querySelector<HTMLElement>('.dropdown-menu');
        if (menu) placeBeside(entry, menu, 'right-start');
      },
    );
  }

  get filterClass(): ListFilters {
    return this.chosen.state;
  }

  /** Returns the templates' field `FILTERS`. */
  tags(): FilterTag[] {
    return this.chosen.tags(this.list.filterColumns());
  }

  /** Returns the filters as saved views keep them. */
  get saveAsColFilters(): Record<string, unknown>[] {
    return this.filterClass.columnFilters().map(savedForm);
  }

  /** Business code may set several filters at once, with what the form would hold for each. */
  setFilteredData(
    choices: FilterChoice | FilterChoice[],
    values: FormValue[] | FormValue[][],
  ): void {
    const all = isArray(choices) ? choices : [choices];
    const allValues = (isArray(choices) ? values : [values]) as FormValue[][];
    let accepted = 0;
    for (const [place, choice] of all.entries()) {
      const typed = allValues[place] ?? [];
      if (this.chosen.set(choice, typed)) accepted++;
      else if (choice.column === this.opened?.column) this.form?.refuse(refusalOf(choice, typed));
    }
    if (accepted === all.length) this.closeForm();
    if (accepted > 0) this.list.loadFirstPage();
  }

  clearFilter(): void {
    this.filterClass.removeAllFilters();
    this.list.loadFirstPage();
  }

  private removeFilter(columnId: string): void {
    this.filterClass.removeFilterIfExists(columnId);
    this.list.loadFirstPage();
  }

  private choose(choice: FilterChoice): void {
    if (this.list.md.getViewType() === 'PROPERTY') {
      const column = { id: choice.column, heading: this.columnHeading(choice.column) };
      this.withForm((form, { openPropertyForm }) => openPropertyForm(form, this.place, column));
    } else if (quickFilters.includes(choice.searchType)) this.setFilteredData(choice, []);
    else this.renderFilterForm(choice);
  }

  /** Shows the form of a filter in force again, with what was typed for it. */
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
        // The user may have chosen another filter while the template was on its way.
        if (this.opened === choice) form.show(markup, values);
      });
    });
  }

  /** Most users open no form, so the forms stay out of the way of the first rows. */
  private async withForm(open: (form: FilterForm, forms: Forms) => void): Promise<void> {
    const forms = await loadForms().catch(() => tellFailedModule('The form of a filter'));
    if (!forms || this.owner.hasEnded) return;
    this.form ??= new forms.FilterForm(this.place, this.owner);
    open(this.form, forms);
  }

  private closeForm(): void {
    this.form?.close();
    this.opened = undefined;
  }

  private submit(): void {
    if (!this.opened || !this.form) return;
    const display_badge_label = this.form.chosenText();
    this.setFilteredData({ ...this.opened, display_badge_label }, this.form.values());
  }

  private columnHeading(columnId: string): string {
    const column = this.list.filterColumns().find(({ COL_ID }) => COL_ID === columnId);
    return headingOf(column ?? { COL_ID: columnId });
  }
}
