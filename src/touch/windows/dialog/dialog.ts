import { Lifetime } from '#core/components/lifetime';
import { describeDialog } from '#core/dialogs/describeDialog';
import { raiseErrorWin } from '#core/dialogs/errorWindow';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { id } from '#core/values/ids';
import { isString } from '#core/values/kinds';
import { element } from '#kit/document/element';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { callWhenInPlace } from '#kit/document/markup/callWhenInPlace';
import { elementWithId } from '#kit/document/markup/controls';
import { nameByHeading } from '#kit/document/workspaces/nameByHeading';
import { noteWindow } from '#kit/document/workspaces/windowAround';
import { leave } from '#kit/leaving/leave';
import type { ButtonSettings, DialogButton } from '#kit/windows/dialogButtons';
import { pressOnlyButton } from '#kit/windows/pressOnlyButton';
import type { WindowContent } from '#workspace/contract/window';
import { closePopup, openPopup } from '../../page/popup/popup';
import { utility } from '../../page/utility';
import { enterAddress, leaveAddress } from '../../routing/router';
import { fillBox } from '../content';
import { pageElement } from '../pageElement';
import './dialog.css';
import { endExpecting, expectDialog } from './expectedDialogs';
import { messageButtons, typedButtons } from './typedButtons';

export interface DialogSettings extends ButtonSettings {
  dialogType?: string;
  /** All dialogs with the same id share one element. */
  dialogId?: string;
  /** Texts are markup, and get cleaned. */
  title?: string;
  message?: WindowContent;
  /** The content of a window, under the name that code for all bindings uses. */
  items?: WindowContent;
  cssClass?: string;
  transition?: string;
  /** False leaves the page behind the dialog usable. */
  isModal?: boolean;
  isDismissible?: boolean;
  dialogWidth?: string;
  dialogHeight?: string;
  /** The dialog covers the whole page. */
  dialogFitTOthePage?: boolean;
  /** True for a form container, which keeps the element for the next time. */
  formContinerDialog?: boolean;
}

/** In milliseconds. Without this delay, the tap that has closed one dialog could close the next. */
const openingDelay = 200;

const owners = new WeakMap<HTMLElement, Dialog>();

function createButton({ itemId, cssClass, label, tip, press }: DialogButton): JQuery {
  const button = $('<button type="button" class="btn-default">')
    .addClass(cssClass ?? '')
    .attr({ 'data-item-id': itemId, ...(tip && { title: tip }) })
    .text(label);
  listen(pageOwner, button, 'click', ({ originalEvent }) => press(originalEvent?.isTrusted));
  return button;
}

/** A message, a question, or a window with a form. It stays until a handler closes it. */
export class Dialog implements DialogSettings {
  declare dialogType: string;
  declare dialogId: string;
  title?: string;
  scope?: unknown;
  declare isModal: boolean;
  declare isDismissible: boolean;
  declare transition: string;
  declare formContinerDialog: boolean;
  element!: HTMLElement;
  private lifetime = new Lifetime();
  private opening?: ReturnType<typeof setTimeout>;

  /** All settings become members, also those that only the caller's handlers use. */
  constructor(config: DialogSettings = {}) {
    const defaults = {
      dialogType: '',
      isModal: true,
      isDismissible: false,
      transition: 'none',
      formContinerDialog: false,
    };
    Object.assign(this, defaults, config);
    this.dialogId ||= id();
    this.initDialog();
  }

  /** Shows the dialog after a short delay. The callback runs when it is complete. */
  show(callback?: () => void): void {
    if (this.lifetime.hasEnded) this.initDialog();
    noteWindow(this.element, () => this.close());
    const { isModal, isDismissible, transition }: DialogSettings = this;
    const { dialogFitTOthePage }: DialogSettings = this;
    // A second tap at the button that shows the dialog would show another one.
    dropSecondTap();
    if (isModal) expectDialog(this);
    clearTimeout(this.opening);
    this.opening = setTimeout(() => {
      endExpecting(this);
      const position = dialogFitTOthePage ? 'page' : 'middle';
      const foot = this.element.querySelector(':scope > [data-role="footer"]');
      const onEscape = isDismissible ? undefined : () => pressOnlyButton(foot);
      openPopup(this.element, {
        position,
        hasOverlay: isModal,
        isDismissible,
        isWindow: this.dialogType === 'WINDOW',
        onEscape,
        transition,
      });
      callWhenInPlace(this, callback);
    }, openingDelay);
  }

