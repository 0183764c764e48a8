/*
 * Runs the shared field cases for numbers on the desktop.
 */
import { describeFields } from '../../forms/fields/suite';
import { numbers } from '../../forms/fields/table/numbers';
import { desktop } from './driver';

describeFields(desktop, numbers);
