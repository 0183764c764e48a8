import { describeFields } from '../../forms/fields/suite';
import { files } from '../../forms/fields/table/files';
import { phone } from './driver';

describeFields(phone, files);