  /** Closes the dialog, or keeps it from opening. */
  close(): void {
    const { lifetime } = this;
    if (lifetime.hasEnded) return;
    closePopup(this.element);
    // A dialog that has not opened yet raises no event when it closes.
    if (!lifetime.hasEnded) this.finish();
  }

  leaveBy(step: () => void, isOwnStep: boolean): void {
    leave(step, this.element, isOwnStep);
  }

  /** Counts a dialog that is about to open, but not one that a script has removed from the page. */
  isOpen(): boolean {
    return !this.lifetime.hasEnded && this.element.isConnected;
  }

  /** Adds a listener to an event of the pop-up, such as "popupafterclose". */
  on(eventName: string, listener: () => void): void {
    this.element.addEventListener(eventName, ({ target }) => {
      if (target === this.element && owners.get(this.element) === this) listener();
    });
  }

  setTitle(title: string): void {
    this.title = title;
    fillBox($(this.element).find('.page-dialog__title'), title);
    this.element.setAttribute('aria-labelledby', `${this.dialogId}_TITLE`);
  }

  protected getButtons(): DialogButton[] {
    return typedButtons(this);
  }

  private initDialog(): void {
    const { dialogId } = this;
    const earlier = elementWithId(dialogId);
    const box = earlier ?? element('div');
    const owner = owners.get(box);
    // The element may still hold the form of the dialog that has kept it.
    if (owner !== this) {
      owner?.release();
      owners.set(box, this);
      this.element = box;
      this.draw($(box).empty());
      if (!earlier) pageElement().append(box);
    }
    this.lifetime = new Lifetime();
    listen(this.lifetime, box, 'popupafteropen', () => utility.disablePageScrolling());
    listen(this.lifetime, box, 'popupafterclose', ({ target }) => {
      if (target === box) this.finish();
    });
    // The page may go before the dialog has opened. The same message must be able to come again.
    listen(this.lifetime, box, 'destroyed', () => this.close());
    if (this.dialogType !== 'WINDOW') return;
    const holdsForm = this.formContinerDialog;
    enterAddress({ id: dialogId, close: () => this.close(), holdsForm });
  }

  private draw(element: JQuery): void {
    const { dialogType, dialogId, title, cssClass = '' }: DialogSettings = this;
    const { message, items = message, dialogWidth = '', dialogHeight = '' }: DialogSettings = this;
    element
      .removeAttr('aria-describedby')
      .attr({ id: dialogId, 'data-role': 'popup' })
      .attr('aria-labelledby', title ? `${dialogId}_TITLE` : null)
      .attr('class', `page-dialog page-dialog--${dialogType?.toLowerCase()} ${cssClass}`)
      .toggleClass('has-width', Boolean(dialogWidth))
      .css({ width: dialogWidth, height: dialogHeight });
    const heading = $('<h2 class="page-dialog__title">').attr('id', `${dialogId}_TITLE`);
    const text = $('<div class="page-dialog__message">')
      .addClass(cssClass)
      .toggleClass('is-text', isString(items));
    element.append(
      $('<div data-role="header">').append(fillBox(heading, title)),
      $('<div data-role="content">').append(fillBox(text, items)),
      $('<div data-role="footer">').append(this.getButtons().map(createButton)),
    );
    const [content] = text;
    const isMessage = isString(items) || dialogType !== 'WINDOW';
    if (content && isMessage) describeDialog(this.element, content);
    // A form that fills the page has its title among its own items.
    if (content && !title) nameByHeading(this.element, content);
  }

  /** Gives the element up for another dialog. */
  private release(): void {
    clearTimeout(this.opening);
    endExpecting(this);
    this.lifetime.end();
  }

  private finish(): void {
    this.release();
    utility.enablePageScrolling();
    if (!this.formContinerDialog) $(this.element).remove();
    leaveAddress(this.dialogId);
  }
}

/** Code for all bindings opens a window by this class name. */
export class DialogWindow extends Dialog {
  constructor(config: DialogSettings = {}) {
    super({ dialogType: 'WINDOW', ...config });
  }

  override show(callback?: () => void): void {
    super.show(() => {
      raiseErrorWin();
      callback?.call(this);
    });
  }
}

/** Code for all bindings shows a message with buttons of its own through this class. */
class MessageBox extends Dialog {
  protected override getButtons(): DialogButton[] {
    return messageButtons(this);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'MODAL_DIALOG' }, Dialog);
publish('vq.lib.wuxdialog', Dialog);
publish('vq.lib.dialogBoxConfig', MessageBox);
vq.Dialog = Dialog;
vq.Window = DialogWindow;
