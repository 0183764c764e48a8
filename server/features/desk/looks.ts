/*
 * Changes a user's settings for each entry of the menu "Look". An entry is a function from the
 * present settings to the fields that change, and the action merges these into the stored
 * settings. The keys are also the ids from which the menu is built.
 */
import type { Action } from '../../core/feature';
import type { Settings } from '../../core/startUp/preferences';
import { RequestFault } from '../../core/transport/requestFault';

type Change = (settings: Settings) => Settings;

const frame =
  (setApplicaionLayout: string): Change =>
  () => ({ setApplicaionLayout });

/**
 * A flag may be stored as a boolean or as "Y"; anything else, such as "N" or a missing value,
 * counts as off.
 */
const isOn = (value: unknown) => value === true || value === 'Y';

/** The entries of the menu "Look", each with its changes of the user's settings. */
export const looks: Record<string, Change> = {
  FRAME_TAB: frame('TAB_DOCK'),
  FRAME_CARD: frame('CARD'),
  FRAME_EXCARD: frame('EXCARD'),
  FRAME_APP: frame('APP'),
  FRAME_TABLETOP: frame('TABLETOP'),
  FRAME_MENU: frame('MENU'),
  LOOK_RTL: ({ setLangDirectionRTL }) => ({ setLangDirectionRTL: !setLangDirectionRTL }),
  LOOK_LINEAR_TOOLS: ({ setToolsAsLinearFlag }) => ({
    setToolsAsLinearFlag: isOn(setToolsAsLinearFlag) ? 'N' : 'Y',
  }),
  LOOK_RESIZABLE: ({ setLayoutResize }) => ({ setLayoutResize: !isOn(setLayoutResize) }),
};

/** The page then reloads, and starts with the changed settings. */
export const changeLook: Action = ({ LOOK = '' }, { settings }) => {
  // Looks only at the table's own keys, so a name like "toString" is refused too.
  const change = Object.hasOwn(looks, LOOK) ? looks[LOOK] : undefined;
  if (!change) throw new RequestFault('There is no such look.');
  // Changes the user's settings object in place; fields that the look doesn't return keep their
  // values.
  Object.assign(settings, change(settings));
  return { STATUS: 'SUCCESS' };
};
