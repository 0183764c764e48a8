import { amountMask, VFVR } from '#core/registries/validationTypes';
import { VRB } from '#core/texts/resourceBundle';

export const emailPattern = /^[A-Za-z\d][\w.-]*@[A-Za-z\d][A-Za-z\d.-]*\.[A-Za-z]{2,}$/;

const builtInTypes: [name: string, mask: RegExp, whole: RegExp, textKey: string][] = [
  ['EMAIL', /[\w.@-]/, emailPattern, 'ERR_INVALID_EMAIL'],
  ['AMOUNT', amountMask, /^-?\d+(\.\d+)?$/, 'ERR_INVALID_AMOUNT'],
  // Business code validates quantities, so it must also get the invalid ones.
  ['QUANTITY', amountMask, /^[\d.-]+$/, 'ERR_INVALID_NUMBER'],
  ['POSITIVE', /[\d.]/, /^\d+(\.\d+)?$/, 'ERR_INVALID_AMOUNT'],
  ['DECIMAL', /[\d.]/, /^\d+(\.\d+)?$/, 'ERR_INVALID_DECIMAL_NUMBER'],
  ['NUMBER', /\d/, /^\d+$/, 'ERR_INVALID_NUMBER'],
  ['NUMERIC', /\d/, /^\d+$/, 'ERR_INVALID_NUMBER'],
  ['ALPHANUMERIC', /[A-Za-z\d]/, /^[A-Za-z\d]*$/, 'ERR_INVALID_FIELD'],
  ['DATE', /[\d/]/, /^\d{2}\/\d{2}\/\d{4}$/, 'ERR_INVALID_DATE'],
  ['ALPHANUMERICSPL', /[\w,./-]/, /^[\w,./-]*$/, 'ERR_INVALID_FIELD'],
  ['PORTALSUPPORTED', /[^<>;{}()!=&'"]/, /^[^<>;{}()!=&'"]*$/, 'ERR_INVALID_FIELD'],
];

/** The messages are looked up only once, so a bundle that loads later does not change them. */
export function registerBuiltInTypes(): void {
  for (const [name, mask, whole, textKey] of builtInTypes) {
    VFVR.addToRegistry(name, mask, VRB.getFWBundleValue(textKey), whole);
  }
}

registerBuiltInTypes();
