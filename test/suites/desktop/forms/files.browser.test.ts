import { describeFields } from '../../forms/fields/suite';
import { files } from '../../forms/fields/table/files';
import { desktop } from './driver';

describeFields(desktop, files);
