/*
 * Draws the header and the footer of the page, and registers the two functions that do so instead
 * of finished elements. The header gets a line with logo, user name and log-out button, above a
 * navigation and a list that are still empty.
 */
import { VLHFR } from '#core/registries/handlerRegistries';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { userName } from '#kit/session/userName';
import './contents.css';

function drawHeader(): HTMLElement {
  const logOut = $('<button>', {
    type: 'button',
    class: 'btn-default',
    text: frameworkText('LBL_LOGOUT', 'Log out'),
  });
  // The function logoutUser is looked up at the tap, so it may be set after the header is drawn.
  // Until then a tap does nothing.
  logOut.on(
    'click',
    onFirstTap(() => vq.logoutUser?.()),
  );
  const line = $('<div>', { class: 'vq-web-head__line' }).append(
    $('<img>', { src: 'pictures/logo.svg', alt: 'Zav' }),
    $('<span>', { class: 'vq-web-head__user', text: userName() }),
    logOut,
  );
  const header = $('<div>', { class: 'vq-web-head' });
  header.append(
    line,
    $('<nav>', { class: 'subNav side-scroller' }),
    $('<ol>', { class: 'CRUMBS' }),
  );
  return header[0] as HTMLElement;
}

const drawFooter = (): HTMLElement =>
  $('<p>', { class: 'vq-web-foot', text: frameworkText('LBL_COPYRIGHTS') })[0] as HTMLElement;

// They draw only when the page wants them: the texts may come later than this file.
VLHFR.registerContent('jqui', 'header', drawHeader);
VLHFR.registerContent('jqui', 'footer', drawFooter);
