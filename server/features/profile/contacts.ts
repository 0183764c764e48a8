/** Hides all but the last four digits. */
export const maskNumber = (number = ''): string => number.replace(/.(?=.{4})/g, 'X');

/** Hides all but the first two letters and the domain. The mask is no valid address. */
const maskMail = (mail = ''): string => mail.replace(/(?<=..).(?=.*@)/g, '*');

/** The fields that the server masks. They are also in `dataVal1`, under the given name. */
export const contacts = [
  { itemId: 'MOBILE_NUM', name: 'mobileNumber', mask: maskNumber },
  { itemId: 'ALTERNATIVE_MOB_NUM', name: 'useraltmobile', mask: maskNumber },
  { itemId: 'EMAIL_ID_FLD', name: 'emailAddress', mask: maskMail },
  { itemId: 'ALTERNATE_EMAIL', name: 'u_alt_email', mask: maskMail },
];
