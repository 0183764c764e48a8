import { describeFields } from '../../forms/fields/suite';
import { files } from '../../forms/fields/table/files';
import { describeUploads } from '../../forms/panels/suite';
import { phone } from './driver';

describeFields(phone, files);
describeUploads(phone);
