import { $ } from '#kit/document/jquery';
import { drawTemplate } from '#kit/views/drawTemplate';
import type { ApplicationContainer } from '#workspace/contract/containers';
import type { LandingPageConfig } from '#workspace/contract/viewport';
import { workspaceItems } from './workspaceItems';

export type MasterConfig = Partial<
  Pick<LandingPageConfig, 'parentElem' | 'elem' | 'appContainer' | 'config' | 'uData'>
>;

type Reaction = (item: HTMLElement, appContainer?: ApplicationContainer) => void;

interface MasterSettings {
  template: string;
  /** Returns what the template shows, if that is not the list of workspaces. */
  getItems?(componentName?: string): object;
  /** A landing page takes the place of what its parent holds. A menu stands below it. */
  isPage?: boolean;
  /** Says what a tap does, by the selector of the items. */
  taps?: Record<string, Reaction>;
}

/** The templates read the name of the landing page from the list itself. */
const namedItems = (componentName?: string): object =>
  Object.assign(workspaceItems(), { componentName });

/** Makes a class that leads to the workspaces. Those of the layouts differ in their templates and taps. */
export const masterClass = ({
  template,
  getItems = namedItems,
  isPage = false,
  taps = {},
}: MasterSettings) =>
  class {
    readonly parentElem?: HTMLElement;
    readonly appContainer?: ApplicationContainer;
    readonly itemList: object;

    constructor({ parentElem, appContainer, config }: MasterConfig) {
      this.parentElem = parentElem;
      this.appContainer = appContainer;
      this.itemList = getItems(config?.getLandingPageComponentName());
    }

    getLandingDOM(): void {
      const place = $('<div>');
      if (this.parentElem) {
        if (isPage) $(this.parentElem).empty();
        $(this.parentElem).append(place);
      }
      // When the user has gone on, the place that this fills has left the screen.
      drawTemplate(template, this.itemList, (markup) => this.applyTemplate(markup, place));
    }

    applyTemplate(markup: string, place: JQuery): void {
      place.html(markup);
      for (const [selector, react] of Object.entries(taps)) {
        place.on('click', selector, ({ currentTarget }) => react(currentTarget, this.appContainer));
      }
    }
  };
