/*
 * Registers the TABLETOP layout, which has no side panel.
 */
import { registerTouchLayout } from '../touchLayout';

registerTouchLayout('TABLETOP', {
  header: 'tabletopheader',
  footer: 'tabletopfooter',
  hasSidePanel: false,
});
