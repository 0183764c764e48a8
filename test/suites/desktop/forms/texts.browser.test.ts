/*
 * Runs the shared field cases for texts and the copied cases on the desktop.
 */
import { copiedCases } from '../../forms/fields/copiedCases';
import { describeFields } from '../../forms/fields/suite';
import { texts } from '../../forms/fields/table/texts';
import { desktop } from './driver';

describeFields(desktop, texts);
copiedCases(desktop);
