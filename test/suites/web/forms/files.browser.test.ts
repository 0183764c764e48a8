import { describeFields } from '../../forms/fields/suite';
import { files } from '../../forms/fields/table/files';
import { web } from './driver';

describeFields(web, files);
