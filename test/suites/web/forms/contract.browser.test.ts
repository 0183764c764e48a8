import { describeForms } from '../../forms/suite';
import { web } from './driver';

describeForms(web);
