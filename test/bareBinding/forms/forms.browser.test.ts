/*
 * Runs the shared form tests against the bare binding.
 */
import { describeForms } from '../../suites/forms/suite';
import { bare } from './driver';

describeForms(bare);
