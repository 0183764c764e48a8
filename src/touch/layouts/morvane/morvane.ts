/*
 * Registers the MORVANE layout with its own landing page and no app dock.
 */
import { registerTouchLayout } from '../touchLayout';
import './footer';
import './masters';

registerTouchLayout('MORVANE', {
  header: 'menuheader',
  footer: 'menufooter',
  landingPage: 'morvane-sample-landing-page',
  appDockEnabled: false,
});
