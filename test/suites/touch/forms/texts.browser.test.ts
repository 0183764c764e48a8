/*
 * Runs the shared field cases for texts and the copied cases with the touch driver.
 */
import { copiedCases } from '../../forms/fields/copiedCases';
import { describeFields } from '../../forms/fields/suite';
import { texts } from '../../forms/fields/table/texts';
import { touch } from './driver';

describeFields(touch, texts);
copiedCases(touch);
