import type { Listener } from '#core/events/observable';
import { holdForAnswer, isBeingSent, onLateAnswer } from '#core/leaving/sentParts';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { encode } from '#core/values/encoding';
import { htmlEncode } from '#core/values/texts';
import type { FormManager } from '#forms/manager/formManager';
import { $ } from '#kit/document/jquery';
import '#kit/document/controls/tickedOptions';
import { loadCleaner } from '#kit/document/markup/cleaner';
import { contentMarkup } from '#kit/document/markup/cleanMarkup';
import { controlsIn } from '#kit/document/markup/controls';
import '#kit/document/elements/removal';
import type { ModalWindow, WindowConfiguration } from '#workspace/contract/window';
import { showError } from '../../../common/screens/dialogBox';
import { guardTaps } from '../../../common/screens/tapGuard';
import { ownText } from '../../../common/values/ownText';
import { zav } from '../../../common/zav';
import './previewWindow.css';

declare global {
  interface Zav {
    /** The invoice's form, from a tap on its process button until the server has answered or the seller gives up. */
    invoiceForm?: FormManager;
    /** "Y" if that invoice replaces an earlier one. */
    editInvoice?: string;
    /** The markup of the last preview. */
    invoicePrevHtml?: string;
  }
}

/** Books the form's invoice, and closes the preview once that is done. */
export type Booking = (form: FormManager, close: () => void) => Promise<void>;

/** Returns the empty window. Its texts are in the user's language. */
const content = () => `
  <div id="wrapperInv">
    <div id="preview"></div>
    <div id="TC">
      <label class="vq-option"><input type="checkbox" id="prevCheckbox"> ${htmlEncode(ownText('I agree to the terms & conditions.'))}</label>
      <p id="tcWarn" class="hid" role="alert">${htmlEncode(ownText('Please select the terms & conditions.'))}</p>
    </div>
  </div>`;

/** Ends the way to an invoice. After a late answer, the seller may be on the way to the next one, which goes on. */
export function forgetForm(form?: FormManager): void {
  if (form && zav.invoiceForm !== form) return;
  delete zav.invoiceForm;
  delete zav.editInvoice;
}

const releaseSteps = new WeakMap<FormManager, () => void>();

/** The step runs when the seller goes on with the form after its preview. */
export const onRelease = (form: FormManager, step: () => void): void =>
  void releaseSteps.set(form, step);

/** Ends the way to an invoice, too. If the form is still there, its process button is unlocked. */
export function releaseForm(form?: FormManager): void {
  if (form && !form.hasEnded) {
    form.setEnabledFields(['PROCRESS_BTN'], true);
    releaseSteps.get(form)?.();
  }
  forgetForm(form);
}

/** What each form held when its preview was requested, until that opens. */
const previewed = new WeakMap<FormManager, string>();

const dataOf = (form: FormManager): string => encode(form.getModelData());

/** Call this when the request for a preview has been sent. The seller can still change the form until the preview covers it. */
export const notePreview = (form: FormManager): void => void previewed.set(form, dataOf(form));

function takeNote(form?: FormManager): string | undefined {
  const data = form && previewed.get(form);
  if (form) previewed.delete(form);
  return data;
}

const ownHandlers = new WeakSet<Listener>();

/** Replaces the handler of an earlier preview, but none of a script. */
function handle(widgetId: string, event: string, handler: Listener): void {
  const earlier = VWEH.getHandler(widgetId, event);
  if (earlier && !ownHandlers.has(earlier)) return;
  ownHandlers.add(handler);
  VWEH.registerHandler(widgetId, event, handler);
}

class PreviewWindow {
  private opened?: ModalWindow;
  /** The form until its invoice is booked. After a refusal the seller can try again from here. */
  private form = zav.invoiceForm;
  /** What the preview shows. A script may have requested it without a note. */
  private readonly shownData = takeNote(this.form);

  constructor(
    private readonly widgetId: string,
    private readonly book: Booking,
  ) {}

  open(): void {
    const { widgetId } = this;
    handle(widgetId, VWEC.WIDGET_RENDERED, ({ elem }) => this.fill(elem));
    handle(widgetId, VWEC.BBAR_BUTTON_CLICK, (button) => this.press(button));
    const keep = (opened: ModalWindow) => {
      this.opened = opened;
      // If its widget can't load, the window stays empty and gets a close button.
      this.element.one('destroyed', () => releaseForm(this.form));
      this.element.one(
        'destroyed',
        onLateAnswer(() => this.openWayOut()),
      );
      // The back key may close the form together with its order.
      this.form?.own(() => opened.hideModal());
    };
    const settings: WindowConfiguration = {
      modalId: widgetId,
      cssClass: 'zav-invoice-preview',
      width: '80%',
      callback() {
        keep(this);
      },
    };
    vq.launch?.({ widgetId, ...settings });
  }

  private fill(elem: HTMLElement): void {
    const wrapper = $(content().trim()).appendTo($(elem).empty());
    wrapper.children('#TC').on('change', () => this.warn(false));
    wrapper.children('#preview').html(contentMarkup(zav.invoicePrevHtml ?? ''));
  }

  /** The buttons are locked while an invoice is being booked. After a long wait, the seller can cancel. */
  private press(button: string): void {
    const [element = null] = this.element;
    if (button === 'CANCEL_BTN' && isBeingSent(element)) {
      if (!holdForAnswer(element)) this.opened?.hideModal();
      return;
    }
    void guardTaps(this.buttons, async () => {
      if (button === 'CANCEL_BTN') this.opened?.hideModal();
      else if (button === 'PROCESS_BTN') await this.process();
    });
  }

  /** The window has no close button, so without this the seller could not leave it before the answer. */
  private openWayOut(): void {
    if (!isBeingSent(this.element[0])) return;
    for (const button of this.element.find('[data-item-id="CANCEL_BTN"]'))
      button.ariaDisabled = null;
  }

  private async process(): Promise<void> {
    const { form } = this;
    const box = this.find('#prevCheckbox');
    if (!box.prop('checked')) {
      this.warn(true);
      box[0]?.focus({ preventScroll: true });
    } else if (form && this.shownData !== undefined && this.shownData !== dataOf(form)) {
      this.opened?.hideModal();
      showError('The invoice has changed since this preview. Please preview it again.');
    } else if (form) {
      await this.book(form, () => {
        form.model.setDataChanged(false);
        this.form = undefined;
        this.opened?.hideModal();
      });
    }
  }

  private warn(isNeeded: boolean): void {
    const warning = this.find('#tcWarn');
    warning.toggleClass('hid', !isNeeded).toggleClass('shw', isNeeded);
    // In a long invoice the warning may be out of sight.
    if (isNeeded) warning[0]?.scrollIntoView({ block: 'center' });
  }

  /** Returns the window's own controls, or those that a script has drawn, but nothing of the invoice. */
  private find(selector: string): JQuery {
    return $(this.element.toArray().flatMap((element) => controlsIn(element, selector)));
  }

  private get buttons(): JQuery {
    return this.element.find('[data-item-id="CANCEL_BTN"], [data-item-id="PROCESS_BTN"]');
  }

  private get element(): JQuery {
    return $(`[data-modal-id="${CSS.escape(this.widgetId)}"]`);
  }
}

/**
 * Shows the server's preview of an invoice in the window of a widget with the buttons "CANCEL_BTN" and "PROCESS_BTN".
 */
export async function openPreview(widgetId: string, markup: string, book: Booking): Promise<void> {
  zav.invoicePrevHtml = markup;
  await loadCleaner();
  new PreviewWindow(widgetId, book).open();
}
