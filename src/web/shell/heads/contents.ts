import { VLHFR } from '#core/registries/handlerRegistries';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { preferences } from '#metadata/preferences/preferences';
import './contents.css';

const logout = $('<button>', {
  type: 'button',
  class: 'vq-web-head__logout',
  text: frameworkText('LBL_LOGOUT', 'Log out'),
}).on('click', () => vq.logoutUser?.());

const header = $('<div>', { class: 'vq-web-head' }).append(
  $('<div>', { class: 'vq-web-head__line' }).append(
    $('<img>', { src: 'pictures/logo.svg', alt: 'Zav' }),
    $('<span>', { class: 'vq-web-head__user', text: preferences.getLoggedInUserName() ?? '' }),
    logout,
  ),
  $('<nav>', { class: 'subNav' }),
  $('<ol>', { class: 'CRUMBS' }),
);

const footer = $('<p>', { class: 'vq-web-foot', text: frameworkText('LBL_COPYRIGHTS') });

VLHFR.registerContent('jqui', 'header', header[0]);
VLHFR.registerContent('jqui', 'footer', footer[0]);
