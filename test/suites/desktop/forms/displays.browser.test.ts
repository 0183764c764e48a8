/*
 * Runs the shared field cases for displays on the desktop.
 */
import { describeFields } from '../../forms/fields/suite';
import { displays } from '../../forms/fields/table/displays';
import { desktop } from './driver';

describeFields(desktop, displays);
