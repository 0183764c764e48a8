import type { Component } from '#core/components/component';
import type { FormContainer, FormContainerConfig } from '../contract/container';
import type { FormManager } from '../manager/formManager';

type Shared = Pick<FormContainer, 'close' | 'enableActionBtns'>;

/** The members that a container has both in a window and in place of a widget, in every binding. */
export interface ContainerMembers extends Shared {
  formObj: FormManager;
  containerConfig: FormContainerConfig;
  controls: { enable(isEnabled: boolean): void };
  /** Creates the controls, and draws the container. */
  initFormContainer(): void;
}

export const containerOperations: Shared &
  Pick<Component, 'initialize'> &
  ThisType<ContainerMembers & Component> = {
  initialize(config: FormContainerConfig) {
    this.containerConfig = config;
    const { wrapper } = this.formObj;
    this.own(() => wrapper.destroy());
    this.initFormContainer();
  },

  close() {
    this.destroy();
  },

  enableActionBtns(isEnabled) {
    if (!this.hasEnded) this.controls.enable(isEnabled);
  },
};
