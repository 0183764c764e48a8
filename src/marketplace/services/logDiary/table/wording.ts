import { htmlEncode } from '#core/values/texts';
import { noteScreen } from '#workspace/utilities/noteScreen';
import { ownMarkup } from '../../../common/values/ownText';
import { serviceStore } from '../../serviceStore';

/** Completes a message about one contract's log. */
export type Wording = (message: string) => string;

const chosenContract = () => serviceStore.SELECTED_ORDER?.contract?.number;

/**
 * Call this before a wait. Once the user has gone on to another screen or contract, the message names the contract whose
 * log was on show now.
 */
export function noteContract(): Wording {
  const isStillHere = noteScreen();
  const contract = chosenContract();
  return (message) => {
    const isOnShow = isStillHere() && chosenContract() === contract;
    return isOnShow || !contract ? message : `${htmlEncode(contract)} - ${ownMarkup(message)}`;
  };
}
