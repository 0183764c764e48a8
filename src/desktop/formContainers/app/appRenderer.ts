import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { announceCompletion } from '#forms/containers/completion';
import { type ContainerMembers, containerOperations } from '#forms/containers/containerOperations';
import type { FormContainer } from '#forms/contract/container';
import type { Panel } from '../../toolkit/panel/panel';
import { openFormWindow } from '../formWindow';
import { FrameControls } from '../frameControls';
import { FormSlot, formSlotOf } from './formSlot';

export interface AppRenderer extends ContainerMembers {}

/** Shows a form with its title, tools and buttons in place of a widget's content. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the operations below.
export class AppRenderer extends Component implements FormContainer {
  declare itemId: string;
  declare title: string;
  appWidget?: string;
  declare fcToolsConfig: FrameControls['tools'];
  declare fcbuttonConfig: FrameControls['buttons'];
  /** The panel with the form, its title and its buttons. */
  declare container: Panel;

  /** If the widget can't show the form, a window does. */
  initFormContainer(): void {
    const { containerConfig, appWidget = '' } = this;
    const controls = new FrameControls(this, containerConfig);
    this.controls = controls;
    this.fcToolsConfig = controls.tools;
    this.fcbuttonConfig = controls.buttons;
    const slot = formSlotOf(appWidget);
    const panel = slot
      ? new FormSlot({ ...slot, controls, config: containerConfig })
      : openFormWindow(controls, containerConfig);
    this.container = panel;
    panel.on('destroy', () => this.destroy());
    this.own(() => panel.destroy());
  }

  loadDefaultApp(): boolean {
    return announceCompletion();
  }

  setTitle(title: string): void {
    this.title = title;
    this.container.setTitle(title);
  }

  /** Called by business code for an older desktop. */
  attachAdditionalAttributes(): void {}
}

Object.assign(AppRenderer.prototype, containerOperations);

publish('vq.lib.formContainerAppRenderer', AppRenderer);
VLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'APP' }, AppRenderer);
