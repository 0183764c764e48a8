import { characterMask } from '#forms/checks/characterTypes';

/** Server screens say with these which characters a field takes. */
export interface CharacterSettings {
  /** Names a type of characters. */
  validationType?: string;
  /** Adds the space to them. */
  allowSpaces?: boolean;
}

/** Long texts and numbers have fewer types than a line of text. Any other lets all characters pass. */
const types = ['alphaNumeric', 'numeric', 'portalSupported'];

/** Returns what each typed character has to match, if anything. */
export const keyMask = ({
  validationType = '',
  allowSpaces,
}: CharacterSettings): RegExp | undefined =>
  types.includes(validationType) ? characterMask(validationType, allowSpaces) : undefined;
