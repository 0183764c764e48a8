import type { FormManager } from '../manager/formManager';

export interface ContainerTool {
  id: string;
  qtip?: string;
  handler(): void;
}

export interface ContainerButton {
  text: string;
  cls?: string;
  /** The container puts itself here. */
  formContainerObj?: FormContainer;
  handler(button: ContainerButton): void;
}

export interface FormContainerConfig {
  itemId: string;
  formObj: FormManager;
  title: string;
  tools: ContainerTool[];
  /** Entry 0 holds the positive buttons, entry 2 the negative ones. */
  actionBtns: [ContainerButton[], ContainerButton[], ContainerButton[]];
  fullScreenInd?: string;
  appWidget?: unknown;
  formConRenderType?: 'APP' | 'WINDOW';
}

/** Shows a form on its own, in a window or in place of a widget's content. */
export interface FormContainer {
  itemId: string;
  /** The container raises "destroy" however it goes. */
  on(event: 'destroy', listener: () => void): void;
  close(): void;
  setTitle(title: string): void;
  enableActionBtns(isEnabled: boolean): void;
}
