import type { FileEntry, UploadOutcome } from '../uploads/uploadAnswer';
import type { FormField } from './field';
import type { ItemConfig } from './itemConfig';

/** Shows the forms of its item as tabs or as the steps of a wizard. */
export interface TabPanel extends FormField {
  itemId: string;
  /** Holds the tabs' forms as they are now, with those that code has added. */
  childItems: ItemConfig[];
  /** Holds the form id of the open tab, whose fields are drawn. */
  activeTabId: string;
  disabledTabs: string[];
  validOnSwitchInd?: string;
}

/** Collects files and sends them. An `UploadQueue` keeps its state. */
export interface UploadPanel extends FormField {
  /** Returns the files that wait to be sent. */
  uploadReady(): ArrayLike<unknown>;
  /** Is true when the server holds a file of this item, also one from an earlier opening. */
  readonly fileUploadedFlag: boolean;
  /** Holds the server's entries for the files that this panel has stored. */
  readonly fileData: FileEntry[];
  /**
   * Sends the waiting files in as many requests as it likes, and tells the user what went wrong.
   * It reports each file exactly once, also one that it could not send.
   */
  uploadFiles(report: (outcome: UploadOutcome<unknown>) => void): void;
  markInvalid(message?: string): void;
  clearInvalid(): void;
  /** Drops all files, also the stored ones. */
  resetUploadPanel(): void;
}
