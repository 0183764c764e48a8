/*
 * Registers the APP layout with its header and footer, without side panel.
 */
import { registerTouchLayout } from '../touchLayout';

registerTouchLayout('APP', { header: 'appheader', footer: 'appfooter', hasSidePanel: false });
