import { isEmpty } from '#core/values/kinds';
import { moneyValues } from '../../common/templateHelpers/money';
import type { OrderDialog } from '../dialog/orderDialog';
import type { OrderStep } from '../dialog/orderStep';
import { billingAddresses } from '../invoice/billingAddresses';
import { readViewAnswer } from '../requests/answers';
import { showFailure } from '../requests/showFailure';
import { askTaxes } from './askTaxes';
import { type ChargeBreakdown, chargeBreakdown } from './chargeBreakdown';

/** The ids of the elements with the figures that depend on the address. */
const figures: Record<string, keyof ChargeBreakdown> = {
  popUpPercCharge: 'PERCENTAGE_CHARGE',
  popUpTranCharge: 'TRANSACTION_CHARGE',
  popUpPercCGST: 'PERCENTAGE_CSGT',
  popUpTranCGST: 'TRANSACTION_CGST',
  popUpPercSGST: 'PERCENTAGE_SGST',
  popUpTranSGST: 'TRANSACTION_SGST',
  popUpPercIGST: 'PERCENTAGE_IGST',
  popUpTranIGST: 'TRANSACTION_IGST',
  popUpTotalTranCharge: 'TOTAL_TRANSACTION_CHARGE',
};

/** Lets the seller choose the billing address for the charge, since the taxes depend on its state. */
export class BillingChoice {
  /** The step gets address and amount as soon as the window shows the amounts for the chosen address. */
  constructor(
    private readonly step: OrderStep,
    private readonly dialog: OrderDialog,
    private readonly onChange: (isPayable: boolean) => void,
  ) {
    const choice = this.find('#paymentDialogBillingAddress') as JQuery<HTMLSelectElement>;
    choice.on('change', ({ currentTarget }) => void this.change(currentTarget));
  }

  private async change(choice: HTMLSelectElement): Promise<void> {
    const { value } = choice;
    const address = billingAddresses()[Number(value)];
    this.take(undefined);
    this.find('#paymentDialogGstin').text(address ? String(address.gstin ?? '') : '--');
    if (!address) return;
    const answer = await askTaxes(this.step.orderNo, address.state);
    // Meanwhile the seller may have chosen another address, or closed the window.
    if (!answer || !choice.isConnected || choice.value !== value) return;
    const taxes = readViewAnswer(answer);
    if (isEmpty(taxes) || taxes.responseCode === 'FAIL') {
      showFailure(taxes, 'Error While fetching tax details.');
      return;
    }
    const breakdown = chargeBreakdown(taxes);
    for (const [id, name] of Object.entries(figures)) {
      const figure = breakdown[name];
      const isRate = name.startsWith('PERCENTAGE');
      this.find(`#${id}`).text(isRate ? figure : moneyValues.amount(figure));
    }
    this.take({ amount: breakdown.TOTAL_TRANSACTION_CHARGE, billingAddress: address });
  }

  private take(bill?: Required<Pick<OrderStep, 'billingAddress' | 'amount'>>): void {
    this.step.billingAddress = bill?.billingAddress;
    this.step.amount = bill?.amount;
    this.find('.breakupTable, .showOnAddressSelection').prop('hidden', !bill);
    this.onChange(bill !== undefined);
  }

  private find(selector: string): JQuery {
    return this.dialog.frame.find(selector);
  }
}
