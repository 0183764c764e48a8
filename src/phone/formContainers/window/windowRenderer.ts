/*
 * Prepares the controls of a form's window, draws the window's template and then opens the window
 * around the result. Control starts in initFormContainer, which puts onto the instance what the
 * template reads and hands drawTemplate a callback. The callback, drawFormContainer, joins the
 * markup with the form's view, binds the tools and buttons and opens the window last. The
 * ContainerControls instance is shared by all these steps, so initFormContainer has to run before
 * a button can be handled. The shared container operations are copied onto the prototype once the
 * class exists.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import type { DrawnButton } from '#forms/containers/buttons/drawnButtons';
import { type ContainerMembers, containerOperations } from '#forms/containers/containerOperations';
import type { FormContainer } from '#forms/contract/container';
import { endWith } from '#kit/document/elements/endWith';
import { $ } from '#kit/document/jquery';
import '#kit/templateHelpers/helpers';
import { drawTemplate } from '#kit/views/drawTemplate';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { ModalWindow } from '#workspace/contract/window';
import { ContainerControls, type ToolAnchors } from '../containerControls';
import { openContainerWindow } from '../containerWindow';

const toolAnchors: ToolAnchors = {
  help: 'formCont_helpTool',
  export: 'formCont_excelTool',
  print: 'formCont_printTool',
  email: 'formCont_emailTool',
};

/**
 * Merges with the class below, so the compiler knows the operations that are copied onto its
 * prototype. The controls have no value until initFormContainer has run.
 */
export interface WindowRenderer extends ContainerMembers {
  controls: ContainerControls;
}

/**
 * Shows a form with its title, tools and buttons in a window. The template reads the members of
 * this class.
 */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the operations below.
export class WindowRenderer extends Component implements FormContainer {
  declare itemId: string;
  declare title: string;
  declare windowId_subString: string;
  declare btnClass: string;
  declare fcToolsConfig: ContainerControls['tools'];
  declare fcbuttonConfig: ContainerControls['buttons'];
  declare LEFT_ACTION_BUTTONS: DrawnButton[];
  declare RIGHT_ACTION_BUTTONS: DrawnButton[];
  fullScreenInd?: boolean | string;
  modalContent?: JQuery;
  formContainer?: ModalWindow | null;

  initFormContainer(): void {
    const controls = new ContainerControls(this, this.containerConfig, toolAnchors);
    this.controls = controls;
    this.windowId_subString = 'formCont';
    this.btnClass = 'btn-default';
    this.fcToolsConfig = controls.tools;
    this.fcbuttonConfig = controls.buttons;
    this.LEFT_ACTION_BUTTONS = controls.left;
    this.RIGHT_ACTION_BUTTONS = controls.right;
    for (const { id, qtip } of Object.values(controls.tools)) {
      // The names are built from the tool's id for the template to read. An id of "help", for
      // example, would set helpReqd to true and put the tooltip text in TOOL_TIPS_HELP.
      Object.assign(this, { [`${id}Reqd`]: true, [`TOOL_TIPS_${id.toUpperCase()}`]: qtip });
    }
    const draw = this.whileAlive((markup: string) => this.drawFormContainer(markup));
    drawTemplate('fdf/popUpWindowTemplate.vqtpl', this, draw);
  }

  drawFormContainer(markup: string): void {
    const panel = $('<div data-item-id="formContainer">')
      .addClass('panel panel-default vq-app vq-app-tm vq-form-container')
      .html(markup);
    // Looks only at direct children of the panel. The form's view is already inside the body when
    // the header and footer are looked up, so a deeper search could match elements of the form
    // itself.
    const part = (name: string) => panel.children(`[data-item-id="formCont_${name}"]`);
    part('body').append(this.formObj.getFormView());
    this.controls.bindTools(part('header'));
    this.controls.bindButtons(part('footer'));
    // From here on setTitle can reach the drawn heading. Before that it only stores the title.
    this.modalContent = panel;
    endWith(this, panel[0] as HTMLElement);
    // A value that was set before the drawing takes precedence. The system preference only fills
    // an empty one, and false stands in when there is no preference either.
    if (isEmpty(this.fullScreenInd)) {
      this.fullScreenInd = systemPreferences.getWindowFullScreenInd() ?? false;
    }
    const { width, height } = this.containerConfig;
    const { fullScreenInd } = this;
    this.formContainer = openContainerWindow(this, panel, { fullScreenInd, width, height });
  }

  setTitle(title: string): void {
    // Entities are decoded once and the result is inserted as text, so "A &amp; B" shows as "A &
    // B" and any tags in the title appear literally instead of becoming elements.
    this.title = htmlDecode(title);
    this.modalContent?.find('[data-item-id="formCont-title"]').first().text(this.title);
  }

  buttonHandler(event: JQuery.TriggeredEvent): void {
    this.controls.press(event);
  }
}

// This assignment runs after the class body, so an operation with the same name as a method above
// would replace that method.
Object.assign(WindowRenderer.prototype, containerOperations);

publish('vq.lib.formContainerWindowRenderer', WindowRenderer);
VLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'WINDOW' }, WindowRenderer);
