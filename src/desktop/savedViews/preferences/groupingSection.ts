/*
 * Builds two pairs of lists, one for the columns that group the records and one for the groups of
 * accounts, and decides what their buttons may do. A handler that runs before a button's action
 * returns true to let it go on and false to stop it, in some cases after it has done the move
 * itself. The rules of order come from the functions for moves, which get the keys of the chosen
 * list and a lookup of placements. Adding or removing certain columns also shows or hides other
 * fields.
 */
import { frameworkText } from '#core/texts/frameworkText';
import type { Flag } from '#core/values/flags';
import { htmlDecode } from '#core/values/texts';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { ItemSelector, type ItemSelectorSettings } from '../../controls/itemSelector/itemSelector';
import type { MultiSelect } from '../../controls/multiSelect/multiSelect';
import type { AccountGroup } from './accountGroups';
import { describeList, listOf } from './describeList';
import { indexForNew, type MoveAnswer, moveDown, moveUp } from './groupingMoves';
import { MultiViewConstants } from './multiViewConstants';
import {
  accountColumn,
  accountGroupColumn,
  groupingColumns,
  isGroupedBy,
  type ViewColumn,
} from './viewColumns';

/** Makes two lists whose titles say what they contain. */
function createSelector(settings: ItemSelectorSettings): ItemSelector {
  const selector = new ItemSelector({ name: settings.id, ...settings });
  describeList(selector.fromMultiselect, frameworkText('LBL_AVAILABLE', 'Available'));
  describeList(selector.toMultiselect, frameworkText('LBL_CHOSEN', 'Chosen'));
  return selector;
}

const keysIn = ({ store }: MultiSelect): string[] =>
  store.rows.map((row) => String(row.get('key')));

/** Returns the key of the first selected entry. */
function selectedIn({ store, view }: MultiSelect): string | undefined {
  // With nothing selected the index becomes -1, and the check before the key is read passes on a
  // missing row as it is.
  const [index = -1] = view.getSelectedIndexes();
  const row = store.getAt(index);
  return row && String(row.get('key'));
}

/** Lets the user choose the columns that group the records, and the groups of accounts that the view covers. */
export class GroupingSection {
  readonly grouping: ItemSelector;
  readonly accounts: ItemSelector;

  constructor(
    private readonly view: ViewMetadata,
    private readonly columns: ViewColumn[],
    private readonly groups: AccountGroup[],
    private readonly showEndOfDay: (isShown: boolean) => void,
  ) {
    this.grouping = this.groupByItemSelect();
    this.accounts = this.accGrpItemSelect();
  }

  groupByItemSelect(): ItemSelector {
    const [offered, chosen] = groupingColumns(this.columns);
    return createSelector({
      id: MultiViewConstants.GROUP_BY,
      fieldLabel: frameworkText('LBL_GROUP_BY', 'Group by'),
      hidden: this.view.FLD_GROUPED_IND === 'N',
      drawTopIcon: false,
      drawBotIcon: false,
      multiselects: [listOf(offered, true), listOf(chosen, true)],
      beforeUp: () => this.beforeMoveUp(),
      beforeDown: () => this.beforeMoveDown(),
      beforetoFrom: () => this.beforeMoveLeft(),
      beforefromTo: () => this.beforeMoveRight(),
    });
  }

  accGrpItemSelect(): ItemSelector {
    // The flag of a group decides its list: those with "N" are offered, and those with "Y" are
    // already chosen.
    const entriesWith = (flag: Flag) =>
      this.groups
        .filter(({ ACC_GRP_SEL_IND }) => ACC_GRP_SEL_IND === flag)
        .map(({ ACC_GR_ID: key, ACC_GR_NAME }) => ({ key, label: htmlDecode(ACC_GR_NAME) }));
    return createSelector({
      id: MultiViewConstants.ACCOUNT_GRP,
      fieldLabel: frameworkText('LBL_ACCOUNT_GRP', 'Account groups'),
      hidden: !isGroupedBy(this.columns, accountGroupColumn),
      drawTopIcon: false,
      drawUpIcon: false,
      drawDownIcon: false,
      drawBotIcon: false,
      multiselects: [listOf(entriesWith('N')), listOf(entriesWith('Y'))],
      // Only leaving the chosen list is checked. These groups have no order to keep, so the
      // buttons for it are switched off above.
      beforetoFrom: () => this.AGbeforeMoveLeft(),
    });
  }

  beforeMoveUp(): boolean {
    return this.judge(moveUp);
  }

  beforeMoveDown(): boolean {
    return this.judge(moveDown);
  }

  beforeMoveLeft(): boolean {
    const key = selectedIn(this.grouping.toMultiselect);
    if (key === undefined) return true;
    // This check comes before the dependent fields are touched, so a refused removal leaves them
    // as they are.
    if (this.columnOf(key)?.staysGrouped) return false;
    this.followGrouping(key, false);
    return true;
  }

  /** Adds the column at the index that its rule demands. Returns false, since the selector must not add it again. */
  beforeMoveRight(): boolean {
    const { grouping } = this;
    const key = selectedIn(grouping.fromMultiselect);
    if (key === undefined) return true;
    this.followGrouping(key, true);
    // The keys are read before the column joins them, so their count is also the index of the new
    // bottom entry.
    const others = keysIn(grouping.toMultiselect);
    const index = indexForNew(others, key, this.getRelativePosition);
    grouping.fromTo();
    // The column has joined at the bottom and climbs one step at a time to its index. With three
    // others and index 1, it goes up twice, from 3 to 1.
    for (let step = others.length; step > index; step -= 1) grouping.up();
    return false;
  }

  /** Refuses to remove the last group of accounts. */
  AGbeforeMoveLeft(): boolean {
    const { store, view } = this.accounts.toMultiselect;
    // If the selection is as long as the list, nothing would remain. Of two groups one may go, but
    // not both at once. An empty list compares 0 with 0 and is refused too.
    return view.getSelectedIndexes().length !== store.getCount();
  }

  /**
   * An arrow function in a field keeps its "this" when it is handed over as a plain function. A
   * column that isn't known, or has no placement, gives an empty text.
   */
  private readonly getRelativePosition = (key: string): string =>
    this.columnOf(key)?.placement ?? '';

  private columnOf(key: string): ViewColumn | undefined {
    return this.columns.find((column) => column.key === key);
  }

  /**
   * Both directions share this. For a column that belongs at an end, the answer is also the name
   * of the selector's method that takes it there. The single step is then refused, since the
   * column has already moved. Without a selection there is nothing to judge, and the selector goes
   * on by itself.
   */
  private judge(move: typeof moveUp): boolean {
    const { grouping } = this;
    const key = selectedIn(grouping.toMultiselect);
    if (key === undefined) return true;
    const answer: MoveAnswer = move(keysIn(grouping.toMultiselect), key, this.getRelativePosition);
    if (answer === 'toTop' || answer === 'toBottom') grouping[answer]();
    return answer === 'allowed';
  }

  /** Shows the settings that are only useful while the records are grouped by this column. */
  private followGrouping(key: string, isGrouped: boolean): void {
    if (key === accountGroupColumn) this.accounts.setVisible(isGrouped);
    if (key === accountColumn) this.showEndOfDay(isGrouped);
  }
}
