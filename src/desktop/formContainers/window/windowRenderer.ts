/*
 * Shows a form container as a window and registers the class for the layout WINDOW. The
 * container's configuration goes to the controls, which supply the tools and buttons, and then to
 * the window opened with them. Since initFormContainer makes that window, it has to run before
 * setTitle.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { type ContainerMembers, containerOperations } from '#forms/containers/containerOperations';
import type { ContainerButton, FormContainer } from '#forms/contract/container';
import type { Panel } from '../../toolkit/panel/panel';
import { openFormWindow } from '../formWindow';
import { FrameControls } from '../frameControls';

export interface WindowRenderer extends ContainerMembers {}

/** Shows a form with its title, tools and buttons in a window. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the operations below.
export class WindowRenderer extends Component implements FormContainer {
  declare itemId: string;
  declare title: string;
  declare fcToolsConfig: FrameControls['tools'];
  declare fcbuttonConfig: FrameControls['buttons'];
  /** The window. */
  declare formContainer: Panel;

  initFormContainer(): void {
    const controls = new FrameControls(this, this.containerConfig);
    this.controls = controls;
    this.fcToolsConfig = controls.tools;
    this.fcbuttonConfig = controls.buttons;
    const window = openFormWindow(controls, this.containerConfig);
    this.formContainer = window;
    // Destroying the window also destroys this component, and the cleanup handed to own covers the
    // opposite direction, so neither outlives the other.
    window.on('destroy', () => this.destroy());
    this.own(() => window.destroy());
  }

  setTitle(title: string): void {
    this.title = title;
    this.formContainer.setTitle(title);
  }

  buttonHandler(button: ContainerButton): void {
    button.handler(button);
  }
}

// Object.assign replaces members of the same name, so an operation called setTitle would win over
// the method above.
Object.assign(WindowRenderer.prototype, containerOperations);

publish('vq.lib.formContainerWindowRenderer', WindowRenderer);
VLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'WINDOW' }, WindowRenderer);
