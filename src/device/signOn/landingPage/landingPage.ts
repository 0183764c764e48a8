import { runSafely } from '#core/log/runSafely';
import { tellStartFailure } from '../../startUp/startFailure';
import { doLogin } from '../signOn';
import { startCarousel } from './carousel';
import { chooseServer } from './chooseServer';
import { closeMenusBehindUser } from './menus';
import { openPublicPages } from './publicPages';
import { showEnding } from './sessionEnding';
import './landingPage.css';

runSafely(() => localStorage.setItem('theme', 'fulfilment'));
try {
  chooseServer();
  openPublicPages();
} catch (error) {
  tellStartFailure(error);
}
showEnding();
closeMenusBehindUser();
startCarousel(document.querySelector('.carousel') as HTMLElement);
document.querySelector('#PROCEED_TO_LOGIN')?.addEventListener('click', doLogin);

// The prompt for the server's address calls this on every page. This page need not change.
globalThis.loadLoginPage = () => {};
