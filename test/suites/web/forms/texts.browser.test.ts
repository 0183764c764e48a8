/*
 * Runs the shared field cases for texts and the copied cases with the web driver.
 */
import { copiedCases } from '../../forms/fields/copiedCases';
import { describeFields } from '../../forms/fields/suite';
import { texts } from '../../forms/fields/table/texts';
import { web } from './driver';

describeFields(web, texts);
copiedCases(web);
