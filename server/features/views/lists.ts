import { viewOf } from '../../builders/widgets';
import type { Context } from '../../core/marketplace';
import type { Binding } from '../../core/startUp/bindings';
import { listAnswer } from '../../core/transport/envelopes';
import type { Fields } from '../../core/transport/request';
import { type ChartColumn, customize, readCustomization } from './customize';
import { groupingColumns, groupsOf, recordsInGroup } from './groups';
import { savedViewIn } from './savedViews/savedViews';
import { selectRecords } from './selectRecords';
import { withPlainDays, withUserDates } from './userDates';

/** A saved view may be limited to some groups of accounts. The group "-1" means all accounts. */
const isCovered =
  (accountGroups: string[] = []) =>
  (record: { ACC_GR_ID?: string }): boolean =>
    accountGroups.length === 0 ||
    accountGroups.includes('-1') ||
    accountGroups.includes(record.ACC_GR_ID ?? '');

/** Returns all records of the widget that a request names, with the functions that select and answer them. */
function openRecords(fields: Fields, context: Context) {
  const widget = context.widgets.get(fields.WIDGET_ID ?? '') ?? { id: '' };
  const { records = [], additionalData, isEntitled } = widget;
  const select = (from: object[], asked = fields) =>
    selectRecords(from, withPlainDays(asked, context), context.now(), widget.ownFilters);
  const answerWith = (beside?: object) => (shown: object[], total: number) =>
    listAnswer(withUserDates(shown, widget, context.settings), total, beside);
  if (isEntitled === false) {
    return { widget, all: [], select, answer: answerWith({ ENTL_ERROR: 'Y' }) };
  }
  const saved = savedViewIn(fields, context);
  const found = typeof records === 'function' ? records(fields, context) : records;
  const covered = found.filter(isCovered(saved?.arrangement.accountGroups));
  const beside =
    typeof additionalData === 'function' ? additionalData(fields, context) : additionalData;
  const all = customize(covered, [], saved?.customization ?? {});
  return { widget, all, select, answer: answerWith(beside) };
}

/** Returns the records that a request selects. A phone also requests their groups here. */
export function listData(fields: Fields, context: Context) {
  const { widget, all, select, answer } = openRecords(fields, context);
  if (fields.DATA_REQ_TYPE === 'CHILDDATA') {
    const members = select(recordsInGroup(fields, all));
    return answer(members.records, members.total);
  }
  if (fields.DATA_REQ_TYPE === 'GRPDATA') {
    const { records, total } = select(all, { ...fields, start: '', limit: '' });
    return answer(groupsOf(records, fields, widget), total);
  }
  const { records, total } = select(all);
  if (fields.CHART_ACTION_CODE === 'CUSTOMIZE') {
    const columns = (viewOf(widget)?.FLD_COLUMN_LIST ?? []) as ChartColumn[];
    const shown = customize(records, columns, readCustomization(fields.ADDL_FILTERS));
    return answer(shown, shown.length);
  }
  return answer(records, total);
}

/** A desktop requests groups without naming them. It gets their number, and one page of them. */
function groupPage(fields: Fields, context: Context) {
  const { widget, all, select, answer } = openRecords(fields, context);
  const { start = '', limit = '', sort = '' } = fields;
  const order = sort === 'GRP_HEADER' ? '' : sort;
  const { records } = select(all, { ...fields, sort: order, start: '', limit: '' });
  const page = select(groupsOf(records, fields, widget), { start, limit });
  return answer(page.records, page.total);
}

/** The size of a paging list's first page, if a desktop's request has none. */
const pageSize = '45';

/** These bindings show the members of all groups in one table, group by group. */
const bindingsWithoutGroups: Binding[] = ['touch', 'web'];

/** Answers a list on the screen. Printed and exported lists contain all records. */
export function shownData(fields: Fields, context: Context) {
  const widget = context.widgets.get(fields.WIDGET_ID ?? '');
  const viewType = widget && viewOf(widget)?.FLD_VIEW_TYPE;
  if (widget && viewType === 'ADVGROUP' && !fields.DATA_REQ_TYPE) {
    if (!bindingsWithoutGroups.includes(context.user.binding)) return groupPage(fields, context);
    const [column = ''] = groupingColumns(fields, widget);
    return listData({ ...fields, sort: fields.sort || column }, context);
  }
  const isFirstPage = viewType === 'PAGING' && !fields.limit;
  return listData(isFirstPage ? { ...fields, limit: pageSize } : fields, context);
}
