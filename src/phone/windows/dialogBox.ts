/*
 * Builds a modal window from a dialog's settings and completes it with a title and buttons. show()
 * creates the window with its content; once the window reports back, fill() adds the rest, and
 * only then does the caller's callback get its turn. The current window is kept in `modalObj`,
 * through which close(), isOpen() and setTitle() work, so before the first show() they have no
 * window to act on. Subclasses can replace the buttons and the window settings through the two
 * protected methods.
 */
import { describeDialog } from '#core/dialogs/describeDialog';
import { plainText } from '#core/dialogs/plainText';
import { Observable } from '#core/events/observable';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { apply } from '#core/values/copy';
import { id } from '#core/values/ids';
import { isString } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { callWhenInPlace } from '#kit/document/markup/callWhenInPlace';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { type ButtonSettings, type DialogButton, dialogButtons } from '#kit/windows/dialogButtons';
import type { WindowConfiguration, WindowContent } from '#workspace/contract/window';
import { modalManager } from './modalManager';
import { ModalWindow } from './modalWindow';

type WindowSettings = Pick<
  WindowConfiguration,
  'modalId' | 'modalClass' | 'fullScreenInd' | 'closeInd'
>;

interface DialogConfiguration extends ButtonSettings, WindowSettings {
  dialogType?: string;
  title?: string;
  /** A text is treated as markup, and is cleaned. Elements are used unchanged. */
  message?: WindowContent;
  /** Appears before the message. */
  items?: WindowContent;
  closePrevModal?: boolean;
}

function createButton({ itemId, cssClass, label, tip, press }: DialogButton): JQuery {
  const button = $('<button type="button" class="btn-default">')
    .attr('data-item-id', itemId)
    .text(label);
  if (cssClass) button.addClass(cssClass);
  if (tip) button.attr({ 'data-toggle': 'tooltip', 'data-original-title': tip });
  // The handler learns whether a real user action caused the click: true for a tap, false for an
  // event that a script dispatched, and undefined if jQuery triggered it without a native event.
  listen(pageOwner, button, 'click', ({ originalEvent }) => press(originalEvent?.isTrusted));
  return button;
}

/** A message or a question above the page. It stays until a handler closes it. */
export class DialogBox extends Observable {
  title?: string;
  bundleKey?: string;
  declare scope: unknown;
  declare dialoginfo: unknown[];
  modalObj?: ModalWindow;

  constructor(config?: DialogConfiguration) {
    super(config);
  }

  /** All settings become members, including those that only the caller's handlers know. */
  override construct(config?: DialogConfiguration): void {
    // The settings are copied before initialize() runs, so that its defaults fill only what the
    // caller left out, such as `scope`.
    super.construct();
    apply(this, config);
    this.initialize();
  }

  initialize(): void {
    if (this.bundleKey === '') this.bundleKey = VRB.getFWBundleKey();
    this.scope ??= this;
    this.dialoginfo = [];
  }

  /** The callback runs once the dialog is complete. */
  show(callback?: () => void): void {
    const { closePrevModal }: DialogConfiguration = this;
    // A dialog that is shown twice gets a new window each time, so its earlier one is closed
    // first.
    this.close();
    if (closePrevModal) modalManager.closeModalWindow();
    const finish = (shown: ModalWindow) => {
      // Must come before fill(), which writes the title through `modalObj`. Setting it here also
      // works if the window calls back before its constructor has returned.
      this.modalObj = shown;
      this.fill(shown.getElement());
      callWhenInPlace(this, callback);
    };
    // The window passes itself as `this`, so an arrow function would not do here: it would see the
    // dialog instead.
    this.modalObj = new ModalWindow(this.getWindowSettings(), function () {
      finish(this);
    });
  }

  close(): void {
    this.modalObj?.hideModal();
  }

  isOpen(): boolean {
    return this.modalObj?.isOpen() ?? false;
  }

  /**
   * Before the dialog is shown, the title is only remembered, and fill() writes it later.
   */
  setTitle(title: string): void {
    this.title = title;
    this.modalObj?.getElement().find('.vq-modal__title').text(plainText(title));
  }

  protected getButtons(): DialogButton[] {
    return dialogButtons(this);
  }

  protected getWindowSettings(): WindowConfiguration {
    // A dialog can be closed unless the caller says otherwise. The same flag governs the Escape
    // key, so closeInd: false turns off both.
    const { modalId, modalClass, fullScreenInd, closeInd = true }: DialogConfiguration = this;
    // The message is used only if `items` is undefined. The type ends up in the CSS class: 'ERROR'
    // gives vq-dialog-window--error.
    const { dialogType = '', message, items = message }: DialogConfiguration = this;
    return {
      modalId,
      modalClass,
      fullScreenInd,
      closeInd,
      enableEscapekey: closeInd,
      cssClass: `vq-dialog-window vq-dialog-window--${dialogType.toLowerCase()}`,
      modalContent: isString(items)
        ? $('<div class="vq-modal__text">').html(cleanMarkup(items))
        : items,
    };
  }

  private fill(element: JQuery): void {
    const { dialogType, message, items = message }: DialogConfiguration = this;
    // A new id for each window keeps aria-labelledby pointing at its own title when several
    // dialogs are in the page.
    const titleId = id();
    const title = $('<h2 class="vq-modal__title">').attr('id', titleId);
    element.attr('aria-labelledby', titleId);
    const [content] = element.find('[data-content-id]');
    // Text always counts as a message, whatever the type. Elements do so too, except in a dialog
    // of type 'WINDOW', which gets no description.
    const isMessage = isString(items) || dialogType !== 'WINDOW';
    if (element[0] && content && isMessage) describeDialog(element[0], content);
    element.find('[data-item-id="vq-modal-header"]').append(title);
    element.find('[data-item-id="vq-modal-footer"]').append(this.getButtons().map(createButton));
    // Comes last because setTitle() looks for the heading that was appended just above.
    this.setTitle(this.title ?? '');
  }
}

vq.lib.dialogBoxConfig = DialogBox;
