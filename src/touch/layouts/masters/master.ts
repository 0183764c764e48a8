import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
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
  /** Returns the template's data. By default that is the list of workspaces. */
  getItems?(componentName?: string): object;
  /** A landing page replaces what its parent holds, and a menu is added below it. */
  isPage?: boolean;
  /** The reactions to taps, by the selectors of the items. */
  taps?: Record<string, Reaction>;
}

/** The templates read the landing page's name from a member of the list. */
const namedItems = (componentName?: string): object =>
  Object.assign(workspaceItems(), { componentName });

/** Makes the class of a landing page or a menu, which lets the user open the workspaces. */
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
      const host = $('<div>');
      if (this.parentElem) {
        if (isPage) $(this.parentElem).empty();
        $(this.parentElem).append(host);
      }
      // If the user has already left, this fills an element that is no longer on the page.
      drawTemplate(template, this.itemList, (markup) => this.applyTemplate(markup, host));
    }

    applyTemplate(markup: string, host: JQuery): void {
      host.html(markup);
      for (const [selector, react] of Object.entries(taps)) {
        listen(pageOwner, host, 'click', selector, ({ currentTarget }) =>
          react(currentTarget, this.appContainer),
        );
      }
    }
  };
