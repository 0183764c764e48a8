import { systemPreferences } from '#metadata/preferences/preferences';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { SortOrder } from './sorting';

/**
 * How many records a list shows at a time. Its first page may be shorter, so that it loads faster.
 */
export interface PageSizes {
  initialRecords: number;
  perPage: number;
}

const standardSize = 45;

export const positive = (value: unknown): number =>
  Math.max(Number.parseInt(String(value), 10) || 0, 0);

export function pageSizes(
  { FLD_RECORDS_PER_PAGE, INITIAL_RECORDS_COUNT }: ViewMetadata,
  preferredSize: unknown = systemPreferences.getPageSizeForPagination(),
): PageSizes {
  const perPage = positive(FLD_RECORDS_PER_PAGE) || positive(preferredSize) || standardSize;
  return { perPage, initialRecords: positive(INITIAL_RECORDS_COUNT) || perPage };
}

/** Returns the range of records that a page requests. */
export const pageRange = (page: number, { initialRecords, perPage }: PageSizes) =>
  page <= 1
    ? { start: 0, limit: initialRecords }
    : { start: initialRecords + perPage * (page - 2), limit: perPage };

/**
 * Returns whether a view without pages has to ask for all records, since its user would never see those that the first
 * answer lacks.
 */
export function lacksRecords(count: number, total: number, limit: unknown): boolean {
  const hasAskedForAll = Number(limit) >= total;
  return count > 0 && count < total && !hasAskedForAll;
}

/** The page and the order of the records. Screens read them to restore what the user saw. */
export interface ActionParams extends SortOrder {
  currentPage: number;
  previousPage: number;
  nextPage: number;
  start: number;
  limit: number;
}

/** Changes one member for business code, which may give a number as a text. */
export function withParam(params: ActionParams, key: string, value: unknown): ActionParams {
  const isNumber = typeof params[key as keyof ActionParams] === 'number';
  return { ...params, [key]: isNumber ? positive(value) : value };
}

/** Returns whether a page is past the end of the list, which may have become shorter since the last answer. */
export const isPastEnd = ({ start }: ActionParams, total: number): boolean =>
  total > 0 && start >= total;

/**
 * Returns the numbers of the current page and of its neighbours, in the form that requests need.
 */
export const pageNumbers = (page: number) => ({
  currentPage: page,
  previousPage: page - 1,
  nextPage: page + 1,
});

export const pageCount = (total: number, { initialRecords, perPage }: PageSizes): number =>
  Math.max(Math.ceil((total - initialRecords) / perPage), 0) + 1;

/** Returns the numbers of the records on a page, as the footer of a list shows them. */
export function shownRecords(page: number, total: number, sizes: PageSizes) {
  const { start, limit } = pageRange(page, sizes);
  return { from: start < total ? start + 1 : 0, to: Math.min(total, start + limit), total };
}

/**
 * Returns the page numbers that a pager offers. A fixed number of them are before the current page.
 */
export function pageWindow(
  current: number,
  pages: number,
  visible: number,
  before = Math.floor((visible - 1) / 2),
): number[] {
  const first = Math.min(current - before, pages - visible + 1);
  const length = Math.min(visible, pages);
  return Array.from({ length }, (_, index) => Math.max(first, 1) + index);
}

/** On a web page, an even number of entries has half of them before the current page. */
export const pageBarWindow = (current: number, pages: number, visible: number): number[] =>
  pageWindow(current, pages, visible, Math.floor(visible / 2));

type PagerMode = 'enableDisable' | 'showHide';

const unusable: Record<string, string> = { enableDisable: 'disabled', showHide: 'hide' };

/** Returns the class of an entry of the pager: "previous", "next" or a page number. */
export function pagerClass(mode: PagerMode, current: number, pages: number, entry: unknown) {
  const isUnusable =
    (entry === 'previous' && current <= 1) || (entry === 'next' && current >= pages);
  if (isUnusable) return unusable[mode] ?? '';
  return mode in unusable && Number(entry) === current ? 'active' : '';
}
