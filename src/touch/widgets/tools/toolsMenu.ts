/*
 * Shows a widget's tools as a pop-up list and runs the one that the user picks. A tap only notes
 * the tool and closes the pop-up. The event after closing then leads to `finish`, which cleans up
 * and runs the tool. A menu closed without a choice takes the same path but runs nothing.
 */
import { publish } from '#core/registries/publish';
import { element } from '#kit/document/element';
import { partWithId } from '#kit/document/elements/partWithId';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { FactoryWidget } from '#kit/widgetFactory/widgetFactory';
import { closePopup, openPopup } from '../../page/popup/popup';
import { utility } from '../../page/utility';
import { pageElement } from '../../windows/pageElement';
import type { Portlet } from '../portlet/portlet';
import { runTool } from './runTool';
import { type ToolEntry, toolLabel } from './toolTypes';
import './toolsMenu.css';

interface ToolsMenuOptions {
  data: ToolEntry[];
  /** The frame of the widget. */
  scope: Portlet | '';
  /** The event whose element the menu opens beside. */
  evt: Event;
}

const id = 'toolTipPopupContainer';

/** A menu with the tools of a widget. The chosen tool runs after the menu has closed. */
export class ToolsMenu extends FactoryWidget<ToolsMenuOptions> {
  /**
   * With `declare` no field is set up here, which could otherwise reset what `_init` stores during
   * construction.
   */
  declare private container: HTMLElement;
  private chosen?: ToolEntry;

  protected override getDefaults(): Partial<ToolsMenuOptions> {
    return { data: [], scope: '' };
  }

  protected override _init(): void {
    const { data, scope, evt } = this.options;
    // The default scope is an empty string, so a menu made without a frame stops here and leaves
    // the page as it is.
    if (data.length === 0 || !scope) return;
    // The id is fixed, so a menu still in the page has to go before the next one is added.
    partWithId(id).remove();
    // While the frame is collapsed, expand replaces the whole list, whatever tools were passed.
    this.createContainer(scope.isCollapsed ? [{ qtip: 'expand' }] : data);
    const { container } = this;
    // The back key may open another workspace while the menu is open.
    scope.own(() => closePopup(container));
    const { currentTarget, target } = evt;
    openPopup(container, { position: (currentTarget ?? target) as Element, hasOverlay: false });
    utility.disablePageScrolling();
  }

  private createContainer(tools: ToolEntry[]): void {
    const settings = { id, class: 'toolTipMenu', 'data-role': 'popup' };
    const entries = tools.map((tool) => this.createListItem(tool));
    this.container = element('div', settings, ...entries);
    this.container.addEventListener('popupafterclose', () => this.finish());
    pageElement().append(this.container);
  }

  private createListItem(tool: ToolEntry): HTMLElement {
    const settings = { type: 'button', class: `mobi-${tool.qtip}` };
    const entry = element('button', settings, toolLabel(tool));
    entry.addEventListener(
      'click',
      everyTap(() => {
        // The first choice stands, even if another entry is tapped before the pop-up has closed.
        this.chosen ??= tool;
        closePopup(this.container);
      }),
    );
    return entry;
  }

  /**
   * Scrolling is enabled and the element removed before the tool runs, so the tool finds the page
   * without the menu. This must stay paired with the call in `_init` that disables scrolling.
   */
  private finish(): void {
    const { chosen, options, container } = this;
    utility.enablePageScrolling();
    $(container).remove();
    if (chosen && options.scope) runTool(chosen, options.scope);
    this.destroy();
  }
}

publish('init.tooltipMenu', ToolsMenu);
