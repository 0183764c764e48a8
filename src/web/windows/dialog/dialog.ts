import type { DialogConfig } from '#core/needs';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { callWhenInPlace } from '#kit/document/markup/callWhenInPlace';
import type { ButtonSettings } from '#kit/windows/dialogButtons';
import type { DialogWindow, DialogWindowConfig } from '#workspace/contract/dialog';
import type { WindowContent } from '#workspace/contract/window';
import { Frame, type FrameSettings } from '../frame/frame';
import { typedButtons } from './typedButtons';

interface DialogOptions extends ButtonSettings {
  dialogType?: string;
  id?: string;
  cls?: string;
  /** The CSS class, under the name that code for all bindings uses. */
  modalClass?: string;
  title?: string;
  message?: WindowContent;
  /** Shows above the message. */
  items?: WindowContent;
  dialogWidth?: number | string;
  dialogHeight?: number | string;
  /** False removes the dialog's close button. Code for all bindings uses `closeIconRequired`. */
  closeIconRequired?: boolean;
  closeInd?: boolean;
  /** True also takes the options as settings of the frame. */
  override?: boolean;
}

/** A message or a question above the page. It stays until a handler closes it. */
export class Dialog implements DialogWindow {
  dialogType?: string;
  scope?: unknown;
  dialogConfig!: FrameSettings;
  private frame!: Frame;

  /** All options become members, also those that only the caller's handlers use. */
  constructor(options: DialogOptions | DialogConfig | DialogWindowConfig = {}) {
    Object.assign(this, options);
    this.initDialog(options);
  }

  initDialog(options: object): void {
    const { id, cls = '', modalClass = '', title, message, items = message }: DialogOptions = this;
    const { dialogWidth, dialogHeight, closeIconRequired, closeInd }: DialogOptions = this;
    const { dialogType = '', override }: DialogOptions = this;
    const isClosable = closeIconRequired !== false && closeInd !== false;
    this.dialogConfig = {
      id,
      title,
      content: items,
      width: dialogWidth,
      height: dialogHeight,
      buttons: typedButtons(this),
      ...(isClosable && { close: () => this.close() }),
      ...(override && options),
      cls: `web-dialog web-dialog--${dialogType.toLowerCase()} ${cls} ${modalClass}`,
    };
    this.frame = new Frame(this.dialogConfig);
    this.frame.describe();
  }

  /** The callback runs when the dialog is complete. */
  show(callback?: () => void): void {
    this.frame.open();
    callWhenInPlace(this, callback);
  }

  close(): void {
    this.frame.close();
  }

  isOpen(): boolean {
    return this.frame.element.isConnected;
  }

  setTitle(title: string): void {
    this.frame.setTitle(title);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'MODAL_DIALOG' }, Dialog);
publish('vq.lib.wuxdialog', Dialog);
vq.lib.dialogBoxConfig = Dialog;
vq.Dialog = Dialog;
