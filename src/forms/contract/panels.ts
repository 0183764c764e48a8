import type { TabAddress } from '../tabs/tabValidity';
import type { FileEntry, NamedFile, UploadOutcome } from '../uploads/uploadAnswer';
import type { FormField } from './field';
import type { ItemConfig } from './itemConfig';

/** Shows the forms of its item as tabs or as steps of a wizard. */
export interface TabPanel extends FormField {
  itemId: string;
  /** The current forms of the tabs, including those that code has added. */
  childItems: ItemConfig[];
  /** The form id of the open tab, whose fields are drawn. */
  activeTabId: string;
  disabledTabs: string[];
  validOnSwitchInd?: string;
  /**
   * Checks the form of one tab. Only a panel that draws all its tabs at once has this. All of them
   * are then part of the form's checks.
   */
  validateTab?(tab: ItemConfig, record: TabAddress): boolean;
  /** The forms of its tabs have validation handlers of their own. */
  runsTabHandlers?: true;
  /**
   * Removes a tab, but never the last one. `next` is the form of the tab that is open afterwards.
   * Without it, the panel opens one as it usually does.
   */
  removeTabItem(formId: string, next?: string): void;
}

/** Collects files and sends them. An `UploadQueue` holds its state. */
export interface UploadPanel extends FormField {
  /** Returns the files that are waiting. */
  uploadReady(): ArrayLike<unknown>;
  /** True if the server has a file of this item, even from an earlier opening. */
  readonly fileUploadedFlag: boolean;
  /** The server's entries for the files that this panel has stored. */
  readonly fileData: FileEntry[];
  /**
   * Sends the waiting files in any number of requests, and tells the user of errors. It reports
   * each file exactly once, even one that it could not send. `panelNumber` counts the panels of one
   * run from 1, and `total` is the number of files in the run.
   */
  uploadFiles(
    report: (outcome: UploadOutcome<NamedFile>) => void,
    panelNumber: number,
    total: number,
  ): void;
  /** Replaces the usual message of a mandatory panel without a file. */
  readonly missingFileText?: string;
  markInvalid(message?: string): void;
  clearInvalid(): void;
  /** Removes all files, including the stored ones. */
  resetUploadPanel(): void;
}
