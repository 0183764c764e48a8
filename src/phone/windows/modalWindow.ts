import { Component } from '#core/components/component';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { stringToBoolean } from '#core/values/flags';
import { isString } from '#core/values/kinds';
import { ownGlobal } from '#core/values/ownGlobal';
import { borrowContent } from '#kit/document/elements/borrowContent';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { nameByHeading } from '#kit/document/workspaces/nameByHeading';
import { leave } from '#kit/leaving/leave';
import { fitWindows } from '#kit/responsive/visibleScreen';
import { closeWindow, openWindow } from '#kit/responsive/windows';
import '#kit/templateHelpers/helpers';
import '../dragging/dragWindow';
import { frameworkText } from '#core/texts/frameworkText';
import { drawTemplate } from '#kit/views/drawTemplate';
import { whenLoaded } from '#kit/windows/failedModule';
import { pressOnlyButton } from '#kit/windows/pressOnlyButton';
import type { WindowConfiguration } from '#workspace/contract/window';
import { hasFilledFields } from './filledFields';
import { modalManager } from './modalManager';
import { markPage } from './pageMarks';
import { applySize } from './windowSize';
import './modalWindow.css';

declare global {
  interface VqLib {
    modalwindow: typeof ModalWindow;
  }
}

/** Loads the question about entries with the first one. Without a connection, the window's own buttons load it. */
function loadQuestion(element: HTMLElement): void {
  import('./askAboutWindow')
    .then(({ askAboutWindow }) => askAboutWindow(element))
    .catch(LOGGER.error);
}

/** Draws a window above the page. All its settings are members, which its template reads. */
export class ModalWindow extends Component {
  declare index: number;
  declare modalId: string;
  declare modalClass: string;
  declare modalDialog: boolean;
  declare fullScreenInd: boolean;
  declare closeInd: boolean;
  /** These four describe the kind of the window in its markup. */
  declare nonModalClass: '' | 'modeless';
  declare backdrop: 'static' | 'false';
  declare dialogType: 'modal-Dialog' | 'non-modal-Dialog';
  declare isKeyClose: 'true' | 'false';
  /** The tip of the close button. */
  declare close: string;
  declare content: HTMLElement | JQuery;
  /** The element that held the content before the window opened. */
  parent?: Element;
  declare ref: unknown;
  private giveBackContent?: () => void;

  constructor(
    config?: WindowConfiguration,
    callback?: (this: ModalWindow, scope: unknown) => void,
  ) {
    super({ callback, ...config });
  }

  override initialize(config: WindowConfiguration): void {
    const { modalContent = '', modalId, modalClass, modalDialog, fullScreenInd, closeInd } = config;
    modalManager.setModalWindowRef(this);
    this.modalId = modalId || `modalId-${this.index}`;
    this.modalClass = modalClass || 'vq-modal__max';
    this.modalDialog = modalDialog !== false;
    this.nonModalClass = this.modalDialog ? '' : 'modeless';
    this.backdrop = this.modalDialog ? 'static' : 'false';
    this.dialogType = this.modalDialog ? 'modal-Dialog' : 'non-modal-Dialog';
    this.isKeyClose = config.enableEscapekey ? 'true' : 'false';
    this.fullScreenInd = stringToBoolean(fullScreenInd);
    this.closeInd = closeInd ?? true;
    this.close = frameworkText('LBL_CLOSE') || 'Close';
    this.content = isString(modalContent)
      ? $('<div>').html(cleanMarkup(modalContent))
      : modalContent;
    this.parent = $(this.content).parent()[0];
    this.ref = config.scope;
    this.createModal();
  }

  createModal(): void {
    drawTemplate('modalWindow.vqtpl', this, (markup) => this.applyTemplate(markup));
  }

  /** The window may have closed before its markup arrives. */
  applyTemplate(markup: string): void {
    if (!this.isOpen()) return;
    partWithId('FOOTER_DIV').append(markup.trim());
    this.applyCss();
    this.applyAnimation();
    this.applySettings();
    this.show();
    this.addContent();
    markPage();
    const { callback }: WindowConfiguration = this;
    callback?.call(this, this.ref);
  }

  applyCss(): void {
    const { cssClass }: WindowConfiguration = this;
    if (cssClass) this.getElement().addClass(cssClass);
  }

  applyAnimation(): void {
    const { animationType }: WindowConfiguration = this;
    if (animationType !== 'fromBottom') return;
    const kind = this.modalDialog ? 'modal' : 'modeless';
    this.getElement().addClass(`${kind}-from-bottom`);
  }

