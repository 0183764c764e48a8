/*
 * Checks which warning the flags of a bank account lead to, if any.
 */
import { expect, it } from 'vitest';
import { accountWarning } from './bankAccount';

const sound = {
  validBankDetails: 'YES',
  multiPrimAcnt: 'NO',
  sellerPfmsCode: 'P1',
  pfmsBankStatus: 'Verified',
  paymentAttemptStatus: '',
};

// Rows three and four each match two rules, and the earlier rule wins. A flag that is left out
// gives no warning, while an empty sellerPfmsCode does.
it.each([
  [sound, undefined],
  [{}, undefined],
  [{ ...sound, validBankDetails: 'NO', multiPrimAcnt: 'YES' }, 'ERR_PRMRY_BNK_ACNT'],
  [{ multiPrimAcnt: 'YES', sellerPfmsCode: '' }, 'ERR_MULTI_PRIM_ACNT'],
  [{ ...sound, sellerPfmsCode: '' }, 'ERR_ACNT_PFMS_NOT_VERIFIED'],
  [{ ...sound, pfmsBankStatus: 'Failed' }, 'ERR_ACNT_PFMS_STATUS'],
  [{ pfmsBankStatus: 'Pending', paymentAttemptStatus: 'Failed' }, 'ERR_ACNT_PAYMENT_STATUS'],
  [{ ...sound, paymentAttemptStatus: 'Failed' }, undefined],
])('an account with %j gives the warning %s', (flags, key) => {
  expect(accountWarning(flags)?.key).toBe(key);
});
