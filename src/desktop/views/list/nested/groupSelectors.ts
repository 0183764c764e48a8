import { plainText } from '#core/dialogs/plainText';
import { VRB } from '#core/texts/resourceBundle';
import type { Container } from '../../../toolkit/base/container';
import { DropDown } from '../../../toolkit/fields/dropDown';
import type { Panel } from '../../../toolkit/panel/panel';
import type { AdvancedGroupingGrid } from './advancedGroupingGrid';

const isMaximized = ({ cls = '' }: Container): boolean => cls.split(' ').includes('maxwindow');

/** Lets the user choose, in the title bar around a list, by which columns its records are grouped. */
export class GroupSelectors {
  /** Has a selector for each level, the outermost first. */
  selectors: DropDown[] = [];
  /** Holds the columns in force. */
  private applied: string[] = [];

  constructor(private readonly grid: AdvancedGroupingGrid) {
    grid.own(() => this.destroy());
  }

  /** Puts the selectors before the tools of the frame, or of the window that shows the widget alone. */
  place(): void {
    const { grid } = this;
    const frame = grid.findOwner('portlet') ?? grid.findOwner(isMaximized);
    const bar = (frame as Panel | undefined)?.headerElement;
    if (!bar || grid.isGroupModifiable !== 'Y') return;
    this.destroy();
    this.selectors = grid.getGrpSelectorComp();
    this.applied = this.chosen;
    for (const selector of this.selectors) selector.render(bar, bar.lastElementChild);
  }

  create(): DropDown[] {
    const { groupingColumns = [], groupableColumns = [], bundle } = this.grid;
    const columns = groupableColumns.map(({ COLUMN_ID: id, FLD_COLUMN_DISPLAY_NAME_KEY: key }) => [
      id,
      plainText(VRB.getBundleValue(bundle, `LBL_${key || id}`)) || id,
    ]);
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
        emptyText: `Group ${level}`,
      });
      // A column can also be typed.
      for (const event of ['select', 'change']) {
        selector.on(event, () => this.grid.changeGrouping(selector));
      }
      return selector;
    });
  }

  /** Takes what the user has chosen, unless the columns can't stand in this order. */
  change(selector: DropDown): void {
    const { grid, selectors, applied, chosen } = this;
    const level = selectors.indexOf(selector);
    if (chosen[level] === applied[level]) return;
    // A message takes the focus, and the selector then tells of its value again.
    selector.setValue(applied[level]);
    if (!grid.validateSelection(chosen)) return;
    selector.setValue(chosen[level]);
    this.applied = chosen;
    grid.groupBy(chosen);
  }

  destroy(): void {
    for (const selector of this.selectors) selector.destroy();
    this.selectors = [];
  }

  private get chosen(): string[] {
    return this.selectors.map((selector) => String(selector.getValue()));
  }
}
