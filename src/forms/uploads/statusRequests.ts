import type { PanelRecord } from './fileRecords';

/** Tells business code what a panel holds. */
interface FileStatus {
  state: string;
  filename: string;
  totalcount: number | string;
  enryptedFileName?: string;
  attachmentRefNumber?: string;
}

/** Holds a list for each panel, under its item id. */
type StatusMap = Record<string, FileStatus[]>;

interface Panel {
  itemId?: string;
  /** A form's handler can keep the files. */
  removeAll(): unknown;
}

const noNames = { enryptedFileName: '', attachmentRefNumber: '' };

/** A panel without files has one status, which is empty. */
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

/** Returns a wrapper's requests that tell what upload panels hold. Two of them also empty the panels. */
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
    /** Without item ids no panel is meant. */
    clearUploadPanel: (components: unknown[], itemIds: string[] = []): StatusMap =>
      clear(named(components, itemIds)),
  };
}
