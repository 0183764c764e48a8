/*
 * Draws a form with its title, tools and action buttons as a section at the end of the page, and
 * registers one class for two layouts. Everything is built in initialize; the title and the state
 * of the buttons can change until the component has ended.
 */
import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import type { FormContainer, FormContainerConfig } from '#forms/contract/container';

function addButton(parent: Element, text: string, handler: () => void): void {
  const button = document.createElement('button');
  button.textContent = text;
  button.addEventListener('click', handler);
  parent.append(button);
}

/** Draws a title, the tools by their ids, the form and the action buttons, one below the other. */
class Container extends Component implements FormContainer {
  /**
   * `declare` creates no field at run time. A real field would be set up after the base
   * constructor and could wipe what was assigned before that.
   */
  declare itemId: string;
  declare private heading: HTMLElement;
  declare private actions: HTMLFieldSetElement;

  override initialize({ title, tools, formObj, actionBtns }: FormContainerConfig): void {
    const box = document.createElement('section');
    const toolBar = document.createElement('nav');
    box.dataset.container = this.itemId;
    this.heading = document.createElement('h2');
    this.actions = document.createElement('fieldset');
    this.setTitle(title);
    for (const tool of tools) addButton(toolBar, tool.id, () => tool.handler());
    // The buttons can come in nested groups, which are put into one row here.
    for (const button of actionBtns.flat()) {
      // Set before any click, so that a handler can reach its container through the button it
      // receives.
      button.formContainerObj = this;
      addButton(this.actions, button.text, () => button.handler(button));
    }
    box.append(this.heading, toolBar, formObj.getFormView(), this.actions);
    document.body.append(box);
    this.addItem(box);
    const { wrapper } = formObj;
    this.own(() => wrapper.destroy());
  }

  setTitle(title: string): void {
    if (!this.hasEnded) this.heading.textContent = title;
  }

  enableActionBtns(isEnabled: boolean): void {
    // Disabling the fieldset disables all buttons inside it, so they need no flags of their own.
    if (!this.hasEnded) this.actions.disabled = !isEnabled;
  }

  close(): void {
    this.destroy();
  }
}

VLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'WINDOW' }, Container);
VLCR.registerCmp({ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'APP' }, Container);
