import { describeForms } from '../../forms/suite';
import { desktop } from './driver';

describeForms(desktop);
