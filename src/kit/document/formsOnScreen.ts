import { finishTyping } from '#core/events/finishTyping';
import { askToCancel } from '#forms/containers/cancelQuestion';
import {
  giveUp,
  isBooking,
  type StandingForm,
  standingForms,
  unsentForms,
} from '#forms/submission/standingForms';
import { textOfHash } from '../layouts/addressCipher';
import { type AddressPairs, readPairs, saySame } from '../layouts/addressPairs';
import { guardSteps } from '../layouts/leaving';
import { controlAt, isTextPart } from './markup/controls';

/** The widget around a form, in each binding. It may have buttons of the form. */
const widget = '[data-widgetid], [data-item-type="multi-view"], .app-Container, .wux-app';
/** The drawer with the workspaces has this role, too: a popover at the desk, and a panel on touch screens. */
const window = '[role="dialog"]:not([popover], .page-panel), dialog';

/** The desktop has a component in place of the element. Until it is drawn, the form is nowhere on the page. */
function elementOf(form: StandingForm): Element | null {
  const view = form.getFormView() as Element | { element?: Element };
  return view instanceof Element ? view : (view.element ?? null);
}

const isAtForm = (target: Element): boolean =>
  standingForms().some((form) => elementOf(form)?.closest(widget)?.contains(target));

/**
 * What follows a press at a form or in a window is up to business code, which may go on to another screen when the
 * form has been sent. What follows any other press is a step of the user's own, and so is a link that somebody else has
 * written into a text there.
 */
let isUsersStep = false;

addEventListener(
  'click',
  ({ isTrusted, target }) => {
    if (!isTrusted || !(target instanceof Element)) return;
    const link = target.closest('a[href]');
    const isLinkInText = link !== null && isTextPart(link);
    isUsersStep = isLinkInText || (!controlAt(target, window) && !isAtForm(target));
  },
  true,
);

function askBefore(step: () => void, part?: Element): boolean {
  finishTyping();
  const lost = unsentForms().filter((form) => !part || part.contains(elementOf(form)));
  if (lost.length === 0) return false;
  askToCancel(() => {
    giveUp(lost);
    step();
  }, lost);
  return true;
}

guardSteps((step, part, isOwnStep = isUsersStep) => isOwnStep && askBefore(step, part));

const pairsAt = (address: string): AddressPairs => readPairs(textOfHash(new URL(address).hash));

/** Steps back and forward in the browser. An older one doesn't report them before they are done. */
globalThis.navigation?.addEventListener('navigate', (event) => {
  const { destination, navigationType, cancelable } = event;
  if (navigationType !== 'traverse' || !cancelable || !destination.sameDocument) return;
  const { POPUP_ID: popupId, ...screen } = pairsAt(location.href);
  const { POPUP_ID: nextPopupId, ...nextScreen } = pairsAt(destination.url);
  // On touch screens the address names the open pop-up, and a step that only closes that keeps the screen. The entry
  // before it may name another workspace, since the cards open one without the address.
  const isOneBack = destination.index + 1 === navigation.currentEntry?.index;
  const keepsScreen = (popupId && isOneBack) || saySame(screen, nextScreen);
  if (keepsScreen && popupId === nextPopupId) return;
  const popup = keepsScreen ? document.getElementById(popupId ?? '') : undefined;
  if (popup === null) return;
  const goOn = () => navigation.traverseTo(destination.key);
  if (isBooking() || askBefore(goOn, popup)) event.preventDefault();
});
