/*
 * Registers the APP desktop layout as one with a workspace dock.
 */
import { registerDesktopLayout } from '../desktopLayout';

registerDesktopLayout('APP', { hasWorkspaceDock: true });
