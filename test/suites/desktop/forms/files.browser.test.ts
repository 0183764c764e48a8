/*
 * Runs the shared field cases for files and the upload suite on the desktop.
 */
import { describeFields } from '../../forms/fields/suite';
import { files } from '../../forms/fields/table/files';
import { describeUploads } from '../../forms/panels/suite';
import { desktop } from './driver';

describeFields(desktop, files);
describeUploads(desktop);
