import type { Agenda } from './agenda';
import type { Order } from './order';
import { nameOf } from './orderState';
import { done, type Outcome, refused } from './outcome';

/** The bank that has issued a guarantee, as the seller has entered it. */
export interface IssuingBank {
  issuer_bank_name: string;
  issuer_bank_branch: string;
  issuer_bank_IFSC: string;
  issuer_bank_manager_name: string;
  issuer_bank_manager_email: string;
}

const SAMPLE_BANK: IssuingBank = {
  issuer_bank_name: 'Example Bank',
  issuer_bank_branch: 'Mill Road, Nagpur',
  issuer_bank_IFSC: 'EXMP0000002',
  issuer_bank_manager_name: 'L. Menon',
  issuer_bank_manager_email: 'manager@example.org',
};

const needsNone = (order: Order) =>
  order.isBidEpbgEnable === 'No' ? `${nameOf(order)} needs no bank guarantee.` : undefined;

/** The guarantees that some contracts need, until the bank has confirmed them. */
export class ContractGuarantees {
  readonly #agenda: Agenda;
  readonly #banks = new Map<string, IssuingBank>();

  constructor(agenda: Agenda) {
    this.#agenda = agenda;
  }

  /** Prepares the document. From then on, the seller can verify the guarantee. */
  download(order: Order): Outcome {
    const refusal = needsNone(order);
    if (refusal) return refused(refusal);
    if (order.isBidEpbgEnable === 'Yes') order.isBidEpbgEnable = 'downloaded';
    return done('The bank guarantee is ready.');
  }

  verify(order: Order, bank: IssuingBank): Outcome {
    const refusal = needsNone(order) ?? this.#refusalToVerify(order);
    if (refusal) return refused(refusal);
    this.#banks.set(order.number, bank);
    order.is_bidEpbg_issuer_Detail_filled = 'Yes';
    order.isBidEpbgEnable = 'pending';
    this.#agenda.plan(() => {
      order.isBidEpbgEnable = 'verified';
    });
    return done('Details submitted. In the sample the bank verifies them in 15 seconds.');
  }

  /** For guarantees that were verified before the sample's start, this bank is used. */
  issuingBankOf(order: Order): IssuingBank | undefined {
    const isTold = order.is_bidEpbg_issuer_Detail_filled === 'Yes';
    return isTold ? (this.#banks.get(order.number) ?? SAMPLE_BANK) : undefined;
  }

  #refusalToVerify(order: Order): string | undefined {
    if (order.isBidEpbgEnable === 'Yes') return 'Please download the bank guarantee first.';
    const isTold = order.is_bidEpbg_issuer_Detail_filled === 'Yes';
    return isTold ? 'The details of this bank guarantee are submitted already.' : undefined;
  }
}
