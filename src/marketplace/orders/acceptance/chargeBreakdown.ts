import { amountText, decimalOf } from '../../common/values/decimals';
import { ownCharge } from '../payment/ownCharge';
import type { PlacedOrder } from './placedOrder';

/** The seller's charge for a contract, with rates in per cent and amounts with two decimals. */
export type ChargeBreakdown = ReturnType<typeof chargeBreakdown>;

type Taxes = Record<string, unknown>;

interface OwnFigures {
  /** The rate of the charge if the server sends none. */
  usualRate?: string;
  /** The amounts if the server sends none. */
  charge?: unknown;
  tax?: unknown;
  total?: unknown;
}

/** Reads the server's answer about taxes, in which rates are fractions. */
export function chargeBreakdown(taxes: Taxes, own: OwnFigures = {}) {
  const percent = (rate: unknown) => decimalOf(rate).times(100).toString();
  return {
    PERCENTAGE_CHARGE: percent(taxes.PERCENTAGE_CHARGE || own.usualRate),
    // The server has always written the rate of the central tax in this way.
    PERCENTAGE_CSGT: percent(taxes.PERCENTAGE_CSGT),
    PERCENTAGE_SGST: percent(taxes.PERCENTAGE_SGST),
    PERCENTAGE_IGST: percent(taxes.PERCENTAGE_IGST),
    PERCENTAGE_CESS: percent(taxes.PERCENTAGE_CESS),
    TRANSACTION_CHARGE: amountText(taxes.TRANSACTION_CHARGE || own.charge),
    TRANSACTION_CGST: amountText(taxes.TRANSACTION_CGST),
    TRANSACTION_SGST: amountText(taxes.TRANSACTION_SGST),
    TRANSACTION_IGST: amountText(taxes.TRANSACTION_IGST),
    TRANSACTION_CESS: amountText(taxes.TRANSACTION_CESS),
    TRANSACTION_GST: amountText(own.tax),
    TOTAL_TRANSACTION_CHARGE: amountText(taxes.TOTAL_TRANSACTION_CHARGE || own.total),
    BANK_TRANSACTION_ID: String(taxes.BANK_TRANSACTION_ID || ''),
  };
}

/** While the order waits for the bank guarantee, the app itself computes the amounts that it has to cover. */
export function firstBreakdown(taxes: Taxes, { wfStatus, totalValue }: PlacedOrder) {
  const isGuaranteed = wfStatus.toLowerCase() === 'waitingforepbgconfirmation';
  return chargeBreakdown(taxes, {
    usualRate: '0.005',
    ...(isGuaranteed && ownCharge(totalValue)),
  });
}
