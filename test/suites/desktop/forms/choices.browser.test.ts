/*
 * Runs the shared field cases for choices on the desktop.
 */
import { describeFields } from '../../forms/fields/suite';
import { choices } from '../../forms/fields/table/choices';
import { desktop } from './driver';

describeFields(desktop, choices);
