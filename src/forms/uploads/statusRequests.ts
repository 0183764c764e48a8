import type { PanelRecord } from './fileRecords';

/** The state of a file, for business code. */
interface FileStatus {
  state: string;
  filename: string;
  totalcount: number | string;
  enryptedFileName?: string;
  attachmentRefNumber?: string;
}

/** A list for each panel, by its item id. */
type StatusMap = Record<string, FileStatus[]>;

interface Panel {
  itemId?: string;
  /** Removes all files, unless a handler of the form refuses that. */
  removeAll(): unknown;
}

const noNames = { enryptedFileName: '', attachmentRefNumber: '' };

/** For a panel without files, there is one empty status. */
function fileStatuses(records: readonly PanelRecord[], hasNames: boolean): FileStatus[] {
  if (records.length === 0) {
    return [{ state: '', filename: '', totalcount: '0', ...(hasNames && noNames) }];
  }
  return records.map(({ state, filename, enryptedFileName, attachmentRefNumber }) => ({
    state,
    filename,
    totalcount: records.length,
    ...(hasNames && {
      enryptedFileName: enryptedFileName ?? '',
      attachmentRefNumber: attachmentRefNumber ?? '',
    }),
  }));
}

/**
 * Returns the wrapper's operations that report the content of upload panels. Two of them also empty
 * the panels.
 */
export function statusRequests<Found extends Panel>(
  panelsAmong: (components: unknown[]) => Found[],
  recordsOf: (panel: Found) => readonly PanelRecord[],
) {
  const named = (components: unknown[], itemIds: string[]) =>
    panelsAmong(components).filter(({ itemId = '' }) => itemIds.includes(itemId));
  const statusMap = (panels: Found[], hasNames: boolean): StatusMap =>
    Object.fromEntries(
      panels.map((panel) => [panel.itemId, fileStatuses(recordsOf(panel), hasNames)]),
    );
  const clear = (panels: Found[]): StatusMap => {
    const held = statusMap(panels, true);
    for (const panel of panels) panel.removeAll();
    return held;
  };

  return {
    getUploadPanelFileStatus: (components: unknown[], itemIds?: string[]): StatusMap =>
      statusMap(itemIds ? named(components, itemIds) : panelsAmong(components), false),
    resetUploadPanel: (components: unknown[]): StatusMap => clear(panelsAmong(components)),
    /** Without item ids, no panel is affected. */
    clearUploadPanel: (components: unknown[], itemIds: string[] = []): StatusMap =>
      clear(named(components, itemIds)),
  };
}
