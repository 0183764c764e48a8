import { bundleMarkup } from '#core/texts/bundleText';
import { markupOf } from '#core/values/texts';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';

export type WatchRecord = Record<string, unknown>;

/** The first of these flags that is "Y" decides the standing of a seller. */
const standings = [
  ['watchlist_status', 'Watchlisted'],
  ['defaulter_status', 'Notified'],
  ['blacklist_status', 'Suspended'],
  ['disabled_status', 'Disabled'],
] as const;

/** Returns undefined when the flags say nothing about the seller. */
export function standingOf(record: WatchRecord): string | undefined {
  const [, standing] = standings.find(([flag]) => record[flag] === 'Y') ?? [];
  const [[watched], ...others] = standings;
  const isFree = record[watched] === 'N' && others.every(([flag]) => !record[flag]);
  return standing ?? (isFree ? 'No Action' : undefined);
}

function labelOf(columnId: string, { FLD_COLUMN_LIST, FLD_BUNDLE_KEY }: ViewMetadata): string {
  const column = (FLD_COLUMN_LIST || []).find(
    (one) => one.FLD_COLUMN_ID === columnId && one.FLD_COLUMN_DISPLAY_NAME_KEY,
  );
  return column ? bundleMarkup(FLD_BUNDLE_KEY, `LBL_${column.FLD_COLUMN_DISPLAY_NAME_KEY}`) : '';
}

/** The titles of groups are markup. Sellers' names are shown as they are, and buyers' names in bold. */
export const groupTitles = {
  seller: markupOf,
  buyer: (name: unknown) => `<b>${markupOf(name) || '-'}</b>`,
};

/** Puts the name of its column before each value that groups the records. */
export function nameGroups(
  records: WatchRecord[],
  view: ViewMetadata,
  title: (name: unknown) => string,
): void {
  for (const columnId of view.FLD_GROUPING_COLUMNS || []) {
    const label = labelOf(columnId, view);
    for (const record of records) {
      const name = title(record[columnId]);
      record[columnId] = label ? `${label}: ${name}` : name;
    }
  }
}
