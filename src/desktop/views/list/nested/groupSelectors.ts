import { takeStep } from '#core/leaving/leaving';
import { frameworkText } from '#core/texts/frameworkText';
import type { Container } from '../../../toolkit/base/container';
import { DropDown } from '../../../toolkit/fields/dropDown';
import type { Panel } from '../../../toolkit/panel/panel';
import type { AdvancedGroupingGrid } from './advancedGroupingGrid';

const isMaximized = ({ cls = '' }: Container): boolean => cls.split(' ').includes('maxwindow');

/**
 * Lets the user choose by which columns the records of a list are grouped. The selectors stand in the title bar
 * around the list.
 */
export class GroupSelectors {
  /** One selector for each level, the outermost first. */
  selectors: DropDown[] = [];

  constructor(private readonly grid: AdvancedGroupingGrid) {
    grid.own(() => this.destroy());
  }

  /** Adds the selectors before the tools of the frame, or of the window that shows the widget alone. */
  attach(): void {
    const { grid } = this;
    const frame = grid.findOwner('portlet') ?? grid.findOwner(isMaximized);
    const bar = (frame as Panel | undefined)?.headerElement;
    if (!bar || grid.isGroupModifiable !== 'Y') return;
    this.destroy();
    this.selectors = grid.getGrpSelectorComp();
    for (const selector of this.selectors) selector.render(bar, bar.lastElementChild);
  }

  create(): DropDown[] {
    const { grid } = this;
    const { groupingColumns = [], groupableColumns = [] } = grid;
    const columns = groupableColumns.map(({ COLUMN_ID: id }) => [id, grid.titleOf(id)]);
    return groupingColumns.map((value, level) => {
      const selector = new DropDown({
        cls: 'vq-group-selector',
        name: `grouping${level}`,
        width: 100,
        store: columns,
        value,
        listsAll: true,
        listedOnly: true,
        selectOnFocus: true,
        emptyText: `${frameworkText('LBL_GROUP', 'Group')} ${level}`,
      });
      // The user can also type the name of a column.
      for (const event of ['select', 'change']) {
        selector.on(event, () => grid.changeGrouping(selector));
      }
      return selector;
    });
  }

  /** Applies the user's choice, unless the columns can't stand in this order. */
  change(selector: DropDown): void {
    const { grid, selectors, chosen } = this;
    const { grouping: applied } = grid;
    const level = selectors.indexOf(selector);
    if (chosen[level] === applied[level]) return;
    // Set back first: a message takes the focus, and the selector then raises "change" again.
    selector.setValue(applied[level]);
    // Each level needs a column, so an emptied selector keeps its column.
    if (!chosen[level] || !grid.validateSelection(chosen)) return;
    const group = () => {
      selector.setValue(chosen[level]);
      grid.groupBy(chosen);
    };
    takeStep(group, grid.element, true);
  }

  showGrouping(): void {
    for (const [level, selector] of this.selectors.entries()) {
      selector.setValue(this.grid.grouping[level]);
    }
  }

  destroy(): void {
    for (const selector of this.selectors) selector.destroy();
    this.selectors = [];
  }

  private get chosen(): string[] {
    return this.selectors.map((selector) => String(selector.getValue()));
  }
}
