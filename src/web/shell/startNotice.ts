import { startFailure } from '#device/startUp/startFailure';
import { elementWithId } from '#kit/document/markup/controls';
import './startNotice.css';

const notice = elementWithId('START_FAILURE');

/**
 * Another firm's page around the app stays in use when the app doesn't start, and the user may be typing there. So the
 * notice stands in the app's place and takes no focus.
 */
if (notice) {
  startFailure.show = (tryAgain) => {
    notice.querySelector('button')?.addEventListener('click', tryAgain);
    notice.setAttribute('open', '');
    elementWithId('CONTENT_DIV')?.prepend(notice);
  };
}
