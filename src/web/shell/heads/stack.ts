/*
 * Registers the application layout STACK without a dock, and loads its header and footer.
 */
import { registerApplicationLayout } from '#kit/layouts/applicationLayouts';
import './edges';

registerApplicationLayout('STACK', undefined, { appDockEnabled: false });
