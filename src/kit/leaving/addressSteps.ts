import { holdForAnswer } from '#core/leaving/sentParts';
import { vq } from '#core/root';
import { ownGlobal } from '#core/values/ownGlobal';
import { letWindowsTakeBackKey } from '#device/lifeCycle/backKey';
import { hasJustAsked } from '#forms/containers/cancelQuestion';
import { holdSteps } from '../document/history/historySteps';
import type { HistoryStep } from '../document/history/stepRules';
import { elementWithId } from '../document/markup/controls';
import { textOfHash } from '../layouts/addressCipher';
import { type AddressPairs, readPairs, saySame } from '../layouts/addressPairs';
import { askOnce } from './leavePart';

const pairsAt = (address: string): AddressPairs => readPairs(textOfHash(new URL(address).hash));

type AddressStep = Omit<HistoryStep, 'isFromSpare'>;

/** Returns whether the user stays where they are for now, because the step to another address would cost them something. */
function isHeldByForm({ from, to, stepsBack, goOn }: AddressStep): boolean {
  const { POPUP_ID: popupId, ...screen } = pairsAt(from);
  const { POPUP_ID: nextPopupId, ...nextScreen } = pairsAt(to);
  // On touch screens the address names the open pop-up, and a step that only closes that keeps the screen. The entry
  // before it may name another workspace, since the cards open one without the address.
  const keepsScreen = (popupId && stepsBack === 1) || saySame(screen, nextScreen);
  if (keepsScreen && popupId === nextPopupId) return false;
  const popup = keepsScreen ? elementWithId(popupId ?? '') : undefined;
  if (popup === null) return false;
  return holdForAnswer(popup) || askOnce(goOn, popup);
}

holdSteps(isHeldByForm);
const isFirst = true;
holdSteps(hasJustAsked, isFirst);

/**
 * The user may also enter an address of the app in the browser, which the desktop doesn't follow. An older browser doesn't
 * report that before it is done.
 */
ownGlobal('navigation')?.addEventListener('navigate', (event) => {
  const { destination, navigationType, userInitiated, cancelable } = event;
  const isEntered = userInitiated && navigationType !== 'traverse' && vq.HashManager !== undefined;
  if (!isEntered || !cancelable || !destination.sameDocument) return;
  const goOn = () => navigation.navigate(destination.url);
  if (isHeldByForm({ from: location.href, to: destination.url, stepsBack: -1, goOn })) {
    event.preventDefault();
  }
});

// Where no step back leads to another screen, the phone's key would ask whether to log out.
letWindowsTakeBackKey(() => holdForAnswer());
