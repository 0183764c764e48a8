import { ajax } from '#core/server/ajax';
import { keepAlive } from '#device/login/runningSession';

/** In milliseconds. Servers end a session that is silent for longer, often after half an hour. */
const longestSilence = 5 * 60_000;

let lastRequest = Date.now();

/**
 * Someone may type for a long time without a request, such as the log of a whole week. The server would take them for
 * idle, and everything they have entered would be lost with the session. If this request is lost, another one follows. If
 * the session has ended all the same, the user's next step tells them. Meanwhile the page isn't masked, so that it takes
 * every letter.
 */
function tellServer(): void {
  if (Date.now() - lastRequest < longestSilence) return;
  ajax({ ...keepAlive(), keepsToken: true, syncMode: false });
}

document.addEventListener('ajaxStart', () => {
  lastRequest = Date.now();
});
document.addEventListener('input', tellServer, { capture: true, passive: true });
