import type { BrowserContextOptions, Locator, Page } from 'playwright-core';
import type { Binding } from '#server/core/startUp/bindings';
import type { App } from '../../journeys/app';
import type { Exempt } from '../exemptions';

/** Works one type of list as a user does. Each function gets the frame of the list's widget. */
export interface ListDriver {
  /** Locates the rows that show a record. */
  rows(frame: Locator): Locator;
  /** Asks for the next records. */
  showNext(frame: Locator): Promise<void>;
  /** Locates the control that asks for the next records. Some lists ask as the user scrolls. */
  next?(frame: Locator): Locator;
  /** Locates the control that turns a page back, in a list that shows one page at a time. */
  previous?(frame: Locator): Locator;
  /** Sorts by a column upwards, or turns the order round if the list is sorted by it already. */
  sortBy(frame: Locator, columnId: string): Promise<void>;
  /** Is set where the user scrolls through all records, of which only those in sight have rows. */
  drawsInSight?: boolean;
  /** Is set where the list has no pages and shows all records at once. */
  showsAll?: boolean;
}

/** Holds all that the suite knows of a binding's pages and markup. */
export interface BindingDriver extends Exempt {
  binding: Binding;
  /** The screen must be wide enough for two columns of widgets. */
  device: BrowserContextOptions;
  /** Signs on and opens the home page at the address of a workspace. */
  startAt(app: App, workspaceId: string): Promise<void>;
  /** Goes to another workspace without loading the page again. */
  goTo(page: Page, workspaceId: string): Promise<void>;
  /** Locates the frame of a widget, with its title and its view. */
  frame(page: Page, widgetId: string): Locator;
  /** Locates the open dialogs. */
  dialogs(page: Page): Locator;
  /** Locates whatever shows that the app waits for the server. */
  loadingSigns(page: Page): Locator;
  /** Names the view types that the binding does not have. The cases then take others in their place. */
  lacks?: 'EMPTY'[];
  /** The cases for lists run once for each of these view types. */
  lists: Record<string, ListDriver>;
}
