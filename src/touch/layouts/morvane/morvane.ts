import { registerTouchLayout } from '../touchLayout';

registerTouchLayout('MORVANE', {
  header: 'menuheader',
  footer: 'menufooter',
  landingPage: 'morvane-sample-landing-page',
  appDockEnabled: false,
});
