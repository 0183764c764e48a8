/*
 * Runs the shared binding suite with the driver of the desktop.
 */
import { describeBinding } from '../binding/suite';
import { desktopDriver } from './driver';

describeBinding(desktopDriver);
