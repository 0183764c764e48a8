/*
 * Registers the CARD layout, whose landing page selects 'CARDMASTER' as its master.
 */
import { registerDesktopLayout } from '../desktopLayout';

registerDesktopLayout('CARD', { hasLandingPage: true });
