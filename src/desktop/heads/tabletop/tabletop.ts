/*
 * Registers the layout TABLETOP, on import, as one with a workspace dock.
 */
import { registerDesktopLayout } from '../desktopLayout';

registerDesktopLayout('TABLETOP', { hasWorkspaceDock: true });
