import { bundleText } from '#core/texts/bundleText';
import type { LookupDescription } from '../../lookups/lookup';
import type { Component } from '../../toolkit/base/component';
import { bundleOf } from '../base/memberTexts';

/** The screens of the server give their lookups these. */
export interface LookupSettings {
  bundleKey?: string;
  /** Names the button's text. With "LBL_LOOKUP" the button opens the list. */
  buttonTextKey?: string;
  /** Runs at each press, on the lookup. Its answer can keep the list closed. */
  handler?(): unknown;
  lookupMetadata?: LookupDescription;
}

/** A button whose key has no text stays empty. */
export const buttonTextOf = (lookup: Component & LookupSettings): string =>
  bundleText(bundleOf(lookup, 'lookup'), lookup.buttonTextKey ?? '');

/** Does what the screen has for the button, and then returns the list that is to open, if any. */
export function pressLookup<Lookup extends Component & LookupSettings>(
  lookup: Lookup,
): Lookup['lookupMetadata'] {
  const { id, buttonTextKey, lookupMetadata } = lookup;
  const isWanted = lookup.handler ? lookup.handler() : true;
  if (buttonTextKey !== 'LBL_LOOKUP' || !isWanted || !lookupMetadata) return undefined;
  lookupMetadata.lookupId = id;
  return lookupMetadata;
}
