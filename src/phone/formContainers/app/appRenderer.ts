/*
 * Draws a form in a frame with title, tools and buttons, and puts it on the page behind the widget
 * it belongs to, or in a window when that widget is not found. `initFormContainer` starts the
 * chain: it creates the controls and the frame element, the first template fills the frame, and a
 * second one adds the footer, whose buttons are bound only then. The tool and button maps are
 * shared with the controls, which look up a tap in them. What is added to the page is registered
 * for removal when the component ends.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { htmlDecode } from '#core/values/texts';
import { announceCompletion } from '#forms/containers/completion';
import { type ContainerMembers, containerOperations } from '#forms/containers/containerOperations';
import type { ContainerTool, FormContainer } from '#forms/contract/container';
import { endWith } from '#kit/document/elements/endWith';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { steadyTaps } from '#kit/document/gestures/steadyTaps';
import { $ } from '#kit/document/jquery';
import { drawTemplate } from '#kit/views/drawTemplate';
import { frameParts } from '#kit/widgets/frame/frameParts';
import { ContainerControls, type ToolAnchors } from '../containerControls';
import { openContainerWindow } from '../containerWindow';

const toolAnchors: ToolAnchors = {
  help: 'portlet_helpTool',
  export: 'portlet_exportTool',
  print: 'portlet_printTool',
  email: 'portlet_emailTool',
};

/** The names of each tool in the classes of its list item and of its icon. */
const toolLooks: Record<string, [item: string, icon: string] | undefined> = {
  help: ['help', 'info'],
  export: ['pdf', 'pdf'],
  print: ['print', 'print'],
  email: ['email', 'email'],
};

export interface AppRenderer extends ContainerMembers {
  controls: ContainerControls;
}

/** Shows a form with its title, tools and buttons in place of a widget. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the operations below.
export class AppRenderer extends Component implements FormContainer {
  declare itemId: string;
  declare title: string;
  appWidget?: string;
  declare fcToolsConfig: ContainerControls['tools'];
  declare fcbuttonConfig: ContainerControls['buttons'];
  /** The frame of the form. */
  declare container: JQuery;

  initFormContainer(): void {
    this.controls = new ContainerControls(this, this.containerConfig, toolAnchors);
    // These are the controls' own objects, not copies. A tool that `appendToolDOM` enters here
    // later is therefore found by the click listener of the header.
    this.fcToolsConfig = this.controls.tools;
    this.fcbuttonConfig = this.controls.buttons;
    this.container = $('<div class="vq-form-slot" tabindex="-1">');
    // The markup may arrive after the container has ended; `whileAlive` then keeps it from being
    // drawn.
    const draw = this.whileAlive((markup: string) => this.drawFrame(markup));
    drawTemplate('formContainerApp.vqtpl', this, draw);
  }

  private drawFrame(markup: string): void {
    this.container.html(markup);
    const header = this.part('[data-item-id="formCont_header"]');
    // `Object.values` takes its list before the loop, so it does no harm that `appendToolDOM`
    // writes each tool back into the same map.
    for (const tool of Object.values(this.fcToolsConfig)) this.appendToolDOM(tool, header);
    this.controls.bindTools(header);
    this.part('[data-item-id="formCont_body"]').append(this.formObj.getFormView());
    const fill = this.whileAlive((footer: string) => this.appendFooter(footer));
    drawTemplate('formContainerFooter.vqtpl', this.controls, fill);
    this.openOnPage();
  }

  /**
   * Adds the container behind its widget, which the styles then hide. Without the widget, the form
   * opens in a window.
   */
  private openOnPage(): void {
    const element = this.container[0] as HTMLElement;
    const widget = $(`[data-frame-of="${CSS.escape(this.appWidget ?? '')}"]`).last();
    steadyTaps(element);
    endWith(this, element);
    if (widget.length === 0) {
      openContainerWindow(this, this.container);
      return;
    }
    // Has to be read before the container takes the focus, or it would name the container itself
    // and the focus could not go back.
    const opener = document.activeElement as HTMLElement | null;
    widget.parent().append(element);
    // A screen reader says the name of what gets the focus.
    element.role = 'group';
    element.ariaLabel = this.title;
    element.focus({ preventScroll: true });
    element.scrollIntoView({ block: 'nearest' });
    dropSecondTap();
    this.own(() => {
      dropSecondTap();
      // Asked before the removal, because an element that leaves the page loses the focus. If the
      // user has moved on to something outside, the focus stays there.
      const hasFocus = element.contains(document.activeElement);
      $(element).remove();
      if (hasFocus) opener?.focus();
    });
  }

  /** The form may hold widgets whose frames have parts with the same names. */
  private part(selector: string): JQuery {
    return this.container.children(frameParts.frame).children(selector);
  }

  appendToolDOM(tool: ContainerTool, tools: JQuery): void {
    // Ids are matched in lower case, so `PRINT` finds `portlet_printTool`. A tool without an
    // anchor name, such as the close tool, is neither drawn nor entered in the map.
    const id = tool.id.toLowerCase() as ContainerTool['id'];
    const [item, icon] = toolLooks[id] ?? [];
    const anchorId = toolAnchors[id];
    if (!anchorId) return;
    const anchor = $('<a href="#" role="button" data-toggle="tooltip">')
      .addClass(`vq-app__tools flaticon-${icon} vq-tool`)
      .attr({
        'data-item-id': anchorId,
        'data-original-title': tool.qtip,
        'aria-label': tool.qtip,
      });
    const entry = $('<li>').addClass(`vq-app__tools-${item}-con`).append(anchor);
    tools.find('[data-item-id="tools-inline"]').append(entry);
    this.fcToolsConfig[anchorId] = tool;
  }

  appendFooter(markup: string): void {
    this.part(frameParts.footer).html(markup);
    this.setAppHandlers();
  }

  setAppHandlers(): void {
    this.controls.bindButtons(this.part(frameParts.footer));
  }

  loadDefaultApp(): boolean {
    return announceCompletion();
  }

  setTitle(title: string): void {
    // The title comes encoded and is set as text: `A &amp; B` is shown as `A & B`, and markup in
    // it stays plain characters. Before the frame exists, only the property changes.
    this.title = htmlDecode(title);
    this.container?.find(frameParts.title).first().text(this.title);
  }

  /** Business code for the desktop calls this. */
  attachAdditionalAttributes(): void {}
}

// This runs after the class body, so a shared operation replaces a method of the same name above.
Object.assign(AppRenderer.prototype, containerOperations);

publish('vq.lib.formContainerAppRenderer', AppRenderer);
VLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'APP' }, AppRenderer);
