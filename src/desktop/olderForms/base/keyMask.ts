import { characterMask } from '#forms/checks/characterTypes';

/** The settings with which server screens say which characters a field accepts. */
export interface CharacterSettings {
  /** The name of a type of characters. */
  validationType?: string;
  /** Also accepts spaces. */
  allowSpaces?: boolean;
}

/**
 * The types for long texts and numbers, which have fewer than a line of text. Any other type accepts all characters.
 */
const types = ['alphaNumeric', 'numeric', 'portalSupported'];

/** Returns the pattern for each typed character, if there is one. */
export const keyMask = ({
  validationType = '',
  allowSpaces,
}: CharacterSettings): RegExp | undefined =>
  types.includes(validationType) ? characterMask(validationType, allowSpaces) : undefined;
