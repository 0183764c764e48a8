/*
 * Registers the layout MENU, on import, as one with a workspace dock.
 */
import { registerDesktopLayout } from '../desktopLayout';

registerDesktopLayout('MENU', { hasWorkspaceDock: true });
