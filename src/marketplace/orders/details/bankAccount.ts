/** The server's flags for the seller's bank account. A screen may leave out any of them. */
export interface AccountFlags {
  validBankDetails?: string;
  multiPrimAcnt?: string;
  sellerPfmsCode?: string;
  pfmsBankStatus?: string;
  paymentAttemptStatus?: string;
}

interface Warning {
  /** The key of the text in the bundle "fulfilment". */
  key: string;
  fallback: string;
}

const wrongAccount =
  'The bank account specified by you in seller profile is incorrect. Please update your profile with a correct bank account.';

const warnings: [holds: (flags: AccountFlags) => boolean, key: string, fallback: string][] = [
  [
    ({ validBankDetails }) => validBankDetails === 'NO',
    'ERR_PRMRY_BNK_ACNT',
    'You have not specified a Primary bank account in your Seller profile.Inconsistency in Bank account may lead to delay in Payment.',
  ],
  [
    ({ multiPrimAcnt }) => multiPrimAcnt === 'YES',
    'ERR_MULTI_PRIM_ACNT',
    'You have specified multiple bank accounts as primary bank account.Inconsistency in Bank account may lead to delay in Payment.',
  ],
  [
    ({ sellerPfmsCode }) => sellerPfmsCode === '',
    'ERR_ACNT_PFMS_NOT_VERIFIED',
    'The bank account specified by you in Seller profile is not verified. Please verify your bank account from your profile.',
  ],
  [({ pfmsBankStatus }) => pfmsBankStatus === 'Failed', 'ERR_ACNT_PFMS_STATUS', wrongAccount],
  [
    ({ pfmsBankStatus, paymentAttemptStatus }) =>
      pfmsBankStatus === 'Pending' && paymentAttemptStatus === 'Failed',
    'ERR_ACNT_PAYMENT_STATUS',
    wrongAccount,
  ],
];

/** Returns the first fault of the account that may delay a payment. */
export function accountWarning(flags: AccountFlags): Warning | undefined {
  const [, key, fallback] = warnings.find(([holds]) => holds(flags)) ?? [];
  return key && fallback ? { key, fallback } : undefined;
}
