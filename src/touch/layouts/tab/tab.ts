/*
 * Registers the TAB layout with a header and names no footer.
 */
import { registerTouchLayout } from '../touchLayout';
import './tabHeader';

registerTouchLayout('TAB', { header: 'tabheader' });