  addContent(): void {
    const [element] = this.getElement();
    const [container] = this.getElement().find('[data-content-id]');
    if (!element || !container) return;
    this.giveBackContent = borrowContent($(this.content), $(container));
    nameByHeading(element, container);
  }

  /** Closes this window, whatever others are open. Elements return to where they came from. */
  hideModal(): void {
    if (!this.isOpen()) return;
    const [element] = this.getElement();
    // The focus must not move with the content, because the window gives it back to the element
    // that had it before.
    if (element?.contains(document.activeElement)) element.focus({ preventScroll: true });
    this.giveBackContent?.();
    if (element) closeWindow(element);
    this.removeModal();
    const { viewScope }: WindowConfiguration = this;
    viewScope?.renderer?.refreshViewAfterModalClose?.();
  }

  removeModal(): void {
    if (!this.isOpen()) return;
    const element = this.getElement();
    modalManager.removeModalWindowRef(this);
    element.remove();
    // Content that was never on the page is removed with the window, even if it has not been shown
    // yet.
    if (!this.parent) $(this.content).remove();
    markPage();
  }

  /** Returns any open window by its id. */
  getModalWindow(modalId: string): ModalWindow | undefined {
    return modalManager.getOpenWindows().find((one) => one.modalId === modalId);
  }

  isOpen(): boolean {
    return modalManager.getOpenWindows().includes(this);
  }

  /**
   * Does what the close button does when the back key is pressed. Without such a button, the key presses the only button
   * of a message, and does nothing in any other window.
   */
  private takeBackKey(): void {
    if (this.closeButton[0]?.getClientRects().length) this.leave();
    else this.pressOnlyButton();
  }

  private pressOnlyButton(): void {
    pressOnlyButton(this.getElement()[0]?.querySelector('[data-item-id="vq-modal-footer"]'));
  }

  updateHeight(modalId: string): void {
    if (this.getModalWindow(modalId)) fitWindows();
  }

  /** Returns an empty set until the markup has arrived. */
  getElement(): JQuery {
    return partWithId('FOOTER_DIV').find(`[data-item-id="modal-${this.index}"]`);
  }

  private get closeButton(): JQuery {
    return this.getElement().find(`[data-dismiss="modal-${this.index}"]`);
  }

  private applySettings(): void {
    const element = this.getElement();
    const { draggable }: WindowConfiguration = this;
    element.attr('data-fullScreenInd', String(this.fullScreenInd));
    listen(pageOwner, this.closeButton, 'click', ({ originalEvent }) =>
      this.leave(originalEvent?.isTrusted === true),
    );
    if (this.fullScreenInd) return;
    applySize(element, this);
    if (!draggable) return;
    const handle = '[data-item-id="formCont_header"]';
    // The content's parent moves with it, since a parent with a width of its own hides what leaves it.
    element.find('.modal-content').varnelDrag({ delegate: handle });
  }

  private show(): void {
    const { enableEscapekey, keepsEntries }: WindowConfiguration = this;
    const element = this.getElement()[0] as HTMLElement;
    if (keepsEntries)
      element.addEventListener('input', () => loadQuestion(element), { once: true });
    openWindow(element, {
      isModal: this.modalDialog,
      onEscape: () => (enableEscapekey ? this.leave() : this.pressOnlyButton()),
      onBackKey: () => this.takeBackKey(),
      // The only button may send what stands in the fields.
      keepsEntries: keepsEntries && !enableEscapekey,
    });
  }

  private exit(): void {
    const { isFormContainer, formContainer }: WindowConfiguration = this;
    const forms = isFormContainer ? ownGlobal('WUXFORMCONTAINER') : undefined;
    if (forms) forms.exit(formContainer ?? forms.getActiveFormContainer());
    else this.hideModal();
  }

  /**
   * Does what the close button does, or takes another step that closes the window. If that is a step of the user, it asks
   * before they lose what they have entered.
   */
  leave(isOwnStep = true, step = () => this.exit()): void {
    const { keepsEntries }: WindowConfiguration = this;
    const [element] = this.getElement();
    const goOn = () => leave(step, element, isOwnStep);
    if (!isOwnStep || !keepsEntries || !element || !hasFilledFields(element)) {
      goOn();
      return;
    }
    void whenLoaded(
      'The question before a window closes',
      import('./askAboutWindow'),
      ({ askAboutWindow }) => {
        askAboutWindow(element);
        goOn();
      },
    );
  }
}

VLCR.registerCmp({ COMP_TYPE: 'MODAL_WINDOW' }, ModalWindow);
vq.lib.modalwindow = ModalWindow;
