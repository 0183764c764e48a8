/*
 * Registers the MENU layout by the names of its header and footer.
 */
import { registerTouchLayout } from '../touchLayout';

registerTouchLayout('MENU', { header: 'menuheader', footer: 'menufooter' });
