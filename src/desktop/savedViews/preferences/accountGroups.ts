import type { Flag } from '#core/values/flags';
import { isForAccountGroups, type SavedFilter } from '#kit/lists/filters/savedFilters';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { WidgetMetadata } from '#workspace/widgets/widgetMetadata';

/** A group of accounts. A view can show the accounts of some groups only, and "-1" stands for all. */
export interface AccountGroup {
  ACC_GR_ID: string;
  ACC_GR_NAME: string;
  /** "Y" if the edited view shows the group. */
  ACC_GRP_SEL_IND?: Flag;
}

export function getFilteredAccGrpIds(view: ViewMetadata): string[] {
  const filters = new WidgetMetadata({ VIEW_MD: view }).getViewFilters() as SavedFilter[];
  const filter = filters.find(isForAccountGroups);
  return (filter?.FLD_FILTER_VALUES || []).map(String);
}

/** Returns copies of the groups in which the chosen ones are marked, since each view has its own. */
export function createUsableAccGrpList(groups: AccountGroup[], chosen: string[]): AccountGroup[] {
  const ids = chosen.length > 0 ? chosen : ['-1'];
  return groups.map((group) => ({
    ...group,
    ACC_GRP_SEL_IND: ids.includes(String(group.ACC_GR_ID)) ? 'Y' : 'N',
  }));
}
