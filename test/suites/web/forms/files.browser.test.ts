/*
 * Runs the shared field cases for files and the upload cases with the web driver.
 */
import { describeFields } from '../../forms/fields/suite';
import { files } from '../../forms/fields/table/files';
import { describeUploads } from '../../forms/panels/suite';
import { web } from './driver';

describeFields(web, files);
describeUploads(web);
