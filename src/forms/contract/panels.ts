import type { TabAddress } from '../tabs/tabValidity';
import type { FileEntry, NamedFile, UploadOutcome } from '../uploads/uploadAnswer';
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
  /**
   * Checks one tab's form. Only a panel that draws all its tabs at once has this, and all of them take part
   * in the checks of the form then.
   */
  validateTab?(tab: ItemConfig, record: TabAddress): boolean;
  /** The forms of its tabs have validation handlers of their own. */
  runsTabHandlers?: true;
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
   * It reports each file exactly once, also one that it could not send. The run says which of its panels
   * this is, counted from 1, and how many files it sends in all.
   */
  uploadFiles(
    report: (outcome: UploadOutcome<NamedFile>) => void,
    place: number,
    total: number,
  ): void;
  /** Takes the place of the usual message of a mandatory panel without a file. */
  readonly missingFileText?: string;
  markInvalid(message?: string): void;
  clearInvalid(): void;
  /** Drops all files, also the stored ones. */
  resetUploadPanel(): void;
}
