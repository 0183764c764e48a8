/*
 * Registers the CARD layout, whose landing page is the CARDMASTER component.
 */
import { registerTouchLayout } from '../touchLayout';

registerTouchLayout('CARD', {
  header: 'cardheader',
  footer: 'cardfooter',
  landingPage: 'CARDMASTER',
});
