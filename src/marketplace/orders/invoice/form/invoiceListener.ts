/*
 * Connects the events of the invoice's form with the functions that prepare, fill, check and
 * update it. The shipment is selected before the form is initialized, its values are filled in
 * after rendering, and its rows are judged after the fields' own validation. Later changes go to
 * the handler of the changed field, with the index of its row. Booking a new invoice and replacing
 * one share a single path, which sends the form and passes the answer to the success handler.
 */
import './invoiceForm.css';
import { leaveForm } from '#forms/containers/cancelQuestion';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { FormListener, registerFormListener } from '../../../common/forms/formListener';
import { decimalOf } from '../../../common/values/decimals';
import { orderDetails } from '../../record/orderDetails';
import type { Id } from '../../record/orderRecord';
import { updateOrder } from '../launch/updateOrder';
import { createInvoiceSuccessHandler } from '../preview/invoiceResult';
import { rowsId } from '../rules/itemRows';
import { type InvoiceAction, prepareInvoice, sendInvoice } from '../sendInvoice';
import { followDispatchMode } from './dependentFields';
import { fillForm, prepareForm } from './formStart';
import { generatePreview, judgeRows, processForm } from './process';
import { rowChanges, showFreightGst, showGst } from './rowChanges';
import { showTotals } from './rowFields';

/** Some bindings open a date's calendar only by its button. */
function openCalendar(form: FormManager): void {
  // If the field isn't drawn or its cell has no such button, the click does nothing.
  const cell = form.findField('INVOICE_DATE')?.getComponentDOM?.() as HTMLElement | undefined;
  cell?.querySelector<HTMLElement>('[data-item-id="vq-caladdon"]')?.click();
}

/**
 * Both kinds of booking differ only in their action. If `sendInvoice` resolves to nothing, no
 * result is handled.
 */
async function book(action: InvoiceAction, form: FormManager): Promise<void> {
  const result = await sendInvoice(action, form);
  if (result) createInvoiceSuccessHandler(result, form);
}

/** The business code of the form in which a seller writes the invoice for a shipment. */
export class InvoiceListener extends FormListener {
  registerHandlers(): void {
    const { fm } = this;
    const onClick = (itemId: string, act: (form: FormManager) => unknown) =>
      fm.registerHandler(VFEC.CLICK, itemId, () => act(fm));
    // Passes on only the value and the row's index. Handlers of fields outside the rows ignore the
    // index.
    const onChange = (itemId: string, act: (value: unknown, index: number) => void) =>
      fm.registerHandler(VFEC.CHANGE, itemId, (_form, _event, _id, value, index) =>
        act(value, index),
      );

    fm.registerHandler(VFEC.PRE_INITIALIZE, prepareForm);
    fm.registerHandler(VFEC.POST_FORM_RENDERER, fillForm);
    // `judgeRows` gets the outcome of the fields' own checks. It can turn a pass into a failure,
    // but not the reverse.
    fm.registerHandler(VFEC.POST_VALIDATE, judgeRows);
    onClick('BACK_BTN', (form) => leaveForm(form, updateOrder));
    onClick('INVOICE_DATE', openCalendar);
    onClick('PROCRESS_BTN', processForm);
    onChange('DISPATCH_MODE', (mode) => followDispatchMode(fm, mode));
    onChange('SUPP_QTY', (quantity) => this.priceSingleItem(quantity));
    // The handlers in this table take the index before the value, so the two are swapped here.
    for (const [itemId, change] of Object.entries(rowChanges)) {
      onChange(itemId, (value, index) => change(fm, index, value));
    }
  }

  massageData(form: FormManager): void {
    prepareInvoice(form);
  }

  generatePreview(form: FormManager): Promise<void> {
    return generatePreview(form);
  }

  generateInvoice(form: FormManager): Promise<void> {
    return book('CREATE_INVOICE', form);
  }

  regenerateInvoice(form: FormManager): Promise<void> {
    return book('REGENRATE_INVOICE', form);
  }

  /**
   * `showGst` reads the taxes from the row itself, so only the index matters and the value has no
   * effect. The same holds for the freight's taxes below.
   */
  calculateGST(form: FormManager, value: unknown, index: number): void {
    showGst(form, index, value);
  }

  calculateFreightGST(form: FormManager, value: unknown, index: number): void {
    showFreightGst(form, index, value);
  }

  calculateTotal(form: FormManager, _value: unknown, index: number): void {
    showTotals(form, index);
  }

  /** Runs with the form as `this`, after its order has changed. */
  handleRefreshEvent(this: FormManager): void {
    // One row is added for each item after the first, so three items add two rows. A single item
    // adds none, and its id is stored for `priceSingleItem`. Without items nothing changes.
    const [first, ...others] = orderDetails.getOrderItems();
    for (const _ of others) this.addNext(rowsId);
    if (first && others.length === 0) this.model.setValue('ITEM_ID', first.id);
  }

  private priceSingleItem(quantity: unknown): void {
    const { model } = this.fm;
    const price = decimalOf(orderDetails.getUnitPrice(model.getValue('ITEM_ID') as Id));
    // The price is multiplied as a decimal, not as a binary float: 0.1 times 3 gives 0.3.
    model.setValue('TOTAL_PRICE', price.times(decimalOf(quantity)).toFixed());
  }
}

registerFormListener('INVOICE_CREATION_FORM', InvoiceListener, 'varnel.form.invoiceCreationForm');
