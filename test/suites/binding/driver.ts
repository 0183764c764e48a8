import type { BrowserContextOptions, Locator, Page } from 'playwright-core';
import type { Binding } from '#server/core/startUp/bindings';
import type { App } from '../../journeys/app';
import type { Exempt } from '../exemptions';

/** Operates one type of list like a user. Each function gets the frame of the list's widget. */
export interface ListDriver {
  /** Locates the rows that show a record. */
  rows(frame: Locator): Locator;
  /** Loads the next records. */
  showNext(frame: Locator): Promise<void>;
  /** Locates the control that loads the next records. Some lists load them when the user scrolls. */
  next?(frame: Locator): Locator;
  /** Locates the control for the earlier page, in a list that shows one page at a time. */
  previous?(frame: Locator): Locator;
  /**
   * Locates the control that sorts by a column in ascending order, or reverses the order if the list is already sorted
   * by it.
   */
  sorter(frame: Locator, columnId: string): Locator;
  /** True if the user scrolls through all records, and only the visible ones have rows. */
  drawsInSight?: boolean;
  /** A template for the whole row with a field of the class "note", in a list that has none for a single column. */
  rowWithField?: string;
  /** True if the list has no pages and shows all records at once. */
  showsAll?: boolean;
}

/** Everything that the suite needs to know about a binding's pages and markup. */
export interface BindingDriver extends Exempt {
  binding: Binding;
  /** The screen must be wide enough for two columns of widgets. */
  device: BrowserContextOptions;
  /** Signs on and opens the home page at the address of a workspace. */
  startAt(app: App, workspaceId: string): Promise<void>;
  /** Opens another workspace without reloading the page. */
  goTo(page: Page, workspaceId: string): Promise<void>;
  /** Locates the frame of a widget, with its title and its view. */
  frame(page: Page, widgetId: string): Locator;
  /** Locates the open dialogs. */
  dialogs(page: Page): Locator;
  /** Locates all signs that the app is waiting for the server. */
  loadingSigns(page: Page): Locator;
  /** The view types that the binding lacks. The cases then use others instead. */
  lacks?: 'EMPTY'[];
  /** The cases for lists run once for each of these view types. */
  lists: Record<string, ListDriver>;
}
