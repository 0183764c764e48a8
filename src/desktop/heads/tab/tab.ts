/*
 * Registers the layout TAB, on import, as one with a tab strip.
 */
import { registerDesktopLayout } from '../desktopLayout';

registerDesktopLayout('TAB', { hasTabStrip: true });
