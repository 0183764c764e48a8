/*
 * Runs the shared field cases for files and the upload cases with the touch driver.
 */
import { describeFields } from '../../forms/fields/suite';
import { files } from '../../forms/fields/table/files';
import { describeUploads } from '../../forms/panels/suite';
import { touch } from './driver';

describeFields(touch, files);
describeUploads(touch);
