/*
 * Registers the EXCARD layout, which names the same footer as CARD.
 */
import { registerTouchLayout } from '../touchLayout';

registerTouchLayout('EXCARD', { header: 'excardheader', footer: 'cardfooter' });
