/*
 * Shows a one-time hint about swiping over the details of an incident. A cookie records that the
 * user has seen it, and both a tap and the back key end the hint through endGuide, which sets that
 * cookie.
 */
import { letWindowsTakeBackKey } from '#device/lifeCycle/backKey';
import { partWithId } from '#kit/document/elements/partWithId';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { ownText } from '../../common/values/ownText';
import './guide.css';

declare global {
  var showGuideMask: typeof showGuide;
  var setGuideCookie: typeof endGuide;
}

const cookie = 'incident_visited';
/**
 * In seconds, as max-age expects: 31,536,000.
 */
const year = 365 * 24 * 60 * 60;

/**
 * Browsers separate cookies with a semicolon and a space, so a name may start with a space until
 * it is trimmed.
 */
const isKnown = (): boolean =>
  document.cookie.split(';').some((one) => one.split('=')[0]?.trim() === cookie);

/**
 * Removes the overlay without setting the cookie, so the guide can appear again later.
 */
export function hideGuide(): void {
  partWithId('inc_overlay').remove();
}

function endGuide(): void {
  // biome-ignore lint/suspicious/noDocumentCookie: Old web views lack the newer interface.
  document.cookie = `${cookie}=true; max-age=${year}; path=/; SameSite=Lax`;
  hideGuide();
}

/** Tells the user once that swipes lead from incident to incident. */
function showGuide(): void {
  if (isKnown()) return;
  // A second call before the user has confirmed would otherwise leave two overlays with the same
  // id.
  hideGuide();
  const overlay = $(`
    <div id="inc_overlay" class="inc_swipe_img">
      <div class="inc_guide">
        <p class="guide_text"></p>
        <button type="button" id="inc_swipe_btn" class="inc_swipe_btn"></button>
      </div>
    </div>`);
  overlay.find('p').text(ownText('Swipe left/Right to view incidents'));
  overlay.find('button').text(ownText('Got it'));
  overlay.on('click', onFirstTap(endGuide)).appendTo(partWithId('CONTENT_DIV'));
  overlay.find('button').trigger('focus');
}

letWindowsTakeBackKey(() => {
  const isOpen = partWithId('inc_overlay').length > 0;
  if (isOpen) endGuide();
  return isOpen;
});

export { showGuide as showGuideMask };

Object.assign(globalThis, { showGuideMask: showGuide, setGuideCookie: endGuide });
