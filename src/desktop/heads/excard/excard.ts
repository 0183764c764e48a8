/*
 * Registers the EXCARD layout without options, so its workspaces get the class 'hide-header'.
 */
import { registerDesktopLayout } from '../desktopLayout';

registerDesktopLayout('EXCARD');
